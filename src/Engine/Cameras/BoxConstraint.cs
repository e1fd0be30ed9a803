using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Cameras;

/// <summary>The box that a <see cref="PanGesture"/> does not leave. Whatever else moves the object may put it outside.</summary>
public sealed class BoxConstraint : Component
{
    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; }

    /// <summary>The object in whose space the box lies; without one it lies in the world.</summary>
    public Node? Reference { get; set; }

    /// <summary>Cuts a move short at the box. From outside, a move may lead back in but no farther out, so that the view never jumps.</summary>
    public Vector3 Limit(Vector3 from, Vector3 to)
    {
        if (Reference is null)
            return Clamp(from, to);
        return Reference.ToWorldPoint(Clamp(Reference.ToLocal(from), Reference.ToLocal(to)));
    }

    private Vector3 Clamp(Vector3 from, Vector3 to) => Vector3.Clamp(to, Vector3.Min(from, Center - Size / 2), Vector3.Max(from, Center + Size / 2));
}
