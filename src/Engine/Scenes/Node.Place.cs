using System.Numerics;

namespace Brambello.Engine.Scenes;

/// <summary>
/// Where the object stands. Axes: x right, y up, z into the screen. Angles are in degrees, applied z, x, y;
/// positive z turns counter-clockwise on the screen, positive x looks down.
/// </summary>
public sealed partial class Node
{
    private Vector3 localPosition;
    private Vector3 localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;

    /// <summary>The angles as they were set. Worked out from the rotation, they would flip yaw and roll when the pitch passes 90 degrees.</summary>
    private Vector3? localAngles;

    private Matrix4x4 toWorld = Matrix4x4.Identity;
    private bool moved = true;

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value)
                return;
            localPosition = value;
            Moved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value)
                return;

            localRotation = value;
            localAngles = null;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            Moved();
        }
    }

    public Vector3 LocalAngles
    {
        get => localAngles is { } angles ? Angles.Wrap(angles) : Angles.From(localRotation);
        set
        {
            LocalRotation = Angles.ToRotation(value);
            localAngles = value;
        }
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 WorldAngles
    {
        get => Angles.From(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    /// <summary>The product of all scales above: exact as long as no turned object is stretched.</summary>
    public Vector3 WorldScale
    {
        get => Parent is null ? localScale : Parent.WorldScale * localScale;
        private set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Divide(value.X, above.X), Divide(value.Y, above.Y), Divide(value.Z, above.Z));
        }
    }

    public ref readonly Matrix4x4 ToWorld
    {
        get
        {
            if (moved)
            {
                var own = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
                own.Translation = localPosition;
                toWorld = Parent is null ? own : own * Parent.ToWorld;
                moved = false;
            }

            return ref toWorld;
        }
    }

    public Vector3 ToWorldPoint(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 ToLocal(Vector3 world) => Matrix4x4.Invert(ToWorld, out var back) ? Vector3.Transform(world, back) : Vector3.Zero;

    /// <summary>Local position 0, no turn, scale 1.</summary>
    public void ResetPlace()
    {
        LocalPosition = Vector3.Zero;
        LocalRotation = Quaternion.Identity;
        LocalScale = Vector3.One;
    }

    private void Moved()
    {
        if (moved)
            return;

        moved = true;
        foreach (var child in children)
            child.Moved();
    }

    private static float Divide(float a, float b) => b == 0 ? 0 : a / b;
}

/// <summary>Angles in degrees around x, y and z, applied z, x, y.</summary>
public static class Angles
{
    public static Quaternion ToRotation(Vector3 degrees)
    {
        var radians = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    /// <summary>The same angles from 0 up to 360.</summary>
    public static Vector3 Wrap(Vector3 degrees) => degrees - 360 * Vector3.Round(degrees / 360, MidpointRounding.ToNegativeInfinity);

    /// <summary>The same angle between -180 and 180.</summary>
    public static float Signed(float degrees) => degrees - 360 * MathF.Round(degrees / 360);

    public static Vector3 From(Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        float x = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        var (y, z) = MathF.Abs(m.M32) < 0.99999f
            ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22))
            : (MathF.Atan2(-m.M13, m.M11), 0);
        return new Vector3(Positive(x), Positive(y), Positive(z));
    }

    private static float Positive(float radians)
    {
        float degrees = radians * (180 / MathF.PI);
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
