using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.ContentBuilder.Checks;

/// <summary>Finds the objects and operations that clips name, but that the object with the animator lacks. The game passes over them.</summary>
internal static class ClipCheck
{
    public static void Check(Node node, TemplateProblem report)
    {
        if (node.Get<Animator>()?.Asset is { } asset && node.Origin is { } origin)
        {
            var place = origin.Element.PlaceOf(asset.Name);
            foreach (string missing in ObjectsOf(asset).Where(name => node.FindBelow(name) is null))
                report(place.File, place.Line, $"The animator \"{asset.Name}\" moves \"{missing}\", which is not below this object.");
            foreach (string missing in OperationsOf(asset).Where(name => !Offers(node, name)))
                report(place.File, place.Line, $"The animator \"{asset.Name}\" calls \"{missing}\", which no component of this object offers.");
        }

        foreach (var child in node.Children)
            Check(child, report);
    }

    /// <summary>Leaves out paths: they may lead into what joins the object later.</summary>
    private static IEnumerable<string> ObjectsOf(AnimatorAsset asset) =>
        asset.Channels.Select(static channel => channel.Target).OfType<string>().Distinct().Where(static name => !name.Contains('/'));

    private static IEnumerable<string> OperationsOf(AnimatorAsset asset) =>
        asset.States.SelectMany(static state => state.Events).Select(static call => call.Operation).Distinct();

    private static bool Offers(Node node, string operation) =>
        node.Components.Exists(component => ComponentClass.Of(component).Operation(operation) is not null);
}
