using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Drawing;

/// <summary>A rectangle on the screen that clips what is drawn, with soft edges of some width inside it.</summary>
public readonly record struct ClipRegion(float Left, float Bottom, float Right, float Top, float SoftX = 0, float SoftY = 0)
{
    public static readonly ClipRegion None = new(-1e6f, -1e6f, 1e6f, 1e6f);

    public bool Contains(Vector2 point) => point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;

    /// <summary>The region that lies in both; the softer edge wins.</summary>
    public ClipRegion Intersect(in ClipRegion other) => new(
        Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top),
        Math.Max(SoftX, other.SoftX), Math.Max(SoftY, other.SoftY));
}

/// <summary>Puts quads of the world into the draw list as one camera sees them.</summary>
public sealed class Canvas(DrawList drawList)
{
    private Matrix4x4 view = Matrix4x4.Identity;
    private Vector4 insideScale, insideShift;

    /// <summary>A white sprite for plain areas and lines.</summary>
    public static Sprite White => Run.Of<WhitePicture>().Sprite;

    public ClipRegion Clip
    {
        get;
        set
        {
            field = value;
            float x = 1 / Math.Max(value.SoftX, 0.01f), y = 1 / Math.Max(value.SoftY, 0.01f);
            insideScale = new(x, y, -x, -y);
            insideShift = new(-value.Left * x, -value.Bottom * y, value.Right * x, value.Top * y);
        }
    } = ClipRegion.None;

    public Camera Camera { get; private set; } = null!;

    /// <summary>Takes the models of a perspective camera; null while an orthographic one is drawn.</summary>
    public ModelView? View { get; private set; }

    /// <summary>Window pixels that one unit of the screen covers.</summary>
    public float PixelsPerUnit { get; private set; } = 1;

    /// <summary>Set when this frame has to be drawn again, because a texture that it uses was filled anew meanwhile.</summary>
    public bool IsVoid { get; set; }

    /// <summary>The number of the frame that is being drawn.</summary>
    internal long Frame { get; set; }

    internal void Look(Camera camera)
    {
        Camera = camera;
        View = null;
        view = camera.ToScreen;
        PixelsPerUnit = camera.SceneWorld.Screen.Scale;
        Clip = ClipRegion.None;
    }

    /// <summary>Draws the texture with a perspective camera's models over the screen. Quads that follow lie over all models.</summary>
    internal void LookIntoSpace(Camera camera, in Lighting lighting)
    {
        Look(camera);
        var half = camera.SceneWorld.Screen.Visible / 2;
        View = camera.View;
        float fineness = Math.Min(camera.Fineness, HostSettings.Instance.FinenessLimit);
        View.Begin(new(camera.Eye, view * Matrix4x4.CreateScale(1 / half.X, 1 / half.Y, 1), lighting, fineness));
        drawList.Add(View);
        Quad(View.Texture, Matrix3x2.Identity, new(-half, half.X, half.Y), new(0, 1, 1, 0), Color.White.Packed);
    }

    /// <summary>Draws in units around the middle of the screen, whatever any camera sees.</summary>
    internal void LookAtScreen(Touch.Screen screen)
    {
        view = Matrix4x4.Identity;
        View = null;
        PixelsPerUnit = screen.Scale;
        Clip = ClipRegion.None;
    }

    /// <summary>
    /// From an object's own plane to units around the middle of the screen. In space all of it is as large as at its origin,
    /// which is exact for what faces the camera.
    /// </summary>
    public Matrix3x2 ToScreen(in Matrix4x4 toWorld)
    {
        var seen = toWorld * view;
        var flat = new Matrix3x2(seen.M11, seen.M12, seen.M21, seen.M22, seen.M41, seen.M42);
        return View is null ? flat : flat * (seen.M44 > 0.1f ? 1 / seen.M44 : 0);
    }

    /// <summary>Draws a texture over a box in an object's own space. Box: left, bottom, right, top; uv: left, top, right, bottom.</summary>
    public void Quad(Texture texture, in Matrix4x4 toWorld, Vector4 box, Vector4 uv, uint color, Look look = default) =>
        Quad(texture, ToScreen(toWorld), box, uv, color, look);

    public void Quad(Texture texture, in Matrix3x2 toScreen, Vector4 box, Vector4 uv, uint color, Look look = default)
    {
        var vertices = drawList.Add(texture, 1);
        SetVertex(ref vertices[0], toScreen, new(box.X, box.Y), new(uv.X, uv.W), color, look);
        SetVertex(ref vertices[1], toScreen, new(box.X, box.W), new(uv.X, uv.Y), color, look);
        SetVertex(ref vertices[2], toScreen, new(box.Z, box.W), new(uv.Z, uv.Y), color, look);
        SetVertex(ref vertices[3], toScreen, new(box.Z, box.Y), new(uv.Z, uv.W), color, look);
    }

    /// <summary>Room for quads whose vertices the caller sets with <see cref="SetVertex(ref Vertex, in Matrix3x2, Vector2, Vector2, uint, Look)"/>.</summary>
    public Span<Vertex> Quads(Texture texture, int count) => drawList.Add(texture, count);

    public void SetVertex(ref Vertex vertex, in Matrix4x4 toWorld, Vector2 local, Vector2 uv, uint color, Look look) =>
        SetVertex(ref vertex, ToScreen(toWorld), local, uv, color, look);

    public void SetVertex(ref Vertex vertex, in Matrix3x2 toScreen, Vector2 local, Vector2 uv, uint color, Look look)
    {
        var at = Vector2.Transform(local, toScreen);
        vertex.Position = at;
        vertex.Uv = uv;
        vertex.Color = color;
        vertex.Tone = (byte)look.Tone;
        vertex.Burn = look.Burn;
        vertex.Glow = look.Glow;
        vertex.Inside = new Vector4(at.X, at.Y, at.X, at.Y) * insideScale + insideShift;
    }
}

internal sealed class WhitePicture
{
    private const int Side = 4;

    private static readonly byte[] pixels = [.. Enumerable.Repeat((byte)255, Side * Side * 4)];

    public Sprite Sprite { get; } = new("white", new("white", Side, Side, use => use(pixels)), 1, 1, Side - 2, Side - 2);
}
