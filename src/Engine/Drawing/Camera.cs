using System.Numerics;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Drawing;

/// <summary>
/// Shows the objects of some layers. On a screen of the design's aspect ratio it sees <see cref="HalfHeight"/> units up and down,
/// or, with a <see cref="FieldOfView"/>, that angle.
/// </summary>
public sealed class Camera : Component
{
    public const float DesignHalfHeight = Touch.Screen.DesignHeight / 2;

    private const float Near = 1, Far = 500;

    private uint? mask;

    /// <summary>Layers it sees: bit n for layer n. Unless told, a perspective camera sees world and sky, an orthographic one all others.</summary>
    public uint LayerMask
    {
        get => mask ?? (IsPerspective ? Layers.InSpace : ~Layers.InSpace);
        set => mask = value;
    }

    /// <summary>Higher ones draw later, and get touches first.</summary>
    public int Order
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            if (!Running)
                return;
            SceneWorld.Painter.RemoveCamera(this);
            SceneWorld.Painter.AddCamera(this);
        }
    }

    /// <summary>Clears the frame to <see cref="Background"/> first; else it draws over what lower cameras have drawn.</summary>
    public bool ClearsColor { get; set; } = true;

    public Color Background { get; set; } = Color.Black;

    /// <summary>Hands touches to the widgets that it sees.</summary>
    public bool TakesTouches { get; set; } = true;

    public float HalfHeight { get; set; } = DesignHalfHeight;

    /// <summary>In degrees; 0 for an orthographic camera, which shows no models.</summary>
    public float FieldOfView { get; set; }

    /// <summary>Supersampling of its models: how many pixels are rendered along the side of one window pixel.</summary>
    public float Fineness { get; set; } = 2;

    public bool IsPerspective => FieldOfView > 0;

    /// <summary>Its place, and the way it looks.</summary>
    public Ray Eye => new(Node.Position, Vector3.Transform(Vector3.UnitZ, Node.Rotation));

    internal ModelView View => field ??= new();

    public bool Sees(int layer) => (LayerMask & Layers.Mask(layer)) != 0;

    /// <summary>From the world to units around the middle of the screen, once divided by w. An orthographic camera leaves w at 1.</summary>
    public Matrix4x4 ToScreen
    {
        get
        {
            var place = Node.Position;
            var view = Matrix4x4.CreateTranslation(-place) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Node.Rotation));
            if (!IsPerspective)
                return view * Matrix4x4.CreateScale(DesignHalfHeight / HalfHeight);

            return view * new Matrix4x4(
                Focus, 0, 0, 0,
                0, Focus, 0, 0,
                0, 0, (Far + Near) / (Far - Near), 1,
                0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>Units of the screen that one of the world covers, one unit before the camera.</summary>
    private float Focus => DesignHalfHeight / MathF.Tan(float.DegreesToRadians(FieldOfView / 2));

    /// <summary>The world point under a point of the screen (units from its middle), on the plane at depth 0.</summary>
    public Vector3 ToWorld(Vector2 screen)
    {
        Matrix4x4.Invert(ToScreen, out var back);
        var onPlane = Vector3.Transform(new Vector3(screen, 0), back);
        return onPlane with { Z = 0 };
    }

    public Vector2 ToScreenPoint(Vector3 world)
    {
        var point = Vector4.Transform(world, ToScreen);
        return new Vector2(point.X, point.Y) / Math.Max(point.W, 1e-3f); // what lies behind is far outside
    }

    /// <summary>From a window pixel (y down) into the scene.</summary>
    public Ray RayThrough(Vector2 pixel)
    {
        if (IsPerspective)
            return new(Node.Position, Vector3.Transform(Vector3.Normalize(new(SceneWorld.Screen.ToUnits(pixel), Focus)), Node.Rotation));
        Matrix4x4.Invert(ToScreen, out var back);
        return new(Vector3.Transform(new Vector3(SceneWorld.Screen.ToUnits(pixel), 0), back), Vector3.Transform(Vector3.UnitZ, Node.Rotation));
    }

    /// <summary>The window pixel (y down) where a point of the world is seen.</summary>
    public Vector2 ToPixel(Vector3 world) => SceneWorld.Screen.ToPixels(ToScreenPoint(world));

    /// <summary>Where a point of the world is seen, from (0, 0) at the bottom left of the window to (1, 1) at its top right.</summary>
    public Vector2 ToViewport(Vector3 world) => ToScreenPoint(world) / SceneWorld.Screen.Visible + new Vector2(0.5f);

    protected internal override void OnEnable() => SceneWorld.Painter.AddCamera(this);

    protected internal override void OnDisable() => SceneWorld.Painter.RemoveCamera(this);
}
