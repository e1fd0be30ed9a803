using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>All pictures of a description side by side with their names, in the size that a player sees: for judging them by eye.</summary>
public static class ContactSheet
{
    private const int Width = 1500;
    private const int Gap = 10;
    private const int NameHeight = 16;

    private static readonly SKColor Ground = new(0x34, 0x55, 0x8C);

    public static int Save(string description, string file)
    {
        var problems = new Problems();
        var pictures = ArtAtlas.Draw(description, problems).ToList();
        foreach (var problem in problems.Sorted())
            Console.Error.WriteLine(problem);

        using var font = new SKFont(SKTypeface.Default, 12);
        var places = Lay(pictures, font);
        using var sheet = new SKBitmap(Width, (int)places.Select(place => place.Bottom).DefaultIfEmpty().Max() + NameHeight + Gap);
        using var canvas = new SKCanvas(sheet);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(Ground);
        foreach (var (picture, place) in pictures.Zip(places))
        {
            using var image = SKImage.FromBitmap(picture.Bitmap);
            canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.DrawText(picture.Name, place.Left, place.Bottom + NameHeight, SKTextAlign.Left, font, white);
        }

        using var output = File.Create(file);
        sheet.Encode(output, SKEncodedImageFormat.Png, 100);
        return problems.Any ? 1 : 0;
    }

    private static List<SKRect> Lay(IReadOnlyList<Picture> pictures, SKFont font)
    {
        var places = new List<SKRect>();
        var (x, y, rowHeight) = (0f, 0f, 0f);
        foreach (var picture in pictures)
        {
            var (width, height) = (picture.Bitmap.Width * picture.PixelSize, picture.Bitmap.Height * picture.PixelSize);
            float room = MathF.Max(width, font.MeasureText(picture.Name)) + Gap;
            if (x + room > Width)
                (x, y, rowHeight) = (0, y + rowHeight, 0);
            places.Add(SKRect.Create(x + Gap, y + Gap, width, height));
            x += room;
            rowHeight = MathF.Max(rowHeight, height + NameHeight + Gap);
        }

        return places;
    }
}
