using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Core.Extensions;

/// <summary>Changes objects, and searches below them. Nothing happens with one that is missing or destroyed. The game doesn't use most of it yet.</summary>
public static class ObjectExtensions
{
    public static void SetActiveSelf(this Node? node, bool active)
    {
        if (!node.Gone())
            node.Active = active;
    }

    /// <summary>An unknown layer name changes nothing.</summary>
    public static void SetLayer(this Node? node, string? layerName, bool recursively = false)
    {
        if (!layerName.IsNullOrEmpty() && Layers.Find(layerName) is >= 0 and var layer)
            node.SetLayer(layer, recursively);
    }

    public static void SetLayer(this Node? node, int layer, bool recursively = false)
    {
        if (recursively)
            node.SetLayerRecursively(layer);
        else if (!node.Gone())
            node.Layer = layer;
    }

    public static void SetLayerRecursively(this Node? node, int layer)
    {
        if (node.Gone())
            return;

        node.Layer = layer;
        foreach (var child in node.Children)
            child.SetLayerRecursively(layer);
    }

    /// <summary>Sets the layer of the shown objects that have such a component.</summary>
    public static void SetComponentLayer<T>(this Node? node, int layer) where T : Component
    {
        if (node.Gone() || !node.Active)
            return;
        foreach (var component in node.GetAllBelow<T>())
            component.Node.Layer = layer;
    }

    public static Node? FindRootObject(this SceneWorld? world, string name) => FindRoot(world, root => root.Name == name);

    public static Node? FindTagRootObject(this SceneWorld? world, string tag) => FindRoot(world, root => root.Tag == tag);

    /// <summary>Finds a direct child by name or path. If there is none, a recursive search goes on below each child in turn.</summary>
    public static Node? FindChildTransform(this Node? node, string name, bool recursively = false)
    {
        if (recursively)
            return node.FindChildRecursively(name);
        return node.Alive()?.Find(name);
    }

    public static Node? FindChildRecursively(this Node? node, string name)
    {
        if (node.Gone())
            return null;
        if (node.Find(name) is { } found)
            return found;

        foreach (var child in node.Children)
            if (child.FindChildRecursively(name) is { } below)
                return below;
        return null;
    }

    public static Node? FindChildObject(this Node? node, string name, bool recursively = false) => node.FindChildTransform(name, recursively);

    public static T? FindChildComponent<T>(this Node? node, string name, bool recursively = false) where T : Component =>
        node.FindChildTransform(name, recursively)?.Get<T>();

    /// <summary>The first shown object with the tag, or its component.</summary>
    public static T? GetLightWithTag<T>(string tag) where T : class
    {
        var node = SceneWorld.Current.FindTag(tag);
        return node as T ?? node?.Get<T>();
    }

    /// <summary>
    /// Moves the object to the parent's origin, without rotation or scale. Call it by the class name: an object has a SetParent of its own, which
    /// keeps its place.
    /// </summary>
    public static void SetParent(Node? node, Node? parent)
    {
        if (node.Gone())
            return;
        node.SetParent(parent, keepWorldPlace: false);
        node.ResetPlace();
    }

    /// <summary>Shows or hides all direct children but those whose name contains the text.</summary>
    public static void SetActiveChild(this Node? node, bool active, string exclude)
    {
        if (node.Gone())
            return;

        foreach (var child in node.Children)
            if (!child.Name.Contains(exclude))
                child.Active = active;
    }

    /// <summary>Shows or hides a direct child: the first one with this text in its name.</summary>
    public static void SetActiveChildWithName(this Node? node, bool active, string name)
    {
        if (node.Gone())
            return;

        foreach (var child in node.Children)
        {
            if (!child.Name.Contains(name))
                continue;
            child.Active = active;
            return;
        }
    }

    /// <summary>Sets the object's rotation in the world, in degrees.</summary>
    public static void SetRotate(this Node? node, float x, float y, float z)
    {
        if (!node.Gone())
            node.WorldAngles = new Vector3(x, y, z);
    }

    /// <summary>Calls the operation on every shown component that has one of this name.</summary>
    public static void BroadcastDontReceiverMessage(this Node? node, string operation)
    {
        if (node.Gone() || !node.Active)
            return;

        foreach (var component in node.GetAllBelow<Component>())
            if (!component.Destroyed)
                ComponentClass.Call(component, operation);
    }

    private static Node? FindRoot(SceneWorld? world, Predicate<Node> wanted)
    {
        if (world is null)
            return null;

        foreach (var root in world.Roots)
            if (wanted(root))
                return root;
        return null;
    }
}
