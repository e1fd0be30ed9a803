using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A sprite with its pivot at any point. Without a name it shows the first sprite of its atlas. The game doesn't use it yet.</summary>
public sealed class UISpritePivot : AtlasSprite
{
    /// <summary>A fraction of the size, from the bottom left.</summary>
    public Vector2 mPivotCustom
    {
        get => Pivot;
        set => Pivot = value;
    }

    protected override Sprite? Find(string spriteName)
    {
        if (spriteName.Length > 0 || Atlas is not { Sprites: [var first, ..] })
            return base.Find(spriteName);
        SpriteName = first.Name;
        return first;
    }
}

/// <summary>An image that is placed by its own pivot. The game doesn't use it yet.</summary>
public sealed class UI2DSpritePivot : ImageSprite
{
    public override Vector2 Pivot => ShownSprite?.Pivot ?? base.Pivot;

    public override Vector4 DrawingBox => ShownSprite is null ? DrawRegion : base.DrawingBox;
}
