using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The places of rectangles on a page, in their order.</summary>
internal sealed record PageLayout(int Width, int Height, SKPointI[] Places)
{
    private const int WidthStep = 64;

    /// <summary>Tries page after page and takes the one with the least room left over; null when none is large enough.</summary>
    public static PageLayout? Smallest(SKSizeI[] sizes, int maxSize)
    {
        PageLayout? best = null;
        for (int width = WidthStep; width <= maxSize; width += WidthStep)
        {
            if (Fill(sizes, width) is { } layout && layout.Height <= maxSize && (best is null || width * layout.Height < best.Width * best.Height))
                best = layout;
        }

        return best;
    }

    /// <summary>Lets each rectangle fall where its lower edge comes to lie highest. The skyline is what they cover so far: steps from left to right.</summary>
    private static PageLayout? Fill(SKSizeI[] sizes, int width)
    {
        var places = new SKPointI[sizes.Length];
        int height = 1;
        var skyline = new List<SKPointI> { new(0, 0) };
        foreach (var (i, size) in sizes.Index())
        {
            var (first, end, top) = (-1, 0, int.MaxValue);
            for (int step = 0; step < skyline.Count && skyline[step].X + size.Width <= width; step++)
            {
                var (next, y) = (step, 0);
                for (; next < skyline.Count && skyline[next].X < skyline[step].X + size.Width; next++)
                    y = Math.Max(y, skyline[next].Y);
                if (y < top)
                    (first, end, top) = (step, next, y);
            }

            if (first < 0)
                return null;

            var place = places[i] = new SKPointI(skyline[first].X, top);
            var right = new SKPointI(place.X + size.Width, skyline[end - 1].Y);
            bool rightIsFree = right.X < width && (end == skyline.Count || skyline[end].X > right.X);
            skyline.RemoveRange(first, end - first);
            if (rightIsFree)
                skyline.Insert(first, right);
            skyline.Insert(first, new SKPointI(place.X, top + size.Height));
            height = Math.Max(height, top + size.Height);
        }

        return new PageLayout(width, height, places);
    }
}
