using Silk.NET.OpenGL;
using SkiaSharp;

namespace Brambello.Desktop.Drawing;

/// <summary>Takes screenshots. They are drawn beside the window, so that they have their size whatever the desktop allows the window.</summary>
internal static unsafe class Snapshot
{
    private const uint FullAlpha = 0xff000000;

    public static SKImage Take(GL gl, int width, int height, Action draw)
    {
        using var target = new Target(gl, hasDepth: false);
        target.Begin(width, height);
        draw();

        using var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        var pixels = new Span<uint>((void*)bitmap.GetPixels(), width * height);
        gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        foreach (ref uint pixel in pixels)
            pixel |= FullAlpha;

        // The card counts its rows from below. Reversing all, and then each row, turns the image upright.
        pixels.Reverse();
        for (int row = 0; row < height; row++)
            pixels.Slice(row * width, width).Reverse();
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }
}
