using Brambello.Engine.Drawing;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A sprite that can glow as if it burned. The game doesn't use it yet.</summary>
public sealed class UISpriteBurn : AtlasSprite
{
    private const float Strongest = 5;

    /// <summary>The strength of the glow: 0 for a plain sprite, up to 5.</summary>
    public float BurnIntensity { get; set; }

    public bool IsBurn => BurnIntensity != 0;

    public override Look Look => new(Burn: (byte)(Math.Clamp(BurnIntensity / Strongest, 0, 1) * 255));
}

/// <summary>The game doesn't use it yet.</summary>
public sealed class TweenBurn : TweenComponent<TweenBurn, float>
{
    public override float value
    {
        get => Get<UISpriteBurn>()?.BurnIntensity ?? 0;
        set
        {
            if (Get<UISpriteBurn>() is { } sprite)
                sprite.BurnIntensity = value;
        }
    }

    protected override void Step(float factor) => value = float.Lerp(from, to, factor);
}
