using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>Shows a sprite that need not belong to an atlas. <see cref="NextSprite"/> takes its place in the next frame.</summary>
public class ImageSprite : PictureWidget
{
    private Sprite? picture;

    public Sprite? Sprite
    {
        get => picture;
        set
        {
            picture = value;
            MarkChanged();
        }
    }

    public Sprite? NextSprite { get; set; }

    public override Sprite? ShownSprite => picture;

    protected internal override double DueIn => NextSprite is null ? double.PositiveInfinity : 0;

    protected internal override void OnFrame()
    {
        if (NextSprite is not { } next)
            return;

        if (next != picture)
            Sprite = next;
        NextSprite = null;
    }
}
