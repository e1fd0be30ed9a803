using System.Numerics;

namespace Brambello.Engine.Drawing;

/// <summary>A rectangle on the screen that clips what is drawn, with soft edges of some width inside it.</summary>
public readonly record struct ClipRegion(float Left, float Bottom, float Right, float Top, float SoftX = 0, float SoftY = 0)
{
    public static readonly ClipRegion None = new(-1e6f, -1e6f, 1e6f, 1e6f);

    public bool Contains(Vector2 point) => point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;

    /// <summary>What both show; the softer edge wins.</summary>
    public ClipRegion Intersect(in ClipRegion other) => new(
        Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom), Math.Min(Right, other.Right), Math.Min(Top, other.Top),
        Math.Max(SoftX, other.SoftX), Math.Max(SoftY, other.SoftY));
}

/// <summary>Puts quads of the world into the draw list as one camera sees them.</summary>
public sealed class Canvas(DrawList picture)
{
    private Matrix4x4 view = Matrix4x4.Identity;

    public ClipRegion Clip { get; set; } = ClipRegion.None;
    public Camera Camera { get; private set; } = null!;

    internal void Look(Camera camera)
    {
        Camera = camera;
        view = camera.ToScreen;
        Clip = ClipRegion.None;
    }

    /// <summary>A picture over a box in an object's own space. Box: left, bottom, right, top; uv: left, top, right, bottom.</summary>
    public void Quad(Texture texture, in Matrix4x4 toWorld, Vector4 box, Vector4 uv, uint color, Look look = default)
    {
        var corners = picture.Add(texture, 1);
        Corner(ref corners[0], toWorld, new(box.X, box.Y), new(uv.X, uv.W), color, look);
        Corner(ref corners[1], toWorld, new(box.X, box.W), new(uv.X, uv.Y), color, look);
        Corner(ref corners[2], toWorld, new(box.Z, box.W), new(uv.Z, uv.Y), color, look);
        Corner(ref corners[3], toWorld, new(box.Z, box.Y), new(uv.Z, uv.W), color, look);
    }

    /// <summary>Room for quads whose corners the caller sets with <see cref="Corner"/>.</summary>
    public Span<Vertex> Quads(Texture texture, int count) => picture.Add(texture, count);

    public void Corner(ref Vertex corner, in Matrix4x4 toWorld, Vector2 local, Vector2 uv, uint color, Look look)
    {
        var seen = Vector3.Transform(Vector3.Transform(new Vector3(local, 0), toWorld), view);
        var at = new Vector2(seen.X, seen.Y);
        corner.Position = at;
        corner.Uv = uv;
        corner.Color = color;
        corner.Tone = (byte)look.Tone;
        corner.Burn = look.Burn;
        corner.Glow = look.Glow;
        float softX = Math.Max(Clip.SoftX, 0.01f), softY = Math.Max(Clip.SoftY, 0.01f);
        corner.Inside = new((at.X - Clip.Left) / softX, (at.Y - Clip.Bottom) / softY, (Clip.Right - at.X) / softX, (Clip.Top - at.Y) / softY);
    }
}
