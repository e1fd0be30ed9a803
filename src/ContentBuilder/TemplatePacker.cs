using System.Text;
using System.Xml;
using System.Xml.Linq;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder;

/// <summary>Packs templates and animators as they are written.</summary>
internal static class TemplatePacker
{
    /// <summary>Whether this root holds many small templates or animators, each with its name.</summary>
    public static bool HoldsMany(XElement root) => root.Name.LocalName is "animators" or "templates";

    public static AssetKind KindOf(XElement template) => template.Name.LocalName == "animator" ? AssetKind.Animator : AssetKind.Template;

    public static void Build(SourceFile source, Output output, Problems problems)
    {
        try
        {
            string text = File.ReadAllText(source.File);
            var root = XElement.Parse(text, LoadOptions.SetLineInfo);
            if (HoldsMany(root))
                BuildParts(source, text, root, output, problems);
            else
                output.Add(source.Path + ".prefab", source.BuiltIn, KindOf(root), Encoding.UTF8.GetBytes(text));
        }
        catch (XmlException error)
        {
            problems.Add(source.File, error.LineNumber, error.Message);
        }
    }

    /// <summary>Each part is cut out of the file and keeps the numbers of its lines, for the faults that the game finds.</summary>
    private static void BuildParts(SourceFile source, string text, XElement root, Output output, Problems problems)
    {
        var names = new HashSet<string>();
        var parts = root.Elements().Select(part => (Element: part, Start: StartOf(part, text))).ToList();
        var ends = parts.Skip(1).Select(static part => part.Start).Append(text.LastIndexOf("</", StringComparison.Ordinal));
        foreach (var ((part, start), end) in parts.Zip(ends))
        {
            int line = ((IXmlLineInfo)part).LineNumber;
            string name = part.Attribute("name")?.Value ?? "";
            if (name.Length == 0)
                problems.Add(source.File, line, "This one needs a name.");
            else if (!names.Add(name))
                problems.Add(source.File, line, $"The name {name} stands here twice.");
            else
                output.Add($"{source.Path}/{name}.prefab", source.BuiltIn, KindOf(part), Encoding.UTF8.GetBytes(new string('\n', line - 1) + text[start..end]));
        }
    }

    private static int StartOf(IXmlLineInfo element, string text)
    {
        int start = 0;
        for (int line = 1; line < element.LineNumber; line++)
            start = text.IndexOf('\n', start) + 1;
        return start + element.LinePosition - 2; // the position is that of the name, behind "<"
    }
}
