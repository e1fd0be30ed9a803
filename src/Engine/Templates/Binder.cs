using System.Collections;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Templates;

/// <summary>Fills in the references between objects, when all objects of a template exist.</summary>
internal sealed class Binder(Action<int, string> report)
{
    private readonly List<(Node Node, string Name, int Line)> names = [];
    private readonly List<(Component Owner, Member Member, string Text, int Line)> references = [];
    private readonly List<(Node Node, string Happening, string Text, int Line)> operations = [];
    private Node root = null!;

    /// <summary>The element of the built object, whose own name fills no field.</summary>
    public required Element Root { get; init; }

    public void Name(Node node, string name, int line) => names.Add((node, name, line));

    public void Reference(Component owner, Member member, string text, int line) => references.Add((owner, member, text, line));

    public void Operation(Node node, string happening, string text, int line) => operations.Add((node, happening, text, line));

    public void Bind(Node built, Node? model)
    {
        root = built;
        foreach (var (node, name, line) in names)
            BindName(node, name, line);
        foreach (var (owner, member, text, line) in references)
            BindReference(owner, member, text, line, model is not null);
        if (model is not null)
            TakeOutsideReferences(built, model);
        FillRequired(built);
        foreach (var (node, happening, text, line) in operations)
            BindOperations(node, happening, text, line);
    }

    /// <summary>Puts an object into the field of its name that the nearest component above has.</summary>
    private void BindName(Node node, string name, int line)
    {
        int bracket = name.IndexOf('['), place = -1;
        if (bracket >= 0)
        {
            if (name[^1] != ']' || (name.Length > bracket + 2 && !int.TryParse(name.AsSpan()[(bracket + 1)..^1], out place)))
                report(line, $"\"{name}\" is no name of a list's entry.");
            name = name[..bracket];
        }

        for (var at = node; at is not null; at = at == root ? null : at.Parent)
            foreach (var component in at.Components)
            {
                if (ComponentClass.Of(component).Member(name) is not { IsReference: true } member)
                    continue;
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
            report(line, $"{owner.GetType().Name}.{member.Name} wants a {type.Name}, and this object has none.");
            return;
        }

        if (member.ItemType is null)
            member.Set(owner, value);
        else if (isEntry || member.Get(owner) is null or ICollection { Count: 0 })
            SetEntry(owner, member, place, value);
    }

    private static void SetEntry(Component owner, Member member, int place, object value)
    {
        var old = (IList?)member.Get(owner);
        int count = old?.Count ?? 0;
        if (place < 0)
            place = count;
        if (member.Type.IsArray)
        {
            var array = Array.CreateInstance(member.ItemType!, Math.Max(count, place + 1));
            old?.CopyTo(array, 0);
            array.SetValue(value, place);
            member.Set(owner, array);
            return;
        }

        var list = old ?? (IList)Activator.CreateInstance(member.Type)!;
        while (list.Count <= place)
            list.Add(null);
        list[place] = value;
        if (old is null)
            member.Set(owner, list);
    }

    private void BindReference(Component owner, Member member, string text, int line, bool maybeOutside)
    {
        foreach (string name in member.ItemType is null ? [text] : text.Split(',', StringSplitOptions.TrimEntries))
        {
            var node = name == "self" ? owner.Node : FindNear(owner.Node, name);
            if (node is not null)
                Fill(owner, member, node, place: -1, isEntry: true, line);
            else if (!maybeOutside)
                report(line, $"{owner.GetType().Name}.{member.Name}: there is no object \"{name}\".");
        }
    }

    /// <summary>Below the object itself, then below each of its parents.</summary>
    private Node? FindNear(Node from, string name)
    {
        for (var at = from; at is not null; at = at == root ? null : at.Parent)
        {
            if (at.Name == name)
                return at;
            if (FindBelow(at, name) is { } found)
                return found;
        }

        return null;
    }

    private static Node? FindBelow(Node node, string name)
    {
        if (node.Find(name) is { } child)
            return child;

        foreach (var other in node.Children)
            if (FindBelow(other, name) is { } found)
                return found;
        return null;
    }

    /// <summary>A clone's fields that lead out of it keep the objects that its model has there.</summary>
    private static void TakeOutsideReferences(Node clone, Node model)
    {
        foreach (var component in clone.Components)
        {
            if (model.Components.Find(c => c.GetType() == component.GetType()) is not { } other)
                continue;

            foreach (var member in ComponentClass.Of(component).Members)
                if (member is { IsReference: true, ItemType: null } && member.Get(component) is null && member.Get(other) is { } value
                    && (value as Node ?? ((Component)value).Node) != model)
                    member.Set(component, value);
        }

        foreach (var child in clone.Children)
            if (FindModel(child, model) is { } same)
                TakeOutsideReferences(child, same);
    }

    private static Node? FindModel(Node clone, Node parent)
    {
        foreach (var child in parent.Children)
            if (child.Origin is not null && child.Origin.Element == clone.Origin?.Element)
                return child;
        return null;
    }

    private void FillRequired(Node node)
    {
        foreach (var component in node.Components)
            foreach (var member in ComponentClass.Of(component).Members)
            {
                if (!member.IsReference || member.ItemType is not null || member.Get(component) is not null || !member.IsRequired)
                    continue;

                object? own = member.Type == typeof(Node) ? node : node.Components.Find(member.Type.IsInstanceOfType);
                if (own is not null)
                    member.Set(component, own);
                else
                    report(node.Origin?.Element.Line ?? 0, $"Nothing fills {component.GetType().Name}.{member.Name}.");
            }

        foreach (var child in node.Children)
            FillRequired(child);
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
                report(line, $"No component around has an [Operation] named \"{name}\".");
                continue;
            }

            object? value = null;
            if (operation.ArgumentType is { } type && argument is not null && !ReadArgument(type, argument, node, out value))
                report(line, $"{name} can't take \"{argument}\".");
            Listen(node, happening, owner, operation, value, argument is not null, line);
        }
    }

    private static (Component Owner, Operation Operation)? FindOperation(Node node, string name)
    {
        for (var at = node; at is not null; at = at.Parent)
            foreach (var component in at.Components)
                if (ComponentClass.Of(component).Operation(name) is { } operation)
                    return (component, operation);
        return null;
    }

    private bool ReadArgument(Type type, string text, Node node, out object? value)
    {
        if (!Member.IsReferenceType(type))
            return ValueReader.TryRead(type, text, out value);

        var target = text == "self" ? node : FindNear(node, text);
        value = type == typeof(Node) ? target : target?.Components.Find(type.IsInstanceOfType);
        return value is not null;
    }

    private void Listen(Node node, string happening, Component owner, Operation operation, object? value, bool hasValue, int line)
    {
        if (happening == "click" && node.Get<Button>() is { } button)
            button.Clicked.Add(_ => Call(value));
        else if (happening == "click")
            ClickListener.On(node).Clicked += _ => Call(value);
        else if (node.Get<TextInput>() is { } input)
            (happening == "submit" ? input.Submitted : input.Changed).Add(i => Call(hasValue ? value : i.Value));
        else if (happening == "submit")
            report(line, "Only an input can be submitted.");
        else if (node.Get<Toggle>() is { } toggle)
            toggle.Changed.Add(t => Call(hasValue ? value : t.Value));
        else if (node.Get<ChoiceList>() is { } list)
            list.Changed.Add(l => Call(hasValue ? value : l.Value));
        else if (node.Get<Slider>() is { } slider)
            slider.Changed.Add(s => Call(hasValue ? value : s.Value));
        else
            report(line, $"This object tells no {happening}.");

        void Call(object? argument)
        {
            if (!owner.Gone())
                operation.Call(owner, argument);
        }
    }
}
