using System.Xml;
using System.Xml.Linq;

namespace Brambello.ContentBuilder.Art;

/// <summary>A mistake in a picture description. It ends the picture that it stands in.</summary>
public sealed class ArtException(XObject place, string message) : Exception(message)
{
    public string File { get; } = place.BaseUri.Length > 0 ? new Uri(place.BaseUri).LocalPath : "";
    public int Line { get; } = ((IXmlLineInfo)place).LineNumber;
}
