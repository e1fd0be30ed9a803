/*
 * Blends one texture over another on the CPU. MergeTextures copies the pixels of both, walks the
 * area where they overlap, converts each pair with Straight, mixes them and writes the result back
 * with Store.
 */
using System.Numerics;
using Brambello.Engine.Drawing;

namespace Brambello.Game.Core;

public static class TexturesUtils
{
    private const int PixelSize = 4;

    /// <summary>Returns a texture with another one blended over it. Positions count from the top left. The game doesn't use it yet.</summary>
    public static Texture? MergeTextures(Texture? src, Texture? dest, int startX, int startY)
    {
        if (src is null or { Destroyed: true } || dest is null or { Destroyed: true })
            return null;

        return new Texture(src.Name, src.Width, src.Height, use =>
        {
            byte[] merged = Pixels(src), above = Pixels(dest);
            // x and y count within dest, and the bounds clip it to src. With startX -2, widths 5
            // over 10, x runs from 2 to 4 and lands on columns 0 to 2.
            for (int y = Math.Max(0, -startY); y < Math.Min(dest.Height, src.Height - startY); y++)
            {
                for (int x = Math.Max(0, -startX); x < Math.Min(dest.Width, src.Width - startX); x++)
                {
                    // A view into merged, not a copy, so Store changes the result in place.
                    var under = merged.AsSpan(((startY + y) * src.Width + startX + x) * PixelSize, PixelSize);
                    var over = Straight(above.AsSpan((y * dest.Width + x) * PixelSize, PixelSize));
                    Store(Vector4.Lerp(Straight(under), over, over.W), under);
                }
            }

            use(merged);
        });
    }

    /// <summary>
    /// Relies on Read running its callback before it returns; otherwise the array stays empty.
    /// </summary>
    private static byte[] Pixels(Texture texture)
    {
        byte[] copy = [];
        texture.Read(pixels => copy = pixels.ToArray());
        return copy;
    }

    /// <summary>Converts a pixel to values from 0 to 1, without premultiplied alpha.</summary>
    private static Vector4 Straight(ReadOnlySpan<byte> pixel)
    {
        float alpha = pixel[3] / 255f;
        // Alpha 0 would divide by zero. Red 64 with alpha 128 gives 64 / 128 = 0.5.
        return alpha == 0 ? Vector4.Zero : new(new Vector3(pixel[0], pixel[1], pixel[2]) / (255 * alpha), alpha);
    }

    /// <summary>
    /// Premultiplies again; adding 0.5 rounds to the nearest byte.
    /// </summary>
    private static void Store(Vector4 straight, Span<byte> pixel)
    {
        var colour = straight * new Vector4(straight.W, straight.W, straight.W, 1);
        for (int i = 0; i < PixelSize; i++)
            pixel[i] = (byte)(Math.Clamp(colour[i], 0, 1) * 255 + 0.5f);
    }
}
