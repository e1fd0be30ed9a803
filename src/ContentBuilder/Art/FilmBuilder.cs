using Brambello.ContentBuilder.Packing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>Makes a clip of the film in an art description.</summary>
public static class FilmBuilder
{
    /// <summary>Frames a second.</summary>
    internal const int Rate = 20;

    private static readonly SKWebpEncoderOptions Packing = new(SKWebpEncoderCompression.Lossy, 80);

    public static void Build(SourceFile source, Output output, Problems problems)
    {
        var pictures = ArtAtlas.Draw(source.File, problems).ToList();
        if (problems.Any)
            return;

        SKWebpEncoderFrame[] frames = [.. pictures.Select(static picture => new SKWebpEncoderFrame(picture.Bitmap, TimeSpan.FromSeconds(1.0 / Rate)))];
        using var film = SKWebpEncoder.EncodeAnimated(frames, Packing) ?? throw new InvalidOperationException("The pictures can't be packed.");

        // The encoder reads the bitmaps through bare pointers: without this, the collector may free them meanwhile.
        GC.KeepAlive(pictures);
        GC.KeepAlive(frames);
        output.AddClip(Path.GetFileName(source.Path), film.AsSpan());
    }
}
