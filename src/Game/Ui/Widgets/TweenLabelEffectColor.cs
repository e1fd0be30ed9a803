using Brambello.Engine.Drawing;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Changes the outline or shadow of a label; on an object with a renderer the colour of that.</summary>
public sealed class TweenLabelEffectColor : TweenComponent<TweenLabelEffectColor, Color>
{
    private Label? mUilabel;
    private Renderer? renderer;

    public TweenLabelEffectColor() => (from, to) = (Color.White, Color.White);

    public override Color value
    {
        get
        {
            FindTarget();
            return mUilabel?.EffectColor ?? (renderer is SpriteRenderer ? renderer.Color : renderer?.Material.Color) ?? Color.Black;
        }
        set
        {
            FindTarget();
            if (mUilabel is not null) mUilabel.EffectColor = value;
            else if (renderer is SpriteRenderer) renderer.Color = value;
            else if (renderer is not null) renderer.Material.Color = value;
        }
    }

    protected override void Step(float factor) => value = Color.Lerp(from, to, factor);

    private void FindTarget()
    {
        if (mUilabel is not null || renderer is not null) return;
        mUilabel = Get<Label>();
        if (mUilabel is null) renderer = Get<SpriteRenderer>() ?? Get<Renderer>();
        if (renderer is null) mUilabel ??= Node.GetBelow<Label>();
    }
}
