using Brambello.Engine.Drawing;

namespace Brambello.Engine.Widgets;

/// <summary>Shows one picture that belongs to no atlas. A waiting next picture is taken at its next frame.</summary>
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

    public override Sprite? Picture => picture;

    protected internal override double DueIn => NextSprite is null ? double.PositiveInfinity : 0;

    protected internal override void OnFrame()
    {
        if (NextSprite is not { } next) return;
        if (next != picture) Sprite = next;
        NextSprite = null;
    }
}
