using Raylib_cs;

namespace Brambello.Desktop.Drawing;

/// <summary>A texture with a depth buffer to draw into.</summary>
internal sealed class Target : IDisposable
{
    private RenderTexture2D target;

    public uint Texture => target.Texture.Id;

    /// <summary>From now on drawing goes here, into a clear picture of this size.</summary>
    public void Begin(int width, int height)
    {
        if ((target.Texture.Width, target.Texture.Height) != (width, height))
        {
            Dispose();
            target = Raylib.LoadRenderTexture(width, height);
            Raylib.SetTextureFilter(target.Texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(target.Texture, TextureWrap.Clamp);
        }
        Rlgl.EnableFramebuffer(target.Id);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    public void Dispose()
    {
        if (target.Id != 0) Raylib.UnloadRenderTexture(target);
        target = default;
    }
}
