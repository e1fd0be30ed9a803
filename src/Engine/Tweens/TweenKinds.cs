using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Engine.Tweens;

/// <summary>Fades the sprite, widget or panel on its object.</summary>
public sealed class AlphaTween : TweenComponent<AlphaTween, float>
{
    public override float value
    {
        get => Get<IHasAlpha>()?.Alpha ?? 0;
        set
        {
            if (Get<IHasAlpha>() is { } drawn)
                drawn.Alpha = value;
        }
    }

    protected override void Step(float factor) => value = float.Lerp(from, to, factor);
}

/// <summary>Changes the colour of the sprite or widget on its object. The game doesn't use it yet.</summary>
public sealed class ColorTween : TweenComponent<ColorTween, Color>
{
    public override Color value
    {
        get => Get<IHasColor>()?.Color ?? Color.Black;
        set
        {
            if (Get<IHasColor>() is { } drawn)
                drawn.Color = value;
        }
    }

    protected override void Step(float factor) => value = Color.Lerp(from, to, factor);
}

/// <summary>Moves its object within the parent. The game doesn't use it yet.</summary>
public sealed class PositionTween : TweenComponent<PositionTween, Vector3>
{
    public override Vector3 value
    {
        get => Node.LocalPosition;
        set => Node.LocalPosition = value;
    }

    protected override void Step(float factor) => value = Vector3.Lerp(from, to, factor);
}

public sealed class ScaleTween : TweenComponent<ScaleTween, Vector3>
{
    public override Vector3 value
    {
        get => Node.LocalScale;
        set => Node.LocalScale = value;
    }

    protected override void Step(float factor) => value = Vector3.Lerp(from, to, factor);
}

/// <summary>Turns its object in the screen's plane, anticlockwise, by plain degrees: from 0 to -1332 makes 3.7 turns.</summary>
public sealed class RotationTween : TweenComponent<RotationTween, float>
{
    private float? shown;

    public override float value
    {
        get => shown ?? Node.LocalAngles.Z;
        set
        {
            shown = value;
            Node.LocalAngles = new(0, 0, value);
        }
    }

    protected override void Step(float factor) => value = float.Lerp(from, to, factor);
}
