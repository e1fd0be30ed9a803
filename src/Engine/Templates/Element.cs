using System.Xml;

namespace Brambello.Engine.Templates;

/// <summary>A line of a template file.</summary>
public readonly record struct Place(string File, int Line);

/// <summary>An attribute as it is written. One that a style or a user of the template gives keeps its place there.</summary>
public readonly record struct AttributeText(string Name, string Text, Place Place);

/// <summary>One element of a template file with its attributes in file order.</summary>
public sealed record Element(string Kind, Place Place)
{
    /// <summary>Later ones of the same name win, so that defaults stand first.</summary>
    public List<AttributeText> Attributes { get; init; } = [];

    public List<Element> Children { get; init; } = [];

    public bool IsComponent => char.IsUpper(Kind[0]);

    public string? this[string attribute]
    {
        get
        {
            for (int i = Attributes.Count - 1; i >= 0; i--)
                if (Attributes[i].Name == attribute)
                    return Attributes[i].Text;
            return null;
        }
    }

    /// <summary>Where an attribute has this text.</summary>
    public Place PlaceOf(string text)
    {
        for (int i = Attributes.Count - 1; i >= 0; i--)
            if (Attributes[i].Text == text)
                return Attributes[i].Place;
        return Place;
    }

    public static Element Read(string file, string xml)
    {
        using var reader = XmlReader.Create(new StringReader(xml), new()
        {
            IgnoreComments = true,
            IgnoreWhitespace = true,
            DtdProcessing = DtdProcessing.Prohibit,
        });
        reader.MoveToContent();
        return Read(file, reader);
    }

    private static Element Read(string file, XmlReader reader)
    {
        var element = new Element(reader.LocalName, PlaceIn(file, reader));
        bool isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            element.Attributes.Add(new(reader.LocalName, reader.Value, PlaceIn(file, reader)));
        if (isEmpty)
            return element;

        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                element.Children.Add(Read(file, reader));
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA)
                throw new XmlException("Text between elements means nothing here.", null, ((IXmlLineInfo)reader).LineNumber, 0);
        }

        return element;
    }

    private static Place PlaceIn(string file, XmlReader reader) => new(file, ((IXmlLineInfo)reader).LineNumber);
}
