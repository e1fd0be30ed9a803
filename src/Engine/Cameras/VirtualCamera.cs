using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Cameras;

/// <summary>A pose and a lens that draw nothing themselves. A <see cref="LiveCamera"/> shows the one that was switched on last.</summary>
public sealed class VirtualCamera : Component
{
    /// <inheritdoc cref="Camera.FieldOfView"/>
    public float FieldOfView { get; set; }

    /// <summary>Half the height that an orthographic lens sees, in units.</summary>
    public float HalfHeight { get; set; } = Camera.DesignHalfHeight;

    public bool IsPerspective => FieldOfView > 0;

    /// <summary>The camera keeps <see cref="FollowOffset"/> away from this object.</summary>
    public Node? Follow { get; set; }

    public Vector3 FollowOffset { get; set; }

    /// <summary>The camera stays turned towards this object.</summary>
    public Node? LookAt { get; set; }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Node.Rotation);

    protected internal override void OnEnable() => SceneWorld.Cameras.Virtual.Add(this);

    protected internal override void OnDisable() => SceneWorld.Cameras.Virtual.Remove(this);

    internal void Aim()
    {
        if (!Follow.Gone())
            Node.Position = Follow.Position + FollowOffset;
        if (LookAt.Gone())
            return;

        var way = LookAt.Position - Node.Position;
        float pitch = MathF.Atan2(-way.Y, new Vector2(way.X, way.Z).Length());
        Node.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), pitch, 0);
    }
}
