using Raylib_cs;
using SkiaSharp;

namespace Brambello.Desktop.Drawing;

/// <summary>Draws beside the window, so that a picture has its size whatever the desktop allows the window.</summary>
internal static unsafe class Snapshot
{
    /// <returns>The picture as PNG.</returns>
    public static SKData Take(int width, int height, Action draw)
    {
        var target = Raylib.LoadRenderTexture(width, height);
        Rlgl.EnableFramebuffer(target.Id);
        draw();
        byte* pixels = Rlgl.ReadScreenPixels(width, height);
        Rlgl.DisableFramebuffer();
        Raylib.UnloadRenderTexture(target);
        try
        {
            using var picture = SKImage.FromPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
            return picture.Encode(SKEncodedImageFormat.Png, 100);
        }
        finally
        {
            Raylib.MemFree(pixels);
        }
    }
}
