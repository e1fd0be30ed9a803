using System.Xml;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Templates;

/// <summary>
/// Loads templates by name. A <c>style</c> gives an element the attributes and children it does not write itself;
/// <c>use</c> is replaced by the template it names.
/// </summary>
public sealed class TemplateLibrary(AssetLibrary assets)
{
    private readonly Dictionary<string, Template?> loaded = [];
    private readonly Dictionary<string, Element> styles = [];
    private int version = -1;

    /// <summary>Where faults in templates go: the log, unless content is being checked.</summary>
    public TemplateProblem Problem { get; set; } = static (file, line, message) => Log.Warning($"{file}({line}): {message}");

    /// <summary>The template of that name, null when there is none or its file is broken.</summary>
    public Template? Find(string name)
    {
        Refresh();
        if (loaded.TryGetValue(name, out var template))
            return template;
        loaded[name] = null; // what one that uses itself finds
        return loaded[name] = assets.Text(AssetKind.Template, name) is { } xml ? Read(name, xml) : null;
    }

    public Template? Read(string name, string xml)
    {
        Refresh();
        return Parse(name, xml) is { } root ? new(name, Expand(root)) : null;
    }

    /// <summary>Takes over the styles of a file whose root holds <c>style</c> elements.</summary>
    public void AddStyles(string file, string xml)
    {
        if (Parse(file, xml) is not { } root)
            return;

        foreach (var style in root.Children)
        {
            if (style.Kind != "style" || style["name"] is not { } name)
            {
                Report(style.Place, "Here only styles with a name may stand.");
                continue;
            }

            style.Attributes.RemoveAll(static a => a.Name == "name");
            styles[name] = style;
        }
    }

    /// <summary>"styles" holds those that all screens share, and "styles_shop" those of one feature.</summary>
    public static bool IsStyleSheet(string name) => name == "styles" || name.StartsWith("styles_", StringComparison.Ordinal);

    private void Refresh()
    {
        if (version == assets.Version)
            return;

        version = assets.Version;
        loaded.Clear();
        foreach (string name in assets.Names(AssetKind.Template).Where(IsStyleSheet).Order(StringComparer.Ordinal))
            AddStyles(name, assets.Text(AssetKind.Template, name)!);
    }

    private Element? Parse(string file, string xml)
    {
        try
        {
            return Element.Read(file, xml);
        }
        catch (XmlException e)
        {
            Problem(file, e.LineNumber, e.Message);
            return null;
        }
    }

    internal void Report(Place place, string message) => Problem(place.File, place.Line, message);

    /// <summary>Fills in styles and the templates that it uses.</summary>
    internal Element Expand(Element element, int depth = 0)
    {
        if (depth > 50)
        {
            Report(element.Place, "Styles use one another without end.");
            return element with { Children = [] };
        }

        if (element.Kind == "use")
            return Expand(Use(element), depth + 1);
        element = WithStyle(element, depth);
        return element with { Children = [.. element.Children.Select(child => Expand(child, depth + 1))] };
    }

    private Element WithStyle(Element element, int depth)
    {
        if (element.IsComponent || element["style"] is not { } name)
            return element;

        if (!styles.TryGetValue(name, out var style))
        {
            Report(element.PlaceOf(name), $"There is no style \"{name}\".");
            return element with { Attributes = element.Attributes.FindAll(static a => a.Name != "style") };
        }

        if (depth < 50)
            style = WithStyle(style, depth + 1);
        return element with
        {
            Attributes = [.. style.Attributes.Where(static a => a.Name != "style"), .. element.Attributes.Where(static a => a.Name != "style")],
            Children = [.. style.Children, .. element.Children],
        };
    }

    /// <summary>The nested template's root with this element's attributes and children; "child.attribute" goes to a named child.</summary>
    private Element Use(Element use)
    {
        string name = use["template"] ?? "";
        if (Find(name) is not { } nested)
        {
            Report(use.PlaceOf(name), $"There is no template \"{name}\", or it uses itself.");
            return new("group", use.Place);
        }

        var root = Copy(nested.Root);
        foreach (var attribute in use.Attributes)
        {
            if (attribute.Name == "template")
                continue;

            int dot = attribute.Name.IndexOf('.');
            var target = dot < 0 ? root : Named(root, attribute.Name[..dot]);
            if (target is null)
                Report(attribute.Place, $"\"{name}\" has no child \"{attribute.Name[..dot]}\".");
            else
                target.Attributes.Add(attribute with { Name = attribute.Name[(dot + 1)..] });
        }

        root.Children.AddRange(use.Children);
        return root with { Place = use.Place };
    }

    private static Element Copy(Element element) =>
        element with { Attributes = [.. element.Attributes], Children = [.. element.Children.Select(Copy)] };

    private static Element? Named(Element element, string name)
    {
        foreach (var child in element.Children)
            if ((child["name"] == name ? child : Named(child, name)) is { } found)
                return found;
        return null;
    }
}
