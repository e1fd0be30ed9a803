using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tweens;

/// <summary>
/// One value on its way to another, in game time. It sets off in the call that makes it, from the value of that moment;
/// as a part of a <see cref="Sequence"/> when its time there comes.
/// </summary>
public abstract class Tween : Motion
{
    private readonly double oneWay;

    private protected Tween(SceneWorld world, Node? owner, double seconds, Curve? curve) : base(world, owner)
    {
        Seconds = oneWay = Math.Max(0, seconds);
        Curve = curve ?? Curve.QuadOut;
    }

    /// <summary>Goes there and back again, each in its full time.</summary>
    public Tween PingPong()
    {
        Seconds = 2 * oneWay;
        return this;
    }

    /// <summary>Moves in the world.</summary>
    public static Tween Move(Node node, Vector3 to, double seconds, Curve? curve = null) =>
        new Change<Node, Vector3>(node.SceneWorld, node, node, to, static n => n.Position, static (n, p) => n.Position = p, Vector3.Lerp, seconds, curve);

    /// <summary>Moves within the parent.</summary>
    public static Tween MoveLocal(Node node, Vector3 to, double seconds, Curve? curve = null) =>
        new Change<Node, Vector3>(node.SceneWorld, node, node, to, static n => n.LocalPosition,
            static (n, p) => n.LocalPosition = p, Vector3.Lerp, seconds, curve);

    /// <summary>Turns about the axis into the screen by the shorter way, to an angle in degrees.</summary>
    public static Tween Turn(Node node, float degrees, double seconds, Curve? curve = null) =>
        new Change<Node, float>(node.SceneWorld, node, node, degrees, static n => n.LocalAngles.Z,
            static (n, z) => n.LocalAngles = n.LocalAngles with { Z = z },
            static (a, b, t) => a + MathF.IEEERemainder(b - a, 360) * t, seconds, curve);

    public static Tween Scale(Node node, Vector3 to, double seconds, Curve? curve = null) =>
        new Change<Node, Vector3>(node.SceneWorld, node, node, to, static n => n.LocalScale, static (n, s) => n.LocalScale = s, Vector3.Lerp, seconds, curve);

    /// <summary>Scales all axes alike. The game doesn't use it yet.</summary>
    public static Tween Scale(Node node, float to, double seconds, Curve? curve = null) => Scale(node, new Vector3(to), seconds, curve);

    /// <summary>Fades a sprite, widget or panel.</summary>
    public static Tween Fade<T>(T drawn, float to, double seconds, Curve? curve = null) where T : Component, IHasAlpha =>
        new Change<IHasAlpha, float>(drawn.SceneWorld, drawn.Node, drawn, to, static d => d.Alpha, static (d, a) => d.Alpha = a, float.Lerp, seconds, curve);

    /// <summary>Hands out numbers from one to another. With an owner it ends when that is destroyed.</summary>
    public static Tween Value(Node? owner, float from, float to, double seconds, Action<float> set, Curve? curve = null) =>
        new Change<Action<float>, float>(owner?.SceneWorld ?? SceneWorld.Current, owner, set, to, _ => from, static (s, v) => s(v), float.Lerp, seconds, curve);

    /// <summary>
    /// Moves through points of the world at one speed. Reports 0 when it sets off, then how many points it has reached, each time
    /// it reaches one.
    /// </summary>
    public static Tween Path(Node node, IReadOnlyList<Vector3> points, double seconds, Action<int>? reached = null) =>
        new PathTween(node, points, seconds, reached);

    /// <summary>
    /// Shakes an object around its place, to which it comes back at the end.
    /// </summary>
    /// <param name="strength">How far it goes at most, in units.</param>
    /// <param name="vibrato">How often it swings in a second.</param>
    /// <param name="randomness">How much each swing may leave the line of the one before, 0 to 180 degrees.</param>
    /// <param name="fadeOut">Whether it calms down towards the end.</param>
    public static Tween Shake(Node node, double seconds, float strength, int vibrato, float randomness, bool fadeOut) =>
        new ShakeTween(node, seconds, strength, vibrato, randomness, fadeOut);

    private protected sealed override void Apply(double time)
    {
        double part = oneWay == 0 ? 1 : time / oneWay;
        Show(Curve.At((float)(part <= 1 ? part : 2 - part)));
    }

    /// <summary>Shows it at a part of the way; a curve may lead beyond 0 and 1.</summary>
    private protected abstract void Show(float part);

    private sealed class Change<TTarget, T> : Tween
    {
        private readonly TTarget target;
        private readonly T to;
        private readonly Func<TTarget, T> get;
        private readonly Action<TTarget, T> set;
        private readonly Func<T, T, float, T> mix;
        private T from;

        public Change(SceneWorld world, Node? owner, TTarget target, T to, Func<TTarget, T> get, Action<TTarget, T> set, Func<T, T, float, T> mix,
            double seconds, Curve? curve) : base(world, owner, seconds, curve)
        {
            this.target = target;
            this.to = to;
            this.get = get;
            this.set = set;
            this.mix = mix;
            from = get(target);
            Play();
        }

        private protected override void Capture() => from = get(target);

        private protected override void Show(float part) => set(target, part == 1 ? to : mix(from, to, part));
    }
}
