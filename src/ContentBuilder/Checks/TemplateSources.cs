using System.Xml.Linq;
using Brambello.ContentBuilder.Packing;
using Brambello.Engine.Assets;

namespace Brambello.ContentBuilder.Checks;

/// <summary>The files that templates, animators and styles are written in.</summary>
internal sealed class TemplateSources
{
    private readonly Dictionary<(AssetKind Kind, string Name), (string File, XElement Element)> written = [];
    private readonly HashSet<string> parts = [];

    public TemplateSources(string folder)
    {
        Roots = [.. SourceFile.Find(folder, ".xml").Select(static source => (source.File, XElement.Load(source.File, LoadOptions.SetLineInfo)))];
        foreach (var (file, root) in Roots)
        {
            if (TemplatePacker.HoldsMany(root))
                foreach (var part in root.Elements())
                    written[(TemplatePacker.KindOf(part), part.Attribute("name")!.Value)] = (file, part);
            else
                written[(TemplatePacker.KindOf(root), Path.GetFileNameWithoutExtension(file))] = (file, root);
            parts.UnionWith(root.DescendantsAndSelf("use").Attributes("template").Select(static attribute => attribute.Value));
        }
    }

    public IReadOnlyList<(string File, XElement Root)> Roots { get; }

    /// <summary>Null for what the build made of other files.</summary>
    public (string File, XElement Element)? Find(AssetKind kind, string name) => written.TryGetValue((kind, name), out var found) ? found : null;

    /// <summary>Whether other templates use this one, and may fill in what it lacks.</summary>
    public bool IsPart(string template) => parts.Contains(template);
}
