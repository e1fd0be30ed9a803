using System.Collections;
using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Templates;

/// <summary>
/// Builds objects from templates: the whole tree first, then what refers to other objects, then all creation and enable steps.
/// A game adds elements and attributes of its own, or replaces those that are here.
/// </summary>
public sealed class TemplateBuilder(World world, TemplateLibrary library)
{
    private sealed record Origin(Template Template, Element Element, int Depth);

    /// <summary>The next depths that widgets get.</summary>
    private readonly record struct Depths(int Next, int Step);

    private readonly Dictionary<string, Action<Building>> elements = Elements.All();
    private readonly Dictionary<string, Action<Building, string>> attributes = [];
    private readonly Stack<Depths> depths = new([new(0, 1)]);
    private Binder? binder;

    public ComponentClasses Classes { get; set; } = new(typeof(World).Assembly);

    /// <summary>Adds a lower-case element, or replaces one.</summary>
    public void SetElement(string name, Action<Building> build) => elements[name] = build;

    /// <summary>Adds an attribute that any lower-case element may have.</summary>
    public void SetAttribute(string name, Action<Building, string> apply) => attributes[name] = apply;

    /// <summary>Null when there is no such template.</summary>
    public Node? Build(string template, Node? parent = null, string? name = null) =>
        library.Find(template) is { } found ? Build(found, parent, name) : null;

    public Node Build(Template template, Node? parent = null, string? name = null) =>
        Build(template, template.Root, parent, name ?? template.Root["name"] ?? template.Name, null);

    /// <summary>Builds an object again from the template it came from, beside it or below another parent, with its present active flag.</summary>
    public Node? Clone(Node live, Node? parent = null)
    {
        if (live.Origin is not Origin origin) return null;
        return Build(origin.Template, origin.Element, parent ?? live.Parent, live.Name, live);
    }

    private Node Build(Template template, Element element, Node? parent, string name, Node? model)
    {
        var outer = binder;
        binder = new(this, template) { Root = element };
        depths.Push(DepthsBelow(parent));
        world.Steps.BeginBuilding();
        Node node;
        try
        {
            node = Make(template, element, parent);
            node.Name = name;
            if (model is not null) node.Active = model.Active;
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

    internal void Report(Template template, int line, string message) => library.Problem(template.Name, line, message);

    /// <summary>For an element that stands in no file, whose style nobody has filled in yet.</summary>
    internal Node MakeStyled(Template template, Element element, Node parent) => Make(template, library.Expand(template.Name, element), parent);

    internal Node Make(Template template, Element element, Node? parent)
    {
        string name = element["name"] ?? element.Kind;
        int bracket = name.IndexOf('[');
        var node = parent is null ? world.AddRoot(name) : parent.AddChild(bracket < 0 ? name : name[..bracket]);
        int depth = NextDepth(); // before the element adds children of its own, which lie above it
        node.Origin = new Origin(template, element, depth);
        var building = new Building(this, template, element, node);
        bool ownPanel = false;
        if (elements.TryGetValue(element.Kind, out var build)) build(building);
        else building.Report($"There is no element \"{element.Kind}\".");
        if (node.Get<Panel>() is not null)
        {
            ownPanel = true;
            depths.Push(new(0, 1));
        }
        ApplyCommon(building);
        if (node.Get<Widget>() is { } own) own.Depth = ownPanel ? NextDepth() : depth;
        foreach (var child in element.Children)
        {
            if (child.IsComponent) AddComponent(template, child, node);
            else Make(template, child, node);
        }
        building.Complete();
        ApplyRest(building);
        if (ownPanel) depths.Pop();
        return node;
    }

    private int NextDepth()
    {
        var next = depths.Pop();
        depths.Push(next with { Next = next.Next + next.Step });
        return next.Next;
    }

    /// <summary>What comes later lies between the same widgets as its parent. Only the rows of a panel share their depths, so that they are drawn together.</summary>
    private static Depths DepthsBelow(Node? parent) =>
        parent?.Origin is Origin origin && parent.Get<Panel>() is null ? new(origin.Depth, 0) : new(0, 1);

    private void ApplyCommon(Building building)
    {
        var node = building.Node;
        if (building.Take("name") is { } name && building.Element != binder!.Root) binder.Name(node, name, building.Element.Line);
        if (building.Take("as") is { } alias) binder!.Name(node, alias, building.Element.Line);
        if (building.Take<Vector3>("at") is { } at) node.LocalPosition = at;
        if (building.Take<Vector3>("scale") is { } scale) node.LocalScale = scale;
        if (!building.Took("angle") && building.Take<float>("angle") is { } angle) node.LocalAngles = new(0, 0, angle);
        if (building.Take("tag") is { } tag) node.Tag = tag;
        if (building.Flag("hidden")) node.Active = false;
        if (building.Take("block") is not null || node.Get<Button>() is not null || node.Get<Toggle>() is not null)
        {
            if (node.Get<Widget>() is null)
            {
                var area = node.Add<Area>();
                if (building.Size is { } size) area.Size = size;
            }
            if (node.Get<TouchArea>() is null) node.Add<TouchArea>().FollowsWidget = true;
            if (node.GetAbove<ScrollView>() is { } view && node.Get<ScrollForwarder>() is null) building.AddPart<ScrollForwarder>().ScrollView = view;
        }
        if (!building.Took("animator") && building.Take("animator") is { } animator)
        {
            if (world.Animators.Find(animator) is { } asset) node.GetOrAdd<Animator>().Asset = asset;
            else building.Report($"There is no animator \"{animator}\".");
        }
        if (building.Take<Side>("anchor") is { } side) node.Add<Anchor>().Side = side;
        foreach (string happening in (ReadOnlySpan<string>)["click", "change"])
            if (building.Take(happening) is { } operations) binder!.Operation(node, happening, operations, building.Element.Line);
        foreach (var (attribute, apply) in attributes)
            if (building.Take(attribute) is { } text) apply(building, text);
    }

    /// <summary>Attributes that nobody took are members of the element's own component.</summary>
    private void ApplyRest(Building building)
    {
        foreach (var (name, text) in building.Left)
            if (building.Main is not { } main || !Assign(main, ComponentClass.Of(main).MemberLike(name), text, building.Element.Line))
                building.Report($"<{building.Element.Kind}> can't take {name}=\"{text}\".");
    }

    private void AddComponent(Template template, Element element, Node node)
    {
        if (Classes.Find(element.Kind) is not { } type)
        {
            Report(template, element.Line, $"There is no component \"{element.Kind}\".");
            node.Add(new MissingComponent { ClassName = element.Kind });
            return;
        }
        // An element's own widget may have brought the component already.
        var component = node.Components.Find(c => c.GetType() == type) ?? node.Add((Component)Activator.CreateInstance(type)!);
        foreach (var (name, text) in element.Attributes)
            if (!Assign(component, ComponentClass.Of(component).Member(name), text, element.Line))
                Report(template, element.Line, $"{element.Kind} can't take {name}=\"{text}\".");
        if (element.Children.Count > 0) Report(template, element.Line, $"Inside of {element.Kind} nothing may stand.");
    }

    private bool Assign(Component component, Member? member, string text, int line)
    {
        if (member is null) return false;
        if (member.IsReference)
        {
            binder!.Reference(component, member, text, line);
            return true;
        }
        if (!ValueReader.TryRead(member.Type, text, out var value)) return false;
        member.Set(component, value);
        return true;
    }

    /// <summary>Fills in what refers to other objects, when all of a template's objects stand.</summary>
    private sealed class Binder(TemplateBuilder builder, Template template)
    {
        private readonly List<(Node Node, string Name, int Line)> names = [];
        private readonly List<(Component Owner, Member Member, string Text, int Line)> references = [];
        private readonly List<(Node Node, string Happening, string Text, int Line)> operations = [];
        private Node root = null!;

        /// <summary>The built object's own name fills no field.</summary>
        public required Element Root { get; init; }

        public void Name(Node node, string name, int line) => names.Add((node, name, line));

        public void Reference(Component owner, Member member, string text, int line) => references.Add((owner, member, text, line));

        public void Operation(Node node, string happening, string text, int line) => operations.Add((node, happening, text, line));

        public void Bind(Node built, Node? model)
        {
            root = built;
            foreach (var (node, name, line) in names) BindName(node, name, line);
            foreach (var (owner, member, text, line) in references) BindReference(owner, member, text, line, model is not null);
            if (model is not null) TakeOutsideReferences(built, model);
            FillRequired(built);
            foreach (var (node, happening, text, line) in operations) BindOperations(node, happening, text, line);
        }

        /// <summary>Puts an object into the field of its name that the nearest component above has.</summary>
        private void BindName(Node node, string name, int line)
        {
            int bracket = name.IndexOf('['), place = -1;
            if (bracket >= 0)
            {
                if (name[^1] != ']' || (name.Length > bracket + 2 && !int.TryParse(name.AsSpan()[(bracket + 1)..^1], out place)))
                    builder.Report(template, line, $"\"{name}\" is no name of a list's entry.");
                name = name[..bracket];
            }
            for (var at = node; at is not null; at = at == root ? null : at.Parent)
                foreach (var component in at.Components)
                {
                    if (ComponentClass.Of(component).Member(name) is not { IsReference: true } member) continue;
                    Fill(component, member, node, place, bracket >= 0, line);
                    return;
                }
        }

        private void Fill(Component owner, Member member, Node node, int place, bool isEntry, int line)
        {
            var type = member.ItemType ?? member.Type;
            object? value = type == typeof(Node) ? node : node.Components.Find(type.IsInstanceOfType);
            if (value is null)
            {
                builder.Report(template, line, $"{owner.GetType().Name}.{member.Name} wants a {type.Name}, and this object has none.");
                return;
            }
            if (member.ItemType is null) member.Set(owner, value);
            else if (isEntry || member.Get(owner) is null or ICollection { Count: 0 }) SetEntry(owner, member, place, value);
        }

        private static void SetEntry(Component owner, Member member, int place, object value)
        {
            var old = (IList?)member.Get(owner);
            int count = old?.Count ?? 0;
            if (place < 0) place = count;
            if (member.Type.IsArray)
            {
                var array = Array.CreateInstance(member.ItemType!, Math.Max(count, place + 1));
                old?.CopyTo(array, 0);
                array.SetValue(value, place);
                member.Set(owner, array);
                return;
            }
            var list = old ?? (IList)Activator.CreateInstance(member.Type)!;
            while (list.Count <= place) list.Add(null);
            list[place] = value;
            if (old is null) member.Set(owner, list);
        }

        private void BindReference(Component owner, Member member, string text, int line, bool maybeOutside)
        {
            foreach (string name in member.ItemType is null ? [text] : text.Split(',', StringSplitOptions.TrimEntries))
            {
                var node = name == "self" ? owner.Node : FindNear(owner.Node, name);
                if (node is not null) Fill(owner, member, node, -1, true, line);
                else if (!maybeOutside) builder.Report(template, line, $"{owner.GetType().Name}.{member.Name}: there is no object \"{name}\".");
            }
        }

        /// <summary>Below the object itself, then below each of its parents.</summary>
        private Node? FindNear(Node from, string name)
        {
            for (var at = from; at is not null; at = at == root ? null : at.Parent)
            {
                if (at.Name == name) return at;
                if (FindBelow(at, name) is { } found) return found;
            }
            return null;
        }

        private static Node? FindBelow(Node node, string name)
        {
            if (node.Find(name) is { } child) return child;
            foreach (var other in node.Children)
                if (FindBelow(other, name) is { } found) return found;
            return null;
        }

        /// <summary>A clone's fields that lead out of it keep the objects that its model has there.</summary>
        private static void TakeOutsideReferences(Node clone, Node model)
        {
            foreach (var component in clone.Components)
            {
                if (model.Components.Find(c => c.GetType() == component.GetType()) is not { } other) continue;
                foreach (var member in ComponentClass.Of(component).Members)
                    if (member is { IsReference: true, ItemType: null } && member.Get(component) is null && member.Get(other) is { } value)
                        member.Set(component, value);
            }
            foreach (var child in clone.Children)
                if (FindOrigin(model, child.Origin) is { } same) TakeOutsideReferences(child, same);
        }

        private static Node? FindOrigin(Node parent, object? origin)
        {
            foreach (var child in parent.Children)
                if (Equals(child.Origin, origin)) return child;
            return null;
        }

        private void FillRequired(Node node)
        {
            foreach (var component in node.Components)
                foreach (var member in ComponentClass.Of(component).Members)
                {
                    if (!member.IsReference || member.ItemType is not null || member.Get(component) is not null || !member.IsRequired) continue;
                    object? own = member.Type == typeof(Node) ? node : node.Components.Find(member.Type.IsInstanceOfType);
                    if (own is not null) member.Set(component, own);
                    else builder.Report(template, node.Origin is Origin o ? o.Element.Line : 0, $"Nothing fills {component.GetType().Name}.{member.Name}.");
                }
            foreach (var child in node.Children) FillRequired(child);
        }

        private void BindOperations(Node node, string happening, string text, int line)
        {
            foreach (string call in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                int open = call.IndexOf('(');
                string name = open < 0 ? call : call[..open];
                string? argument = open < 0 ? null : call[(open + 1)..].TrimEnd(')');
                if (FindOperation(node, name) is not var (owner, operation))
                {
                    builder.Report(template, line, $"No component around declares the operation \"{name}\".");
                    continue;
                }
                object? value = null;
                if (operation.ArgumentType is { } type && argument is not null && !ReadArgument(type, argument, node, out value))
                    builder.Report(template, line, $"{name} can't take \"{argument}\".");
                Listen(node, happening, owner, operation, value, argument is not null, line);
            }
        }

        private static (Component Owner, Operation Operation)? FindOperation(Node node, string name)
        {
            for (var at = node; at is not null; at = at.Parent)
                foreach (var component in at.Components)
                    if (ComponentClass.Of(component).Operation(name) is { } operation) return (component, operation);
            return null;
        }

        private bool ReadArgument(Type type, string text, Node node, out object? value)
        {
            if (!Member.IsReferenceType(type)) return ValueReader.TryRead(type, text, out value);
            var target = text == "self" ? node : FindNear(node, text);
            value = type == typeof(Node) ? target : target?.Components.Find(type.IsInstanceOfType);
            return value is not null;
        }

        private void Listen(Node node, string happening, Component owner, Operation operation, object? value, bool hasValue, int line)
        {
            if (happening == "click" && node.Get<Button>() is { } button) button.Clicked.Add(_ => Call(value));
            else if (happening == "click") ClickListener.On(node).Clicked += _ => Call(value);
            else if (node.Get<Toggle>() is { } toggle) toggle.Changed.Add(t => Call(hasValue ? value : t.Value));
            else if (node.Get<Slider>() is { } slider) slider.Changed.Add(s => Call(hasValue ? value : s.Value));
            else builder.Report(template, line, $"This object tells no {happening}.");

            void Call(object? argument)
            {
                if (!owner.Gone()) operation.Call(owner, argument);
            }
        }
    }
}
