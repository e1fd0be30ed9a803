using Silk.NET.OpenGL;

namespace Brambello.Desktop.Drawing;

/// <summary>The one kind of texture that the game has: two-dimensional, four bytes a pixel, smoothed, and not repeated.</summary>
internal static unsafe class FlatTextures
{
    public const TextureTarget Flat = TextureTarget.Texture2D;

    /// <summary>Makes a texture, which is then the one in use.</summary>
    /// <param name="mipmaps">How many will follow. A driver that didn't know would make room for them only then, and copy the texture there.</param>
    public static uint CreateTexture(this GL gl, int width, int height, byte* pixels, int mipmaps = 0)
    {
        uint handle = gl.GenTexture();
        gl.BindTexture(handle);
        gl.TexParameter(Flat, TextureParameterName.TextureMaxLevel, mipmaps);
        gl.TexImage2D(Flat, level: 0, InternalFormat.Rgba8, (uint)width, (uint)height, border: 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        gl.TexParameter(Flat, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(Flat, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        gl.ShrinkTextureBy(TextureMinFilter.Linear);
        return handle;
    }

    public static void BindTexture(this GL gl, uint handle) => gl.BindTexture(Flat, handle);

    public static void ShrinkTextureBy(this GL gl, TextureMinFilter filter) => gl.TexParameter(Flat, TextureParameterName.TextureMinFilter, (int)filter);
}
