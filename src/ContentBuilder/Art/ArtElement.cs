using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace Brambello.ContentBuilder.Art;

/// <summary>One element of a description: reads its attributes and knows which of them nobody asked for.</summary>
public sealed class ArtElement(XElement element, Scope scope)
{
    private readonly HashSet<string> known = [];

    public string Name => element.Name.LocalName;
    public Scope Scope => scope;
    public IEnumerable<ArtElement> Children => element.Elements().Select(child => new ArtElement(child, scope));

    public ArtException Error(string message) => new(element, message);

    /// <summary>The attribute whose text a message quotes.</summary>
    public XAttribute? Quoted(string message) => element.Attributes().FirstOrDefault(attribute => message.Contains($"'{attribute.Value}'"));

    public bool Has(string name) => element.Attribute(name) is not null;

    public string Text(string name, string? otherwise = null)
    {
        known.Add(name);
        string text = element.Attribute(name)?.Value ?? otherwise ?? throw Error($"{Name} needs '{name}'");
        text = scope.Fill(text);
        return text.Contains('{') ? throw Error($"'{text}' in {name}: nothing has this name here") : text;
    }

    public float[] Numbers(string name, float[] otherwise)
    {
        if (!Has(name))
        {
            known.Add(name);
            return otherwise;
        }

        return Interpolate([.. Text(name).Split('>').Select(text => ReadNumbers(name, text))]);
    }

    /// <summary>In a film a number may have several values, which follow one another in equal times.</summary>
    private float[] Interpolate(float[][] values)
    {
        if (values is [var only])
            return only;

        float place = scope.Time * (values.Length - 1);
        float part = place % 1;
        part = part * part * (3 - 2 * part);
        return [.. values[(int)place].Zip(values[(int)place + 1], (from, to) => from + (to - from) * part)];
    }

    private float[] ReadNumbers(string name, string text)
    {
        string[] words = text.Split(',');
        float[] numbers = new float[words.Length];
        for (int i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                throw Error($"'{text}' in {name} is no number");
        return numbers;
    }

    public float Number(string name, float otherwise) => Numbers(name, [otherwise]) is [var number]
        ? number
        : throw Error($"{name} takes one number");

    public bool Flag(string name) => Text(name, "false") switch
    {
        "true" => true,
        "false" => false,
        var other => throw Error($"'{other}' in {name} is neither true nor false"),
    };

    public SKPoint Point(string name) => Numbers(name, [0, 0]) is [var x, var y]
        ? new(x, y)
        : throw Error($"{name} takes two numbers");

    /// <summary>One number is a square.</summary>
    public SKSize Size(string name, SKSize? otherwise = null)
    {
        if (!Has(name) && otherwise is null)
            throw Error($"{Name} needs '{name}'");

        return Numbers(name, [otherwise?.Width ?? 0, otherwise?.Height ?? 0]) switch
        {
            [var side] => new(side, side),
            [var width, var height] => new(width, height),
            _ => throw Error($"{name} takes one or two numbers"),
        };
    }

    public void RefuseOthers()
    {
        foreach (var attribute in element.Attributes())
            if (!known.Contains(attribute.Name.LocalName))
                throw new ArtException(attribute, $"{Name} has no attribute '{attribute.Name.LocalName}'");
    }
}
