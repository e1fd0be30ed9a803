using Raylib_cs;
using SkiaSharp;

namespace Brambello.Desktop.Drawing;

/// <summary>Draws beside the window, so that a picture has its size whatever the desktop allows the window.</summary>
internal static unsafe class Snapshot
{
    public static SKImage Take(int width, int height, Action draw)
    {
        var target = Raylib.LoadRenderTexture(width, height);
        Rlgl.EnableFramebuffer(target.Id);
        draw();
        byte* pixels = Rlgl.ReadScreenPixels(width, height);
        Rlgl.DisableFramebuffer();
        Raylib.UnloadRenderTexture(target);
        try
        {
            return SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
        }
        finally
        {
            Raylib.MemFree(pixels);
        }
    }
}
