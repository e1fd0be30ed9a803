using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Templates;

/// <summary>One element while its object is put together.</summary>
public sealed class ElementBuild(TemplateBuilder builder, Template template, Element element, Node node)
{
    private readonly HashSet<string> taken = [];
    private Action? completed;

    public SceneWorld SceneWorld => node.SceneWorld;
    public Node Node => node;
    public Element Element => element;

    /// <summary>The element's own component: attributes without a meaning of their own are its members.</summary>
    public Component? Main { get; set; }

    /// <summary>Whether it is part of a piece or an effect, which stand in the world with renderers instead of widgets.</summary>
    public bool IsInWorld => template.Root.Kind is "piece" or "effect";

    /// <summary>The sprite that the attribute <c>image</c> names.</summary>
    public Sprite? Image
    {
        get
        {
            if (Take("image") is not { } name)
                return null;

            var sprite = SceneWorld.Assets.Sprite(name);
            if (sprite is null)
                Report($"There is no picture \"{name}\".", name);
            return sprite;
        }
    }

    /// <summary>Adds the component that the element is named for; the first is its main one.</summary>
    public T Add<T>() where T : Component, new()
    {
        var component = AddPart<T>();
        Main ??= component;
        return component;
    }

    /// <summary>Adds a component. One that is written inside the element and is a special kind of it takes its place.</summary>
    public T AddPart<T>() where T : Component, new()
    {
        foreach (var child in element.Children)
            if (child.IsComponent && builder.Classes.Find(child.Kind) is { } kind && kind.IsSubclassOf(typeof(T)))
                return (T)node.Add((Component)Activator.CreateInstance(kind)!);
        return node.Add<T>();
    }

    /// <summary>An attribute's text; it then counts as understood.</summary>
    public string? Take(string attribute)
    {
        taken.Add(attribute);
        return element[attribute];
    }

    public T? Take<T>(string attribute) where T : struct
    {
        if (Take(attribute) is not { } text)
            return null;
        if (ValueReader.TryRead(typeof(T), text, out object? value))
            return (T)value!;
        Report($"{attribute}=\"{text}\" can't be read.", text);
        return null;
    }

    /// <summary>Whether the element gave the attribute a meaning of its own.</summary>
    internal bool Took(string attribute) => taken.Contains(attribute);

    /// <summary>Runs a step when the objects below exist.</summary>
    public void WhenComplete(Action step) => completed += step;

    internal void Complete() => completed?.Invoke();

    public bool Flag(string attribute) => Take<bool>(attribute) ?? false;

    /// <param name="text">What is wrong in the element's attributes, which may stand in a style.</param>
    public void Report(string message, string? text = null) => builder.Report(text is null ? element.Place : element.PlaceOf(text), message);

    /// <summary>Builds a child that the file does not write, from attributes given in pairs.</summary>
    public Node AddChild(string kind, params ReadOnlySpan<(string Name, string? Value)> attributes)
    {
        var child = new Element(kind, element.Place);
        foreach (var (name, value) in attributes)
            if (value is not null)
                child.Attributes.Add(new(name, value, element.PlaceOf(value)));
        return builder.MakeStyled(template, child, node);
    }

    /// <summary>Null when none is written.</summary>
    public Vector2? Size => Take<Vector2>("size");

    internal IEnumerable<AttributeText> Left => element.Attributes.Where(a => !taken.Contains(a.Name)).Reverse().DistinctBy(a => a.Name);
}
