using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Brambello.Engine.Animation;
using Brambello.Engine.Assets;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Finds the objects and operations that clips name, but that the objects which play them lack. The game passes over them.</summary>
internal sealed class ClipCheck(TemplateSources sources, Problems problems)
{
    private const string Object = "object", Operation = "[Operation]";

    private readonly HashSet<(string Animator, string Kind, string Name)> found = [];
    private readonly HashSet<(string Animator, string Kind, string Name, Place Place)> missing = [];

    /// <summary>Looks at an object and all below.</summary>
    public void Look(Node node)
    {
        if (node.Get<Animator>()?.Asset is { } asset && node.Origin is { } origin)
        {
            foreach (string name in ObjectsOf(asset))
                Add(asset, Object, name, origin, node.FindBelow(name) is not null);
            foreach (string name in OperationsOf(asset))
                Add(asset, Operation, name, origin, node.Components.Exists(component => ComponentClass.Of(component).Operation(name) is not null));
        }

        foreach (var child in node.Children)
            Look(child);
    }

    /// <summary>What some objects have is missing where it was looked for; what none has is misspelt in the animator.</summary>
    public void Report(TemplateProblem report)
    {
        foreach (var (animator, kind, name, place) in missing)
        {
            if (!found.Contains((animator, kind, name)) && sources.Find(AssetKind.Animator, animator) is var (file, element))
                problems.Add(file, LineOf(element, name), $"No object that plays \"{animator}\" has the {kind} \"{name}\".");
            else
                report(place.File, place.Line, $"The animator \"{animator}\" needs the {kind} \"{name}\" here.");
        }
    }

    private static int LineOf(XElement animator, string name)
    {
        var wholeName = new Regex($@"(?<!\w){Regex.Escape(name)}(?!\w)");
        var attributes = animator.DescendantsAndSelf().Attributes();
        return ((IXmlLineInfo)attributes.First(attribute => wholeName.IsMatch(attribute.Value))).LineNumber;
    }

    private void Add(AnimatorAsset asset, string kind, string name, Origin origin, bool exists)
    {
        if (exists)
            found.Add((asset.Name, kind, name));
        else
            missing.Add((asset.Name, kind, name, origin.Element.PlaceOf(asset.Name)));
    }

    /// <summary>Leaves out paths: they may lead into what joins the object later.</summary>
    private static IEnumerable<string> ObjectsOf(AnimatorAsset asset) =>
        asset.Channels.Select(static channel => channel.Target).OfType<string>().Distinct().Where(static name => !name.Contains('/'));

    private static IEnumerable<string> OperationsOf(AnimatorAsset asset) =>
        asset.States.SelectMany(static state => state.Events).Select(static call => call.Operation).Distinct();
}
