using System.Reflection;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>Adds, copies and removes components, and switches those that may be null. The game doesn't use most of it yet.</summary>
public static class ComponentExtensions
{
    public static T GetOrAddComponent<T>(this Node node) where T : Component, new() => node.GetOrAdd<T>();

    /// <summary>Adds a copy to another object, enabled or not like the original, with the values of all its public fields.</summary>
    public static T CopyComponent<T>(this T source, Node destination) where T : Component
    {
        var type = source.GetType();
        var copy = (T)Activator.CreateInstance(type)!;
        copy.Enabled = source.Enabled;
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            field.SetValue(copy, field.GetValue(source));
        // Adding it calls its first steps, which need the values.
        destination.Add(copy);
        return copy;
    }

    /// <summary>Removes such a component; returns false when there is none.</summary>
    public static bool RemoveComponent<T>(this Node node) where T : Component => Remove(node.Get<T>());

    public static bool RemoveComponent(this Node node, Component? component) => Remove(component);

    /// <summary>Removes the first such component on the object or shown below it.</summary>
    public static bool RemoveComponentInChildren<T>(this Node node) where T : Component => Remove(node.GetBelow<T>());

    /// <summary>Destroys every shown object that has such a component, maybe the given one too.</summary>
    public static void DestroyIncludeChildren<T>(this Node? node) where T : Component
    {
        if (node.Gone())
            return;
        foreach (var component in node.GetAllBelow<T>())
            component.Node.Destroy();
    }

    /// <summary>Shows or hides the component's object.</summary>
    public static void SetActiveSelf(this Component? component, bool active) => component.Alive()?.Node.SetActiveSelf(active);

    private static bool Remove(Component? component)
    {
        if (component.Gone())
            return false;
        component.Destroy();
        return true;
    }
}

public static class BehaviourExtensions
{
    public static void SetEnableSelf(this Component? behaviour, bool enabled)
    {
        if (!behaviour.Gone())
            behaviour.Enabled = enabled;
    }
}
