using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Cameras;

/// <summary>Scales a zoom value by pinches and the wheel, and applies it softly. A smaller value is a closer view.</summary>
public abstract class ZoomGesture : Component
{
    private const float Damping = 12, Epsilon = 0.001f;

    private float? applied;

    public Gestures? Gestures { get; set; }

    /// <summary>The zoom that the view approaches.</summary>
    public float Zoom { get; set; } = 50;

    /// <summary>Whether the wanted zoom is kept between <see cref="ClampMin"/> and <see cref="ClampMax"/>.</summary>
    public bool Clamps { get; set; }

    public float ClampMin { get; set; } = 10;
    public float ClampMax { get; set; } = 60;

    protected internal override double DueIn => applied == Zoom ? double.PositiveInfinity : 0;

    /// <summary>Puts the damped value into a lens, in every frame.</summary>
    public abstract void SetZoom(float value);

    /// <summary>Goes to a zoom without damping.</summary>
    public void SetCurrentZoom(float value)
    {
        applied = Zoom = value;
        SetZoom(value);
    }

    protected internal override void OnFrame()
    {
        Zoom /= Gestures?.Pinch ?? 1;
        if (Clamps)
            Zoom = Math.Max(ClampMin, Math.Min(ClampMax, Zoom));
        float next = float.Lerp(applied ?? Zoom, Zoom, Smoothing.Share(Damping, SceneWorld.Clock.RealDelta));
        applied = Math.Abs(next - Zoom) < Epsilon ? Zoom : next;
        SetZoom(applied.Value);
    }
}
