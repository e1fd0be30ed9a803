using System.Numerics;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The part of a picture that is not transparent. Places count in widths of the picture from its top left.</summary>
public sealed class Silhouette(SKBitmap bitmap)
{
    private readonly byte[] pixels = bitmap.Bytes;
    private readonly int width = bitmap.Width, height = bitmap.Height;

    public Vector2 Size => new(1, (float)height / width);

    public bool Covers(Vector2 place)
    {
        int x = (int)MathF.Floor(place.X * width), y = (int)MathF.Floor(place.Y * width);
        return x >= 0 && y >= 0 && x < width && y < height && pixels[(y * width + x) * 4 + 3] > 127;
    }

    /// <summary>The first covered place on a straight way, or its end.</summary>
    public Vector2 FirstOn(Vector2 from, Vector2 to)
    {
        int steps = 1 + (int)(Vector2.Distance(from, to) * width * 2);
        for (int i = 0; i < steps; i++)
            if (Vector2.Lerp(from, to, (float)i / steps) is var place && Covers(place))
                return place;
        return to;
    }

    /// <summary>The highest and the lowest covered row.</summary>
    public (float Top, float Foot) Rows()
    {
        var rows = Enumerable.Range(0, width * height).Where(at => pixels[at * 4 + 3] > 127).DefaultIfEmpty();
        return ((rows.First() / width + 0.5f) / width, (rows.Last() / width + 0.5f) / width);
    }
}
