using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Puzzle.Board;

/// <summary>A dark layer in the shape of a board. It fades in while something explodes there or another board is played.</summary>
public sealed class BoardShade
{
    /// <summary>The drawing order: above all pieces, below those that are highlighted.</summary>
    private const int Order = 121;

    private const float InExplosion = 0.3f, Aside = 0.62f;

    /// <summary>Lightening takes longer, so that the board stays dark through a row of explosions.</summary>
    private const double DarkeningTime = 0.2, LighteningTime = 0.5;

    private MeshRenderer? cover;
    private Tween? fade;
    private bool isExploding, isAside;
    private float wanted;

    public void Cover(MeshRenderer ground)
    {
        cover = ground.Node.AddChild("shade").Add<MeshRenderer>();
        cover.Texture = ground.Texture;
        cover.Mesh = ground.Mesh;
        cover.SortingOrder = Order;
        cover.Color = new Color(0.1f, 0.12f, 0.25f).WithAlpha(0);
        isExploding = isAside = false;
        wanted = 0;
    }

    public void SetExploding(bool exploding)
    {
        isExploding = exploding;
        Fade();
    }

    public void SetAside(bool aside)
    {
        isAside = aside;
        Fade();
    }

    private void Fade()
    {
        float alpha = isAside ? Aside : isExploding ? InExplosion : 0;
        if (cover.Gone() || alpha == wanted)
            return;

        fade?.Kill();
        fade = Tween.Fade(cover, alpha, alpha > wanted ? DarkeningTime : LighteningTime);
        wanted = alpha;
    }
}
