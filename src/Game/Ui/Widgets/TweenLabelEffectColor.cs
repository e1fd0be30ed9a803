using Brambello.Engine.Drawing;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Changes the outline or shadow of a label; on an object with a renderer or a light the colour of that. The game doesn't use it yet.</summary>
public sealed class TweenLabelEffectColor : TweenComponent<TweenLabelEffectColor, Color>
{
    /// <summary>A light whose parts add up to less is off.</summary>
    private const float Dark = 0.01f;

    private Label? mUilabel;
    private Renderer? renderer;
    private Sun? mLight;

    public TweenLabelEffectColor() => (from, to) = (Color.White, Color.White);

    public override Color value
    {
        get
        {
            FindTarget();
            return mUilabel?.EffectColor ?? (renderer is SpriteRenderer ? renderer.Color : renderer?.Material.Color) ?? mLight?.Color ?? Color.Black;
        }
        set
        {
            FindTarget();
            if (mUilabel is not null)
                mUilabel.EffectColor = value;
            else if (renderer is SpriteRenderer)
                renderer.Color = value;
            else if (renderer is not null)
                renderer.Material.Color = value;
            else if (mLight is not null)
                (mLight.Color, mLight.Enabled) = (value, value.R + value.G + value.B > Dark);
        }
    }

    protected override void Step(float factor) => value = Color.Lerp(from, to, factor);

    private void FindTarget()
    {
        if (mUilabel is not null || renderer is not null || mLight is not null)
            return;

        mUilabel = Get<Label>();
        if (mUilabel is not null)
            return;

        renderer = Get<SpriteRenderer>() ?? Get<Renderer>();
        if (renderer is not null)
            return;

        mLight = Get<Sun>();
        if (mLight is null)
            mUilabel = Node.GetBelow<Label>();
    }
}
