using System.Collections.Concurrent;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>
/// The pictures of the 3D emoji set, found by code point ("1f98a") and recoloured. What is visible of one fills the size,
/// unless <c>whole</c> keeps its own place and measure, as the faces of one figure need it.
/// </summary>
public sealed class EmojiPictures(string folder)
{
    private readonly ConcurrentDictionary<(string Code, bool Whole, float Hue, float Saturation, float Light), Lazy<SKImage?>> pictures = [];

    public void Paint(ArtElement layer, SKCanvas canvas, SKSize size, ArtLibrary library)
    {
        string code = layer.Text("code");
        var key = (code, layer.Flag("whole"), layer.Number("hue", otherwise: 0), layer.Number("saturation", 1), layer.Number("light", 1));
        string tint = layer.Text("tint", "");
        float[] crop = layer.Numbers("crop", [0, 0, 1, 1]);
        if (crop.Length != 4)
            throw layer.Error("crop takes left, top, right and bottom, from 0 to 1");

        layer.RefuseOthers();

        var image = pictures.GetOrAdd(key, key => new(() => Load(key.Code, key.Whole, key.Hue, key.Saturation, key.Light))).Value
            ?? throw layer.Error($"no emoji '{code}'");
        var part = new SKRect(crop[0] * image.Width, crop[1] * image.Height, crop[2] * image.Width, crop[3] * image.Height);
        float scale = MathF.Min(size.Width / part.Width, size.Height / part.Height);
        // Far below its own size a picture needs mipmaps, or fine lines break up.
        var sampling = scale * canvas.TotalMatrix.MapRadius(1) < 0.5f
            ? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
            : new SKSamplingOptions(SKCubicResampler.Mitchell);
        var place = Outlines.Area(new(part.Width * scale, part.Height * scale));
        if (tint.Length == 0)
        {
            canvas.DrawImage(image, part, place, sampling);
            return;
        }

        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        canvas.Save();
        canvas.ClipRect(place);
        canvas.SaveLayer();
        canvas.DrawImage(image, part, place, sampling);
        canvas.DrawColor(library.Color(tint, layer), SKBlendMode.Color);
        canvas.DrawImage(image, part, place, sampling, cut);
        canvas.Restore();
        canvas.Restore();
    }

    private SKImage? Load(string code, bool whole, float hue, float saturation, float light)
    {
        string? file = new[] { $"{code}.webp", $"{code}-fe0f.webp" }.Select(name => Path.Combine(folder, name)).FirstOrDefault(File.Exists);
        if (file is null)
            return null;

        using var bitmap = SKBitmap.Decode(file, new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if ((hue, saturation, light) != (0, 1, 1))
            Recolouring.Apply(bitmap, hue, saturation, light);
        if (whole)
            return SKImage.FromBitmap(bitmap);

        using var visible = new SKBitmap();
        bitmap.ExtractSubset(visible, Visible(bitmap));
        return SKImage.FromBitmap(visible);
    }

    private static SKRectI Visible(SKBitmap bitmap)
    {
        var pixels = bitmap.GetPixelSpan();
        var (left, top, right, bottom) = (bitmap.Width, bitmap.Height, 0, 0);
        for (int y = 0; y < bitmap.Height; y++)
            for (int x = 0; x < bitmap.Width; x++)
                if (pixels[y * bitmap.RowBytes + x * 4 + 3] > 8)
                    (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
        return new(left, top, right, bottom);
    }
}
