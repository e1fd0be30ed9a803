using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>
/// Shows a sprite by its name: of its atlas, or of any other when it has none or the atlas lacks it.
/// An empty or unknown name shows nothing.
/// </summary>
public class AtlasSprite : PictureWidget
{
    private Atlas? atlas;
    private string name = "";
    private Sprite? found;
    private bool looked;

    public Atlas? Atlas
    {
        get => atlas;
        set
        {
            if (atlas == value)
                return;

            atlas = value;
            looked = false;
            MarkChanged();
        }
    }

    public string SpriteName
    {
        get => name;
        set
        {
            if (name == value)
                return;

            name = value ?? "";
            looked = false;
            MarkChanged();
        }
    }

    public override Sprite? ShownSprite
    {
        get
        {
            if (looked)
                return found;
            looked = true;
            return found = Find(name);
        }
    }

    /// <summary>The effects that it is drawn with: none, unless a derived widget has some.</summary>
    public override Look Look => default;

    protected virtual Sprite? Find(string spriteName) => atlas?.Find(spriteName) ?? (Owner is null ? null : SceneWorld.Assets.Sprite(spriteName));
}
