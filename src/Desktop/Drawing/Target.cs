using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>A texture to draw into.</summary>
internal sealed unsafe class Target(GL gl, bool hasDepth) : IDisposable
{
    private uint frame, depth;
    private (int Width, int Height) size;

    public uint Texture { get; private set; }

    /// <summary>From now on drawing goes here, into a cleared texture of this size.</summary>
    public void Begin(int width, int height)
    {
        if (size != (width, height))
            Create(width, height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    public void Dispose()
    {
        if (frame == 0)
            return;

        gl.DeleteFramebuffer(frame);
        gl.DeleteRenderbuffer(depth);
        gl.DeleteTexture(Texture);
        frame = depth = Texture = 0;
        size = default;
    }

    private void Create(int width, int height)
    {
        Dispose();
        size = (width, height);
        Texture = gl.CreateTexture(width, height, pixels: null);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Texture, level: 0);
        if (!hasDepth)
            return;

        depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depth);
    }
}
