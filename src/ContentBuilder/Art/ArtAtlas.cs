using System.Xml;
using System.Xml.Linq;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>
/// Draws the pictures that one description file under content/art names. The files in its folder "shared" hold the
/// colours and parts of all atlases. docs/art.md explains the language.
/// </summary>
public static class ArtAtlas
{
    public static IEnumerable<Picture> Draw(string atlasFile, Problems problems)
    {
        try
        {
            string folder = ArtFolder(Path.GetDirectoryName(Path.GetFullPath(atlasFile))!);
            var root = Load(atlasFile);
            var library = new ArtLibrary(SharedFiles(folder).Select(Load).Append(root));
            string packages = Path.Combine(folder, "../node_modules");
            var emojis = new EmojiPictures(Path.Combine(packages, "@lobehub/fluent-emoji-3d/assets"));
            var font = new ArtFont(packages);
            float scale = new ArtElement(root, Scope.Empty).Number("scale", 1);
            // The list is made first, since a mistake that is found by the parallel part arrives wrapped in another exception.
            return [.. Pictures(root).ToList()
                .AsParallel().AsOrdered()
                .Select(each => DrawPicture(each.Element, each.Scope, scale, new ArtPainter(library, emojis, font), problems))
                .OfType<Picture>()];
        }
        catch (XmlException error)
        {
            problems.Add(error.SourceUri is { Length: > 0 } uri ? new Uri(uri).LocalPath : atlasFile, error.LineNumber, error.Message);
        }
        catch (ArtException error)
        {
            problems.Add(error.File, error.Line, error.Message);
        }

        return [];
    }

    /// <summary>The nearest folder above that has a folder "shared".</summary>
    private static string ArtFolder(string start)
    {
        for (string? folder = start; folder is not null; folder = Path.GetDirectoryName(folder))
            if (Directory.Exists(Path.Combine(folder, "shared")))
                return folder;
        return start;
    }

    private static IEnumerable<string> SharedFiles(string artFolder) => Path.Combine(artFolder, "shared") is var shared && Directory.Exists(shared)
        ? Directory.GetFiles(shared, "*.xml").Order(StringComparer.Ordinal)
        : [];

    private static XElement Load(string file) => XDocument.Load(Path.GetFullPath(file), LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!;

    /// <summary>The picture elements; one with <c>each</c> stands for several pictures. A word "name:value" fills {each} and {value}.</summary>
    private static IEnumerable<(XElement Element, Scope Scope)> Pictures(XElement root)
    {
        foreach (var element in root.Elements())
            switch (element.Name.LocalName)
            {
                case "picture" when element.Attribute("each") is { } each:
                    foreach (string word in each.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                        yield return (element, word.Split(':', 2) is [var name, var value]
                            ? Scope.Empty.With("each", name).With("value", value)
                            : Scope.Empty.With("each", word));
                    break;
                case "picture":
                    yield return (element, Scope.Empty);
                    break;
                case "film":
                    int count = (int)(new ArtElement(element, Scope.Empty).Number("seconds", 1) * FilmBuilder.Rate);
                    for (int i = 0; i < count; i++)
                        yield return (element, Scope.Empty.At((float)i / count));
                    break;
                case "part" or "color":
                    break;
                default:
                    throw new ArtException(element, $"unknown element '{element.Name.LocalName}'");
            }
    }

    private static Picture? DrawPicture(XElement element, Scope scope, float scale, ArtPainter painter, Problems problems)
    {
        try
        {
            var picture = new ArtElement(element, scope);
            picture.Text("each", "");
            picture.Text("seconds", "");
            string name = picture.Text("name");
            var size = picture.Size("size");
            if (size.Width <= 0 || size.Height <= 0)
                throw picture.Error("size takes numbers above 0");
            scale = picture.Number("scale", scale);
            float[] border = picture.Numbers("border", [0]);
            var body = Body.Read(picture);
            picture.RefuseOthers();

            // Whole pixels: the scale gives way a little, so that the picture is exactly as wide as it says.
            scale = MathF.Ceiling(size.Width * scale) / size.Width;
            var bitmap = new SKBitmap((int)MathF.Round(size.Width * scale), (int)MathF.Round(size.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);

            using var canvas = new SKCanvas(bitmap);
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
            canvas.Scale(scale);
            painter.PaintAll(picture.Children, canvas, size);
            return new Picture(name, bitmap, Border(picture, border, scale), 1 / scale, body, ((IXmlLineInfo)element).LineNumber);
        }
        catch (ArtException error)
        {
            problems.Add(error.File, error.Line, error.Message);
            return null;
        }
    }

    private static Sides Border(ArtElement picture, float[] border, float scale)
    {
        int Pixels(float units) => (int)MathF.Round(units * scale);
        return border switch
        {
            [var all] => new(Pixels(all), Pixels(all), Pixels(all), Pixels(all)),
            [var side, var end] => new(Pixels(side), Pixels(side), Pixels(end), Pixels(end)),
            [var left, var right, var top, var bottom] => new(Pixels(left), Pixels(right), Pixels(top), Pixels(bottom)),
            _ => throw picture.Error("border takes 1, 2 or 4 numbers: all, sides and ends, or left, right, top, bottom"),
        };
    }
}
