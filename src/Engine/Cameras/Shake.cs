using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Cameras;

public enum ShakeState { FadingIn, Sustained, FadingOut, Inactive }

/// <summary>One tremor of a camera. It fades in, and then either stays until it is told to fade out or fades out by itself.</summary>
public sealed class Shake
{
    private float phase = RandomSource.Instance.Between(0, 100);
    private float strength, fadeSeconds;
    private float? fadeOutWhenFull;

    /// <summary>From one side to the other, in units and degrees.</summary>
    public float Magnitude { get; set; }

    /// <summary>About how often a second it changes its direction.</summary>
    public float Roughness { get; set; }

    public float MagnitudeFactor { get; set; } = 1;
    public float RoughnessFactor { get; set; } = 1;

    /// <summary>How much of it moves the camera along each of its own axes.</summary>
    public Vector3 PositionInfluence { get; set; } = new(0.15f);

    /// <summary>How much of it turns the camera around each of its own axes.</summary>
    public Vector3 RotationInfluence { get; set; } = Vector3.One;

    /// <summary>The shaker keeps it when it has faded out, so that it can fade in again.</summary>
    public bool KeepWhenInactive { get; set; }

    public ShakeState State { get; private set; } = ShakeState.Inactive;

    /// <summary>Makes a shake that fades in and at once out again.</summary>
    public static Shake Once(float magnitude, float roughness, float fadeIn, float fadeOut)
    {
        var shake = Sustained(magnitude, roughness, fadeIn);
        shake.fadeOutWhenFull = fadeOut;
        return shake;
    }

    public static Shake Sustained(float magnitude, float roughness, float fadeIn)
    {
        var shake = new Shake { Magnitude = magnitude, Roughness = roughness };
        shake.FadeIn(fadeIn);
        return shake;
    }

    /// <summary>Fades in and stays.</summary>
    public void FadeIn(float seconds)
    {
        fadeOutWhenFull = null;
        Fade(ShakeState.FadingIn, seconds);
    }

    public void FadeOut(float seconds) => Fade(ShakeState.FadingOut, seconds);

    /// <summary>Moves on in time and returns the deflection on three axes.</summary>
    internal Vector3 Step(float seconds)
    {
        float change = fadeSeconds > 0 ? seconds / fadeSeconds : 1;
        if (State == ShakeState.FadingIn)
            Rise(change);
        else if (State == ShakeState.FadingOut)
            Fall(change);
        phase += Roughness * RoughnessFactor * seconds;
        return new Vector3(Noise(phase), Noise(phase + 31.4f), Noise(phase + 77.7f)) * (Magnitude * MagnitudeFactor * strength);
    }

    /// <summary>Three waves that never fall into step make a smooth line between -0.5 and 0.5.</summary>
    private static float Noise(float at) => 0.25f * MathF.Sin(at * 3.1f) + 0.15f * MathF.Sin(at * 1.73f + 1) + 0.1f * MathF.Sin(at * 5.37f + 2);

    private void Fade(ShakeState way, float seconds)
    {
        State = way;
        fadeSeconds = seconds;
    }

    private void Rise(float change)
    {
        strength = Math.Min(1, strength + change);
        if (strength < 1)
            return;

        if (fadeOutWhenFull is { } seconds)
            FadeOut(seconds);
        else
            State = ShakeState.Sustained;
    }

    private void Fall(float change)
    {
        strength = Math.Max(0, strength - change);
        if (strength == 0)
            State = ShakeState.Inactive;
    }
}
