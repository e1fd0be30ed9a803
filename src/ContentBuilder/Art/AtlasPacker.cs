using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>Puts pictures close together on one page, without their transparent rims.</summary>
public static class AtlasPacker
{
    public const int MaxSize = 4096;

    /// <summary>Each picture keeps a rim of this width, so that smooth scaling, down to a third, never shows a neighbour.</summary>
    private const int Rim = 3;

    /// <summary>Null when the pictures need more than the largest page.</summary>
    public static Atlas? Pack(string name, IReadOnlyList<Picture> pictures)
    {
        var cuts = pictures.Select(Cut.Of).ToArray();
        int[] order = Enumerable.Range(0, cuts.Length)
            .OrderByDescending(i => cuts[i].Area.Height).ThenByDescending(i => cuts[i].Area.Width).ThenBy(i => i)
            .ToArray();
        var sizes = order.Select(i => new SKSizeI(cuts[i].Area.Width + 2 * Rim, cuts[i].Area.Height + 2 * Rim)).ToArray();
        if (PageLayout.Smallest(sizes, MaxSize) is not { } layout)
            return null;

        uint[] page = new uint[layout.Width * layout.Height];
        var texture = new Texture(name, layout.Width, layout.Height, use => use(System.Runtime.InteropServices.MemoryMarshal.AsBytes<uint>(page)));
        var sprites = new Sprite[pictures.Count];
        foreach (var (i, place) in order.Zip(layout.Places))
        {
            var (picture, area) = (pictures[i], cuts[i].Area);
            cuts[i].CopyTo(page, layout.Width, place);
            sprites[i] = new Sprite(picture.Name, texture, place.X + Rim, place.Y + Rim, area.Width, area.Height)
            {
                Border = picture.Border,
                Padding = new Sides(area.Left, picture.Bitmap.Width - area.Right, area.Top, picture.Bitmap.Height - area.Bottom),
                PixelSize = picture.PixelSize,
            };
        }

        return new Atlas(name, texture, sprites);
    }

    /// <summary>The pixels of a picture, and the area that is worth a place on the page.</summary>
    private sealed record Cut(uint[] Pixels, int Width, int Height, SKRectI Area)
    {
        public static unsafe Cut Of(Picture picture)
        {
            var (width, height) = (picture.Bitmap.Width, picture.Bitmap.Height);
            uint[] pixels = new uint[width * height];
            fixed (uint* target = pixels)
            {
                using var source = picture.Bitmap.PeekPixels();
                source.ReadPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)target, width * sizeof(uint));
            }

            return new Cut(pixels, width, height, picture.Border.IsEmpty ? WithoutClearRim(pixels, width, height) : new SKRectI(0, 0, width, height));
        }

        /// <summary>The rim repeats what the picture has there: transparent pixels that were trimmed, or else its outermost ones.</summary>
        public void CopyTo(uint[] page, int pageWidth, SKPointI place)
        {
            for (int y = 0; y < Area.Height + 2 * Rim; y++)
            {
                int row = Math.Clamp(Area.Top + y - Rim, 0, Height - 1) * Width;
                int target = (place.Y + y) * pageWidth + place.X;
                for (int x = 0; x < Area.Width + 2 * Rim; x++)
                    page[target + x] = Pixels[row + Math.Clamp(Area.Left + x - Rim, 0, Width - 1)];
            }
        }

        private static SKRectI WithoutClearRim(uint[] pixels, int width, int height)
        {
            var (left, top, right, bottom) = (width, height, 0, 0);
            for (int y = 0; y < height; y++)
            {
                var row = pixels.AsSpan(y * width, width);
                int first = row.IndexOfAnyExcept(0u);
                if (first < 0)
                    continue;

                left = Math.Min(left, first);
                right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
                top = Math.Min(top, y);
                bottom = y + 1;
            }

            return bottom == 0 ? new SKRectI(0, 0, 1, 1) : new SKRectI(left, top, right, bottom);
        }
    }
}
