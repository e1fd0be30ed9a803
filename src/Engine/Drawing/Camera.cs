using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>Shows the objects of some layers. It sees <see cref="HalfHeight"/> units up and down at a screen of the design's shape.</summary>
public sealed class Camera : Component
{
    public const float DesignHalfHeight = Touch.Screen.DesignHeight / 2;

    /// <summary>Layers it sees: bit n for layer n.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;

    /// <summary>Higher ones draw later, and get touches first.</summary>
    public int Order
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!Running) return;
            World.Painter.RemoveCamera(this);
            World.Painter.AddCamera(this);
        }
    }

    /// <summary>Begins with a picture of one colour; else it draws over what lower cameras left.</summary>
    public bool ClearsColor { get; set; } = true;

    public Color Background { get; set; } = Color.Black;

    /// <summary>Hands touches to the widgets that it sees.</summary>
    public bool TakesTouches { get; set; } = true;

    public float HalfHeight { get; set; } = DesignHalfHeight;

    public bool Sees(int layer) => (LayerMask & Layers.Mask(layer)) != 0;

    /// <summary>From the world to units around the middle of the screen.</summary>
    public Matrix4x4 ToScreen
    {
        get
        {
            var place = Node.Position;
            var view = Matrix4x4.CreateTranslation(-place) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Node.Rotation));
            return view * Matrix4x4.CreateScale(DesignHalfHeight / HalfHeight);
        }
    }

    /// <summary>The world point under a point of the screen (units from its middle), on the plane through the camera's target depth 0.</summary>
    public Vector3 ToWorld(Vector2 screen)
    {
        Matrix4x4.Invert(ToScreen, out var back);
        var onPlane = Vector3.Transform(new Vector3(screen, 0), back);
        return onPlane with { Z = 0 };
    }

    public Vector2 ToScreenPoint(Vector3 world)
    {
        var point = Vector3.Transform(world, ToScreen);
        return new(point.X, point.Y);
    }

    /// <summary>From a window pixel (y down) into the scene.</summary>
    public Ray RayThrough(Vector2 pixel)
    {
        Matrix4x4.Invert(ToScreen, out var back);
        return new(Vector3.Transform(new Vector3(World.Screen.ToUnits(pixel), 0), back), Vector3.Transform(Vector3.UnitZ, Node.Rotation));
    }

    /// <summary>The window pixel (y down) where a point of the world is seen.</summary>
    public Vector2 ToPixel(Vector3 world) => World.Screen.ToPixels(ToScreenPoint(world));

    /// <summary>Where a point of the world is seen, from (0, 0) at the bottom left of the window to (1, 1) at its top right.</summary>
    public Vector2 ToViewport(Vector3 world) => ToScreenPoint(world) / World.Screen.Visible + new Vector2(0.5f);

    protected internal override void OnEnable() => World.Painter.AddCamera(this);

    protected internal override void OnDisable() => World.Painter.RemoveCamera(this);
}
