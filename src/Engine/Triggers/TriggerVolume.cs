using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Triggers;

/// <summary>A component that hears when another volume enters or leaves the <see cref="TriggerVolume"/> on its object.</summary>
public interface ITriggered
{
    void OnTriggerEnter(Node other) { }

    /// <summary>This is not called for a volume that was switched off while it was inside.</summary>
    void OnTriggerExit(Node other) { }
}

/// <summary>A sphere or a box around its object, which is placed, turned and scaled with it.</summary>
public sealed class TriggerVolume : Component
{
    public Vector3 Centre { get; set; }

    /// <summary>The sides of the box. Without a size the volume is a sphere.</summary>
    public Vector3 Size { get; set; }

    public float Radius { get; set; } = 0.5f;

    internal bool HasListener => Get<ITriggered>() is not null;

    private bool IsSphere => Size == Vector3.Zero;
    private Vector3 WorldCentre => Node.ToWorldPoint(Centre);
    private Vector3 HalfSize => Vector3.Abs(Size * Node.WorldScale) / 2;

    private float WorldRadius
    {
        get
        {
            var scale = Vector3.Abs(Node.WorldScale);
            return Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z));
        }
    }

    public bool Overlaps(TriggerVolume other)
    {
        if (IsSphere)
            return other.DistanceTo(WorldCentre) <= WorldRadius;
        if (other.IsSphere)
            return other.Overlaps(this);
        return !HasFaceBefore(other) && !other.HasFaceBefore(this);
    }

    protected internal override void OnEnable() => SceneWorld.Triggers.Add(this);

    protected internal override void OnDisable() => SceneWorld.Triggers.Remove(this);

    private float DistanceTo(Vector3 point)
    {
        if (IsSphere)
            return Vector3.Distance(point, WorldCentre) - WorldRadius;
        var outside = Vector3.Abs(ToOwnAxes(point - WorldCentre)) - HalfSize;
        return Vector3.Max(outside, Vector3.Zero).Length();
    }

    /// <summary>Whether a face of this box separates it from another box. Faces alone decide exactly for boxes that stand upright.</summary>
    private bool HasFaceBefore(TriggerVolume other)
    {
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Node.Rotation) * other.Node.Rotation);
        var half = other.HalfSize;
        var reach = (Vector4.Abs(turn.X) * half.X + Vector4.Abs(turn.Y) * half.Y + Vector4.Abs(turn.Z) * half.Z).AsVector3();
        return Vector3.GreaterThanAny(Vector3.Abs(ToOwnAxes(other.WorldCentre - WorldCentre)), HalfSize + reach);
    }

    private Vector3 ToOwnAxes(Vector3 way) => Vector3.Transform(way, Quaternion.Inverse(Node.Rotation));
}
