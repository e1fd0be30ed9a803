using System.Numerics;
using System.Runtime.InteropServices;
using Brambello.Engine.Drawing;
using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>A part of the window, counted from its lower left corner.</summary>
internal readonly record struct Viewport(int Left, int Bottom, int Width, int Height);

/// <summary>Draws a draw list: one upload, and one draw call for each run of quads that share a texture.</summary>
internal sealed class Renderer : IDisposable
{
    private readonly GL gl;
    private readonly ShaderProgram shader;
    private readonly Quads quads;
    private readonly TextureUploads textures;
    private readonly ModelPainter models;

    private readonly List<DrawRun> lastRuns = [];
    private Vertex[] lastVertices = [];
    private int lastCount;
    private (Color Background, Vector2 Visible, Viewport Area) last;

    public Renderer(GL gl)
    {
        this.gl = gl;
        shader = new(gl, QuadShader.Vertex, QuadShader.Fragment);
        quads = new(gl);
        textures = new(gl);
        models = new(gl, textures);

        // All colours are premultiplied.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    public int DrawCalls { get; private set; }

    /// <summary>From now on, textures that are no longer drawn are freed while all of them take more than this.</summary>
    public void LimitPictures(long bytes) => textures.Budget = bytes;

    /// <summary>Whether this very frame, in this place, is what was drawn last.</summary>
    public bool Shows(DrawList drawList, Vector2 visible, Viewport area)
    {
        if (last != (drawList.Background, visible, area) || !models.Shows(drawList.Views, area))
            return false;
        if (!drawList.Runs.SequenceEqual(CollectionsMarshal.AsSpan(lastRuns)))
            return false;

        foreach (var run in drawList.Runs)
            if (!TextureUploads.IsCurrent(run.Texture))
                return false;
        return MemoryMarshal.AsBytes(drawList.Vertices).SequenceEqual(MemoryMarshal.AsBytes(lastVertices.AsSpan(0, lastCount)));
    }

    /// <summary>Draws a frame into this part of the window, which shows so many units from edge to edge.</summary>
    /// <param name="hurried">Models get one pixel for each of the window, and so rough edges.</param>
    public void Draw(DrawList drawList, Vector2 visible, Viewport area, bool hurried = false)
    {
        models.FinenessLimit = hurried ? 1 : float.MaxValue;
        Remember(drawList);
        last = (drawList.Background, visible, area);
        textures.FreeUnused();
        DrawCalls = models.Draw(drawList.Views, area);
        foreach (var run in drawList.Runs)
            textures.Update(run.Texture);

        gl.Viewport(area.Left, area.Bottom, (uint)area.Width, (uint)area.Height);
        gl.ClearColor(drawList.Background.R, drawList.Background.G, drawList.Background.B, alpha: 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        shader.Use();
        shader.Set("halfVisible", visible / 2);
        for (int first = 0; first < drawList.QuadCount; first += Quads.Most)
            DrawPart(drawList, first, Math.Min(first + Quads.Most, drawList.QuadCount));
    }

    public void Dispose()
    {
        models.Dispose();
        textures.Dispose();
        quads.Dispose();
        shader.Dispose();
    }

    private void DrawPart(DrawList drawList, int first, int end)
    {
        quads.Fill(drawList.Vertices[(first * 4)..(end * 4)]);
        foreach (var run in drawList.Runs)
        {
            int from = Math.Max(run.FirstQuad, first), to = Math.Min(run.FirstQuad + run.QuadCount, end);
            if (from >= to || run.Texture.Handle == 0)
                continue;

            gl.BindTexture(run.Texture.Handle);
            quads.Draw(from - first, to - from);
            DrawCalls++;
        }
    }

    private void Remember(DrawList drawList)
    {
        lastRuns.Clear();
        lastRuns.AddRange(drawList.Runs);
        lastCount = drawList.Vertices.Length;
        if (lastVertices.Length < lastCount)
            lastVertices = new Vertex[lastCount * 2];
        drawList.Vertices.CopyTo(lastVertices);
    }
}
