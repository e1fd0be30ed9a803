using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Engine.Tweens;

internal sealed class PathTween : Tween
{
    private readonly Node node;
    private readonly Vector3[] points;
    private readonly Action<int>? reached;

    /// <summary>For each point the part of the whole way that leads to it.</summary>
    private readonly float[] parts;

    private int next = -1;

    public PathTween(Node node, IReadOnlyList<Vector3> way, double seconds, Action<int>? reached) : base(node.SceneWorld, node, seconds, Curve.Linear)
    {
        (this.node, this.reached) = (node, reached);
        points = [node.Position, .. way];
        parts = new float[points.Length];
        Capture();
        Play();
    }

    internal override double NextEvent => next + 1 < points.Length ? parts[next + 1] * Seconds : Seconds;

    private protected override void Capture()
    {
        points[0] = node.Position;
        for (int i = 1; i < points.Length; i++)
            parts[i] = parts[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        float whole = parts[^1];
        for (int i = 1; i < points.Length; i++)
            parts[i] = whole > 0 ? parts[i] / whole : 1;
    }

    private protected override void Show(float part)
    {
        float hair = Seconds > 0 ? (float)(Clock.Epsilon / Seconds) : 0;
        int leg = 1;
        while (leg < points.Length - 1 && part > parts[leg])
            leg++;
        if (points.Length > 1)
        {
            float length = parts[leg] - parts[leg - 1];
            node.Position = part >= 1 ? points[^1] : Vector3.Lerp(points[leg - 1], points[leg], length > 0 ? (part - parts[leg - 1]) / length : 1);
        }

        while (Active && next + 1 < points.Length && part >= parts[next + 1] - hair)
        {
            int count = ++next;
            Tell(() => reached?.Invoke(count));
        }
    }
}
