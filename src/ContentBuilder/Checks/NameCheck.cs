using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.ContentBuilder.Checks;

/// <summary>
/// Finds the objects that are named like a field, such as <c>mTitle</c>, but that no field takes. The game passes over them, so the
/// misspelt name of a label would leave it empty.
/// </summary>
internal sealed class NameCheck
{
    private readonly HashSet<(Place Place, string Name)> taken = [], left = [];

    /// <summary>Looks at an object and all below. The own name of a template's root fills no field.</summary>
    public void Look(Node node, bool isRoot = true)
    {
        if (node.Origin?.Element is { } element)
        {
            if (!isRoot && element["name"] is ['m', >= 'A' and <= 'Z', ..] name)
                Add(node, element, name);
            if (element["as"] is { } alias)
                Add(node, element, alias);
        }

        foreach (var child in node.Children)
            Look(child, isRoot: false);
    }

    /// <summary>A part may stand in several templates, and it is enough when one of them has the field.</summary>
    public void Report(TemplateProblem report)
    {
        foreach (var (place, name) in left.Except(taken))
            report(place.File, place.Line, $"No component around has a field \"{name}\".");
    }

    private void Add(Node node, Element element, string name) =>
        (IsTaken(node, name.Split('[')[0]) ? taken : left).Add((element.PlaceOf(name), name));

    private static bool IsTaken(Node node, string name)
    {
        for (var at = node; at is not null; at = at.Parent)
            if (at.Components.Exists(component => ComponentClass.Of(component).Member(name) is { IsReference: true }))
                return true;
        return false;
    }
}
