using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.WorldMap.Props;

/// <summary>Flattens the tree below its object. The game doesn't use it yet.</summary>
public sealed class Orb_MeshTools : Component
{
    /// <summary>The objects that the last flattening found, the object itself first.</summary>
    public Node[] allChildren = [];

    /// <summary>Makes every object below a direct child, which keeps its place in the world.</summary>
    [Operation]
    public void DeleteBlankTransform()
    {
        var found = new List<Node>();
        Collect(Node, found);
        allChildren = [.. found];
        foreach (var node in allChildren.Skip(1))
            node.SetParent(Node);
    }

    private static void Collect(Node node, List<Node> into)
    {
        into.Add(node);
        foreach (var child in node.Children)
            Collect(child, into);
    }
}
