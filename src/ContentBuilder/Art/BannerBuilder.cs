using Brambello.ContentBuilder.Packing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>Makes a PNG file of each picture in an art description, for the server to hand out.</summary>
public static class BannerBuilder
{
    public static void Build(SourceFile source, Output output, Problems problems)
    {
        foreach (var picture in ArtAtlas.Draw(source.File, problems))
        {
            using var png = picture.Bitmap.Encode(SKEncodedImageFormat.Png, quality: 100);
            output.AddForServer($"img/{picture.Name}.png", png.AsSpan());
        }
    }
}
