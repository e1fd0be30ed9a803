using System.Numerics;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.Engine.Text;

/// <summary>
/// An atlas of white glyphs, drawn when first needed. A full page begins anew, twice as large when one frame has filled it:
/// <see cref="Epoch"/> rises, and whoever keeps places asks again.
/// </summary>
internal sealed class GlyphPage
{
    /// <summary>
    /// Where a glyph lies on the page, and around the pen: all empty for a blank. Box: left, bottom, right, top in pixels; uv: left, top,
    /// right, bottom.
    /// </summary>
    public readonly record struct Place(Vector4 Box, Vector4 Uv)
    {
        public bool IsBlank => Uv == default;
    }

    private readonly record struct Key(SKFont Face, ushort Index, int Pixels, int Outline);

    private const int LargestSize = 4096;

    private readonly Dictionary<Key, Place> places = [];
    private readonly SKPaint paint = new() { Color = SKColors.White, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private SKBitmap bitmap;
    private SKCanvas canvas;
    private int x = 1, y = 1, rowHeight;
    private long? beganAnewIn;

    public GlyphPage(int size = 2048) => (bitmap, canvas, Texture) = Begin(size);

    public Texture Texture { get; private set; }
    public int Epoch { get; private set; }

    /// <summary>The frame whose texts are being placed.</summary>
    public long Frame { get; set; }

    /// <param name="outline">Width of the rim around the character, in half pixels.</param>
    public Place Find(Font.Glyph glyph, int pixels, int outline)
    {
        if (glyph.Face is null)
            return default;

        var key = new Key(glyph.Face, glyph.Index, pixels, outline);
        if (places.TryGetValue(key, out var place))
            return place;
        return places[key] = Draw(key);
    }

    private Place Draw(Key key)
    {
        using var path = key.Face.GetGlyphPath(key.Index);
        if (path is null || path.IsEmpty)
            return default;

        path.Transform(SKMatrix.CreateScale(key.Pixels / Font.Em, key.Pixels / Font.Em));
        var box = path.TightBounds;
        float rim = key.Outline / 2f;
        box.Inflate(rim + 1, rim + 1);
        var place = SKRectI.Ceiling(box, outwards: true);
        if (place.Width + 2 > Texture.Width || place.Height + 2 > Texture.Height)
            return default;

        if (x + place.Width + 1 > Texture.Width)
            (x, y, rowHeight) = (1, y + rowHeight + 1, 0);
        if (y + place.Height + 1 > Texture.Height)
            BeginAnew();
        paint.Style = key.Outline == 0 ? SKPaintStyle.Fill : SKPaintStyle.StrokeAndFill;
        paint.StrokeWidth = rim * 2;
        canvas.Save();
        canvas.Translate(x - place.Left, y - place.Top);
        canvas.DrawPath(path, paint);
        canvas.Restore();
        Texture.Touch(y, y + place.Height);

        float size = Texture.Width;
        var uv = new Vector4(x, y, x + place.Width, y + place.Height) / size;
        x += place.Width + 1;
        rowHeight = Math.Max(rowHeight, place.Height);
        return new(new(place.Left, -place.Bottom, place.Right, -place.Top), uv);
    }

    private void BeginAnew()
    {
        places.Clear();
        (x, y, rowHeight) = (1, 1, 0);
        Epoch++;
        bool isTooSmall = beganAnewIn == Frame;
        beganAnewIn = Frame;
        if (!isTooSmall || Texture.Width == LargestSize)
        {
            canvas.Clear();
            Texture.Touch(0, Texture.Height);
            return;
        }

        Texture.Destroy();
        canvas.Dispose();
        bitmap.Dispose();
        (bitmap, canvas, Texture) = Begin(Texture.Width * 2);
    }

    private static (SKBitmap, SKCanvas, Texture) Begin(int size)
    {
        // Rows that nothing was drawn on take no memory.
        var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul), SKBitmapAllocFlags.ZeroPixels);
        return (bitmap, new(bitmap), new("characters", size, size, use => use(bitmap.GetPixelSpan())) { IsDynamic = true });
    }
}
