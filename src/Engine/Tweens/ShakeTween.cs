using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tweens;

/// <summary>Swings from side to side; each swing leaves the line of the one before by a little.</summary>
internal sealed class ShakeTween : Tween
{
    private readonly Node node;
    private readonly float strength, randomness;
    private readonly int swings;
    private readonly bool fadeOut;
    private Vector3 rest;

    public ShakeTween(Node node, double seconds, float strength, int vibrato, float randomness, bool fadeOut)
        : base(node.SceneWorld, node, seconds, Curve.Linear)
    {
        this.node = node;
        this.strength = strength;
        this.randomness = randomness;
        this.fadeOut = fadeOut;
        swings = Math.Max(2, (int)(vibrato * seconds));
        Capture();
        Play();
    }

    private protected override void Capture() => rest = node.LocalPosition;

    private protected override void Show(float part)
    {
        float at = part * swings;
        int swing = (int)at;
        node.LocalPosition = part >= 1 ? rest : rest + Vector3.Lerp(Turn(swing), Turn(swing + 1), at - swing);
    }

    /// <summary>The farthest point of a swing; the first and the last one are at rest.</summary>
    private Vector3 Turn(int swing)
    {
        if (swing <= 0 || swing >= swings)
            return default;

        float angle = (swing % 2 * 180 + Scatter(swing) * randomness) * (MathF.PI / 180);
        float width = fadeOut ? strength * (1 - (float)swing / swings) : strength;
        return new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0) * width;
    }

    /// <summary>A pseudorandom number from -0.5 to 0.5, always the same for the same swing.</summary>
    private float Scatter(int swing)
    {
        uint mixed = (uint)(Id * 7919 + swing) * 2654435761;
        mixed ^= mixed >> 15;
        return (mixed * 2246822519 >> 8) / (float)(1 << 24) - 0.5f;
    }
}
