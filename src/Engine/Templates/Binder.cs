using System.Collections;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Templates;

/// <summary>Fills in the references between objects, when all objects of a template exist.</summary>
internal sealed class Binder(Action<Place, string> report)
{
    private readonly List<(Node Node, string Name, Place Place)> names = [];
    private readonly List<(Component Owner, Member Member, string Text, Place Place)> references = [];
    private readonly List<(Node Node, string Happening, string Text, Place Place)> operations = [];
    private Node root = null!;

    /// <summary>The element of the built object, whose own name fills no field.</summary>
    public required Element Root { get; init; }

    public void Name(Node node, string name, Place place) => names.Add((node, name, place));

    public void Reference(Component owner, Member member, string text, Place place) => references.Add((owner, member, text, place));

    public void Operation(Node node, string happening, string text, Place place) => operations.Add((node, happening, text, place));

    public void Bind(Node built, Node? model)
    {
        root = built;
        foreach (var (node, name, place) in names)
            BindName(node, name, place);
        foreach (var (owner, member, text, place) in references)
            BindReference(owner, member, text, place, model is not null);
        if (model is not null)
            TakeOutsideReferences(built, model);
        FillRequired(built);
        foreach (var (node, happening, text, place) in operations)
            BindOperations(node, happening, text, place);
    }

    /// <summary>Puts an object into the field of its name that the nearest component above has.</summary>
    private void BindName(Node node, string name, Place place)
    {
        int bracket = name.IndexOf('['), index = -1;
        if (bracket >= 0)
        {
            if (name[^1] != ']' || (name.Length > bracket + 2 && !int.TryParse(name.AsSpan()[(bracket + 1)..^1], out index)))
                report(place, $"\"{name}\" is no name of a list's entry.");
            name = name[..bracket];
        }

        for (var at = node; at is not null; at = at == root ? null : at.Parent)
            foreach (var component in at.Components)
            {
                if (ComponentClass.Of(component).Member(name) is not { IsReference: true } member)
                    continue;
                Fill(component, member, node, index, bracket >= 0, place);
                return;
            }
    }

    private void Fill(Component owner, Member member, Node node, int index, bool isEntry, Place place)
    {
        var type = member.ItemType ?? member.Type;
        object? value = type == typeof(Node) ? node : node.Components.Find(type.IsInstanceOfType);
        if (value is null)
        {
            report(place, $"{owner.GetType().Name}.{member.Name} wants a {type.Name}, and this object has none.");
            return;
        }

        if (member.ItemType is null)
            member.Set(owner, value);
        else if (isEntry || member.Get(owner) is null or ICollection { Count: 0 })
            SetEntry(owner, member, index, value);
    }

    private static void SetEntry(Component owner, Member member, int index, object value)
    {
        var old = (IList?)member.Get(owner);
        int count = old?.Count ?? 0;
        if (index < 0)
            index = count;
        if (member.Type.IsArray)
        {
            var array = Array.CreateInstance(member.ItemType!, Math.Max(count, index + 1));
            old?.CopyTo(array, 0);
            array.SetValue(value, index);
            member.Set(owner, array);
            return;
        }

        var list = old ?? (IList)Activator.CreateInstance(member.Type)!;
        while (list.Count <= index)
            list.Add(null);
        list[index] = value;
        if (old is null)
            member.Set(owner, list);
    }

    private void BindReference(Component owner, Member member, string text, Place place, bool maybeOutside)
    {
        foreach (string name in member.ItemType is null ? [text] : text.Split(',', StringSplitOptions.TrimEntries))
        {
            var node = name == "self" ? owner.Node : FindNear(owner.Node, name);
            if (node is not null)
                Fill(owner, member, node, index: -1, isEntry: true, place);
            else if (!maybeOutside)
                report(place, $"{owner.GetType().Name}.{member.Name}: there is no object \"{name}\".");
        }
    }

    /// <summary>Below the object itself, then below each of its parents.</summary>
    private Node? FindNear(Node from, string name)
    {
        for (var at = from; at is not null; at = at == root ? null : at.Parent)
        {
            if (at.Name == name)
                return at;
            if (at.FindBelow(name) is { } found)
                return found;
        }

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
                    report(node.Origin?.Element.Place ?? default, $"Nothing fills {component.GetType().Name}.{member.Name}.");
            }

        foreach (var child in node.Children)
            FillRequired(child);
    }

    private void BindOperations(Node node, string happening, string text, Place place)
    {
        foreach (string call in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            int open = call.IndexOf('(');
            string name = open < 0 ? call : call[..open];
            string? argument = open < 0 ? null : call[(open + 1)..].TrimEnd(')');
            if (FindOperation(node, name) is not var (owner, operation))
            {
                report(place, $"No component around has an [Operation] named \"{name}\".");
                continue;
            }

            object? value = null;
            if (operation.ArgumentType is { } type && argument is not null && !ReadArgument(type, argument, node, out value))
                report(place, $"{name} can't take \"{argument}\".");
            Listen(node, happening, owner, operation, value, argument is not null, place);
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

    private void Listen(Node node, string happening, Component owner, Operation operation, object? value, bool hasValue, Place place)
    {
        if (happening == "click" && node.Get<Button>() is { } button)
            button.Clicked.Add(_ => Call(value));
        else if (happening == "click")
            ClickListener.On(node).Clicked += _ => Call(value);
        else if (node.Get<TextInput>() is { } input)
            (happening == "submit" ? input.Submitted : input.Changed).Add(i => Call(hasValue ? value : i.Value));
        else if (happening == "submit")
            report(place, "Only an input can be submitted.");
        else if (node.Get<Toggle>() is { } toggle)
            toggle.Changed.Add(t => Call(hasValue ? value : t.Value));
        else if (node.Get<ChoiceList>() is { } list)
            list.Changed.Add(l => Call(hasValue ? value : l.Value));
        else if (node.Get<Slider>() is { } slider)
            slider.Changed.Add(s => Call(hasValue ? value : s.Value));
        else
            report(place, $"This object tells no {happening}.");

        void Call(object? argument)
        {
            if (!owner.Gone())
                operation.Call(owner, argument);
        }
    }
}
