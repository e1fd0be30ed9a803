using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Templates;

/// <summary>
/// Builds objects from templates: the whole tree first, then the references between its objects, then all creation and enable steps.
/// A game adds elements and attributes of its own, or replaces those that are here.
/// </summary>
public sealed class TemplateBuilder(SceneWorld world, TemplateLibrary library)
{
    /// <summary>The next depths that widgets get.</summary>
    private readonly record struct Depths(int Next, int Step);

    private readonly Dictionary<string, Action<ElementBuild>> elements = Elements.All();
    private readonly Dictionary<string, Action<ElementBuild, string>> attributes = [];
    private readonly Stack<Depths> depths = new([new(Next: 0, Step: 1)]);
    private Binder? binder;

    public ComponentClasses Classes { get; set; } = new(typeof(SceneWorld).Assembly);

    /// <summary>Adds a lower-case element, or replaces one.</summary>
    public void SetElement(string name, Action<ElementBuild> build) => elements[name] = build;

    /// <summary>Adds an attribute that any lower-case element may have.</summary>
    public void SetAttribute(string name, Action<ElementBuild, string> apply) => attributes[name] = apply;

    /// <summary>Null when there is no such template.</summary>
    public Node? Build(string template, Node? parent = null, string? name = null) =>
        library.Find(template) is { } found ? Build(found, parent, name) : null;

    public Node Build(Template template, Node? parent = null, string? name = null) =>
        Build(template, template.Root, parent, name ?? template.Root["name"] ?? template.Name, model: null);

    /// <summary>Builds an object again from the template it came from, beside it or below another parent, with its present active flag.</summary>
    public Node? Clone(Node live, Node? parent = null)
    {
        if (live.Origin is not { } origin)
            return null;
        return Build(origin.Template, origin.Element, parent ?? live.Parent, live.Name, live);
    }

    private Node Build(Template template, Element element, Node? parent, string name, Node? model)
    {
        var outer = binder;
        binder = new(Report) { Root = element };
        depths.Push(DepthsBelow(parent));
        world.Steps.BeginBuilding();
        Node node;
        try
        {
            node = Make(template, element, parent);
            node.Name = name;
            if (model is not null)
                node.Active = model.Active;
            binder.Bind(node, model);
        }
        finally
        {
            world.Steps.EndBuilding();
            depths.Pop();
            binder = outer;
        }

        world.Steps.Changed(node);
        return node;
    }

    internal void Report(Place place, string message) => library.Report(place, message);

    /// <summary>Makes an element that stands in no file, after filling in its style.</summary>
    internal Node MakeStyled(Template template, Element element, Node parent) => Make(template, library.Expand(element), parent);

    internal Node Make(Template template, Element element, Node? parent)
    {
        string name = element["name"] ?? element.Kind;
        int bracket = name.IndexOf('[');
        var node = parent is null ? world.AddRoot(name) : parent.AddChild(bracket < 0 ? name : name[..bracket]);
        int depth = NextDepth(); // before the element adds children of its own, which lie above it
        node.Origin = new Origin(template, element, depth);
        var building = new ElementBuild(this, template, element, node);
        bool ownPanel = false;
        if (elements.TryGetValue(element.Kind, out var build))
            build(building);
        else
            building.Report($"There is no element \"{element.Kind}\".");
        if (node.Get<Panel>() is not null)
        {
            ownPanel = true;
            depths.Push(new(Next: 0, Step: 1));
        }

        ApplyCommon(building);
        if (node.Get<Widget>() is { } own)
            own.Depth = ownPanel ? NextDepth() : depth;
        foreach (var child in element.Children)
        {
            if (child.IsComponent)
                AddComponent(child, node);
            else
                Make(template, child, node);
        }

        building.Complete();
        if (build is not null)
            ApplyRest(building);
        if (ownPanel)
            depths.Pop();
        return node;
    }

    private int NextDepth()
    {
        var next = depths.Pop();
        depths.Push(next with { Next = next.Next + next.Step });
        return next.Next;
    }

    /// <summary>
    /// What is built later takes the depth of its parent, to lie between the same widgets. Below a panel the depths begin anew,
    /// so that its rows share them and are drawn together.
    /// </summary>
    private static Depths DepthsBelow(Node? parent) =>
        parent?.Origin is { } origin && parent.Get<Panel>() is null ? new(origin.Depth, Step: 0) : new(Next: 0, Step: 1);

    private void ApplyCommon(ElementBuild building)
    {
        var node = building.Node;
        if (building.Take("name") is { } name && building.Element != binder!.Root)
            binder.Name(node, name, building.Element.PlaceOf(name));
        if (building.Take("as") is { } alias)
            binder!.Name(node, alias, building.Element.PlaceOf(alias));
        if (building.Take<Vector3>("at") is { } at)
            node.LocalPosition = at;
        // One number is enough for a scale. In a place or a size it would be a pair whose comma became a point.
        if (building.Element["scale"]?.Contains(',') == true)
            node.LocalScale = building.Take<Vector3>("scale") ?? Vector3.One;
        else if (building.Take<float>("scale") is { } scale)
            node.LocalScale = new(scale);
        if (!building.Took("angle") && building.Take<float>("angle") is { } angle)
            node.LocalAngles = new(0, 0, angle);
        if (building.Take<float>("yaw") is { } yaw)
            node.LocalAngles = node.LocalAngles with { Y = yaw };
        if (building.Take<float>("pitch") is { } pitch)
            node.LocalAngles = node.LocalAngles with { X = pitch };
        if (building.Take("in") is { } layer)
        {
            if (Layers.Find(layer) is >= 0 and var number)
                node.Layer = number;
            else
                building.Report($"There is no layer \"{layer}\".", layer);
        }

        if (building.Take("tag") is { } tag)
            node.Tag = tag;
        if (building.Flag("hidden"))
            node.Active = false;
        if (building.Flag("block") || node.Get<Button>() is not null || node.Get<Toggle>() is not null || node.Get<TextInput>() is not null)
        {
            if (node.Get<Widget>() is null)
            {
                var area = node.Add<Area>();
                if (building.Size is { } size)
                    area.Size = size;
            }

            if (node.Get<TouchArea>() is null)
                node.Add<TouchArea>().FollowsWidget = true;
            if (node.GetAbove<ScrollView>() is { } view && node.Get<ScrollForwarder>() is null)
                building.AddPart<ScrollForwarder>().ScrollView = view;
        }

        if (!building.Took("animator") && building.Take("animator") is { } animator)
        {
            if (world.Animators.Find(animator) is { } asset)
                node.GetOrAdd<Animator>().Asset = asset;
            else
                building.Report($"There is no animator \"{animator}\".", animator);
        }

        if (building.Take<Side>("anchor") is { } side)
            node.Add<Anchor>().Side = side;
        foreach (string happening in (ReadOnlySpan<string>)["click", "change", "submit"])
            if (building.Take(happening) is { } operations)
                binder!.Operation(node, happening, operations, building.Element.PlaceOf(operations));
        foreach (var (attribute, apply) in attributes)
            if (building.Take(attribute) is { } text)
                apply(building, text);
    }

    /// <summary>Attributes that nobody took are members of the element's own component.</summary>
    private void ApplyRest(ElementBuild building)
    {
        foreach (var (name, text, place) in building.Left)
            if (building.Main is not { } main || !Assign(main, ComponentClass.Of(main).MemberLike(name), text, place))
                Report(place, $"<{building.Element.Kind}> can't take {name}=\"{text}\".");
    }

    private void AddComponent(Element element, Node node)
    {
        if (Classes.Find(element.Kind) is not { } type)
        {
            Report(element.Place, $"There is no component \"{element.Kind}\".");
            node.Add(new MissingComponent { ClassName = element.Kind });
            return;
        }
        // An element's own widget may have brought the component already.
        var component = node.Components.Find(c => c.GetType() == type) ?? node.Add((Component)Activator.CreateInstance(type)!);
        foreach (var (name, text, place) in element.Attributes)
            if (!Assign(component, ComponentClass.Of(component).Member(name), text, place))
                Report(place, $"{element.Kind} can't take {name}=\"{text}\".");
        if (element.Children.Count > 0)
            Report(element.Place, $"Inside of {element.Kind} nothing may stand.");
    }

    private bool Assign(Component component, Member? member, string text, Place place)
    {
        if (member is null)
            return false;

        if (member.IsReference)
        {
            binder!.Reference(component, member, text, place);
            return true;
        }

        if (!ValueReader.TryRead(member.Type, text, out object? value))
            return false;
        member.Set(component, value);
        return true;
    }
}
