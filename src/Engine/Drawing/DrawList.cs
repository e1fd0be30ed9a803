using System.Numerics;
using System.Runtime.InteropServices;

namespace Brambello.Engine.Drawing;

public enum Tone : byte { Plain, Grey, Bright }

/// <summary>The effects with which a texture is drawn.</summary>
/// <param name="Burn">0 to 255: how much of it glows as if burning.</param>
/// <param name="Glow">0 covers what is behind, 255 only adds light to it.</param>
public readonly record struct Look(Tone Tone = Tone.Plain, byte Burn = 0, byte Glow = 0);

/// <summary>A vertex of a drawn quad.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    /// <summary>In units from the middle of the screen, y up.</summary>
    public Vector2 Position;

    /// <summary>0 to 1 over the texture, y down from its top row.</summary>
    public Vector2 Uv;

    /// <summary>Red in the lowest byte; not premultiplied.</summary>
    public uint Color;

    public byte Burn, Tone, Glow, Unused;

    /// <summary>How far inside the left, bottom, right and top edge of its clip region it lies: 0 is transparent, 1 opaque.</summary>
    public Vector4 Inside;
}

/// <summary>Quads in a row that share one texture.</summary>
public readonly record struct DrawRun(Texture Texture, int FirstQuad, int QuadCount);

/// <summary>Everything that one frame shows, in order: four vertices a quad, and the runs that share a texture.</summary>
public sealed class DrawList
{
    private readonly List<DrawRun> runs = [];
    private readonly List<ModelView> views = [];
    private Vertex[] vertices = new Vertex[4096];
    private int count;

    public Color Background { get; set; } = Color.Black;
    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, count);
    public ReadOnlySpan<DrawRun> Runs => CollectionsMarshal.AsSpan(runs);
    public int QuadCount => count / 4;

    /// <summary>The models to render first, because quads show the textures that they are rendered to.</summary>
    public ReadOnlySpan<ModelView> Views => CollectionsMarshal.AsSpan(views);

    public void Add(ModelView view) => views.Add(view);

    public void Clear()
    {
        views.Clear();
        runs.Clear();
        count = 0;
    }

    /// <summary>Room for the vertices of so many quads, drawn after all that is there. Each quad runs clockwise from its bottom left.</summary>
    public Span<Vertex> Add(Texture texture, int quads)
    {
        int first = count;
        count += quads * 4;
        if (count > vertices.Length)
            Array.Resize(ref vertices, Math.Max(count, vertices.Length * 2));
        if (runs.Count > 0 && runs[^1].Texture == texture)
            runs[^1] = runs[^1] with { QuadCount = runs[^1].QuadCount + quads };
        else
            runs.Add(new(texture, first / 4, quads));
        return vertices.AsSpan(first, quads * 4);
    }
}
