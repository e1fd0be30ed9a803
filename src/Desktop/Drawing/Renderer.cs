using System.Numerics;
using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;
using Raylib_cs;
using Color = Brambello.Engine.Drawing.Color;

namespace Brambello.Desktop.Drawing;

/// <summary>A part of the window, counted from its lower left corner.</summary>
internal readonly record struct Viewport(int Left, int Bottom, int Width, int Height);

/// <summary>Draws a draw list: one upload, and one draw call for each run of quads that share a texture.</summary>
internal sealed unsafe class Renderer : IDisposable
{
    private readonly QuadShader shader = new();
    private readonly QuadBuffers buffers = new();
    private readonly TextureUploads textures = new();
    private readonly ModelPainter models;

    private readonly List<DrawRun> lastRuns = [];
    private Vertex[] lastVertices = [];
    private int lastCount;
    private (Color Background, Vector2 Visible, Viewport Area) last;

    public Renderer() => models = new(textures);

    public int DrawCalls { get; private set; }

    /// <summary>Whether this very picture, in this place, is what was drawn last.</summary>
    public bool Shows(DrawList picture, Vector2 visible, Viewport area)
    {
        if (last != (picture.Background, visible, area) || !models.Shows(picture.Views, area)) return false;
        if (!picture.Runs.SequenceEqual(CollectionsMarshal.AsSpan(lastRuns))) return false;
        foreach (var run in picture.Runs)
            if (!TextureUploads.IsCurrent(run.Texture)) return false;
        return MemoryMarshal.AsBytes(picture.Vertices).SequenceEqual(MemoryMarshal.AsBytes(lastVertices.AsSpan(0, lastCount)));
    }

    /// <summary>Draws the picture into this part of the window, which shows so many units from edge to edge.</summary>
    /// <param name="hurried">Models get one pixel for each of the window, and so rough edges.</param>
    public void Draw(DrawList picture, Vector2 visible, Viewport area, bool hurried = false)
    {
        models.FinenessLimit = hurried ? 1 : float.MaxValue;
        Remember(picture);
        last = (picture.Background, visible, area);
        textures.FreeUnused();
        // Changing the blend mode makes raylib draw its own batch, which switches our shader off: so it comes first.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        DrawCalls = models.Draw(picture.Views, area);
        foreach (var run in picture.Runs) textures.Update(run.Texture);

        Rlgl.Viewport(area.Left, area.Bottom, area.Width, area.Height);
        uint background = picture.Background.Packed;
        Rlgl.ClearColor((byte)background, (byte)(background >> 8), (byte)(background >> 16), 255);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.ActiveTextureSlot(0);
        shader.Use(visible);
        for (int first = 0; first < picture.QuadCount; first += QuadBuffers.MaxQuads)
            DrawPart(picture, first, Math.Min(first + QuadBuffers.MaxQuads, picture.QuadCount));
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    public void Dispose()
    {
        // Raylib would remember the mode for the next window, whose graphics card does not.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        models.Dispose();
        textures.Dispose();
        buffers.Dispose();
        shader.Dispose();
    }

    private void DrawPart(DrawList picture, int first, int end)
    {
        buffers.Fill(picture.Vertices[(first * 4)..(end * 4)]);
        foreach (var run in picture.Runs)
        {
            int from = Math.Max(run.FirstQuad, first), to = Math.Min(run.FirstQuad + run.QuadCount, end);
            if (from >= to || run.Texture.Handle == 0) continue;
            Rlgl.EnableTexture(run.Texture.Handle);
            Rlgl.DrawVertexArrayElements((from - first) * 6, (to - from) * 6, null);
            DrawCalls++;
        }
    }

    private void Remember(DrawList picture)
    {
        lastRuns.Clear();
        lastRuns.AddRange(picture.Runs);
        lastCount = picture.Vertices.Length;
        if (lastVertices.Length < lastCount) lastVertices = new Vertex[lastCount * 2];
        picture.Vertices.CopyTo(lastVertices);
    }
}
