using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>The named colours and parts that a description may use.</summary>
public sealed class ArtLibrary
{
    private readonly Dictionary<string, SKColor> colors = [];
    private readonly Dictionary<string, XElement> parts = [];

    public ArtLibrary(IEnumerable<XElement> roots)
    {
        foreach (var element in roots.Elements())
        {
            var read = new ArtElement(element, Scope.Empty);
            if (element.Name == "color")
                colors[read.Text("name")] = Color(read.Text("value"), read);
            if (element.Name == "part")
                parts[read.Text("name")] = element;
        }
    }

    public XElement? FindPart(string name) => parts.GetValueOrDefault(name);

    /// <summary>A colour's name or "#rrggbb", with "/0.5" behind it for one that lets half of the ground through.</summary>
    public SKColor Color(string text, ArtElement place)
    {
        var (name, alpha) = text.Split('/') is [var front, var back] ? (front, back) : (text, "1");
        if (!colors.TryGetValue(name, out var color) && !(name.StartsWith('#') && SKColor.TryParse(name, out color)))
            throw place.Error($"no colour '{name}'");
        if (!float.TryParse(alpha, NumberStyles.Float, CultureInfo.InvariantCulture, out float share) || share is not (>= 0 and <= 1))
            throw place.Error($"'{alpha}' is no opacity from 0 to 1");
        return color.WithAlpha((byte)MathF.Round(color.Alpha * share));
    }

    /// <summary>
    /// One colour, or several with ">" between them that run from top to bottom. A first word "round" lets them run from
    /// the middle outwards, "across" from left to right. "colour:0.3" says where on the way a colour stands.
    /// </summary>
    public SKShader Fill(string text, SKSize size, ArtElement place)
    {
        var (way, list) = text.Split(' ') is [var first, var rest] ? (first, rest) : ("down", text);
        string[] stops = list.Split('>');
        var colors = new SKColor[stops.Length];
        float[] places = new float[stops.Length];
        for (int i = 0; i < stops.Length; i++)
        {
            string[] parts = stops[i].Split(':');
            colors[i] = Color(parts[0], place);
            places[i] = stops.Length == 1 ? 0 : i / (stops.Length - 1f);
            if (parts.Length > 1 && !float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out places[i]))
                throw place.Error($"'{parts[1]}' is no place of a colour");
        }

        if (colors.Length == 1)
            return SKShader.CreateColor(colors[0]);

        var (x, y) = (size.Width / 2, size.Height / 2);
        return way switch
        {
            "down" => SKShader.CreateLinearGradient(new(0, -y), new(0, y), colors, places, SKShaderTileMode.Clamp),
            "across" => SKShader.CreateLinearGradient(new(-x, 0), new(x, 0), colors, places, SKShaderTileMode.Clamp),
            "round" => SKShader.CreateRadialGradient(default, 1, colors, places, SKShaderTileMode.Clamp, SKMatrix.CreateScale(x, y)),
            _ => throw place.Error($"a fill runs down, across or round, not '{way}'"),
        };
    }
}
