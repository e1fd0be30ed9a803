using System.Xml;

namespace Brambello.Engine.Templates;

/// <summary>One element of a template file with its attributes in file order.</summary>
public sealed record Element(string Kind, int Line)
{
    /// <summary>Later ones of the same name win, so that defaults stand first.</summary>
    public List<KeyValuePair<string, string>> Attributes { get; init; } = [];

    public List<Element> Children { get; init; } = [];

    public bool IsComponent => char.IsUpper(Kind[0]);

    public string? this[string attribute]
    {
        get
        {
            for (int i = Attributes.Count - 1; i >= 0; i--)
                if (Attributes[i].Key == attribute)
                    return Attributes[i].Value;
            return null;
        }
    }

    public static Element Read(string xml)
    {
        using var reader = XmlReader.Create(new StringReader(xml), new()
        {
            IgnoreComments = true,
            IgnoreWhitespace = true,
            DtdProcessing = DtdProcessing.Prohibit,
        });
        reader.MoveToContent();
        return Read(reader);
    }

    private static Element Read(XmlReader reader)
    {
        var element = new Element(reader.LocalName, ((IXmlLineInfo)reader).LineNumber);
        bool isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            element.Attributes.Add(new(reader.LocalName, reader.Value));
        if (isEmpty)
            return element;

        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                element.Children.Add(Read(reader));
            else if (reader.NodeType is XmlNodeType.Text or XmlNodeType.CDATA)
                throw new XmlException("Text between elements means nothing here.", null, ((IXmlLineInfo)reader).LineNumber, 0);
        }

        return element;
    }
}
