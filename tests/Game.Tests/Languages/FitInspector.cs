using Brambello.Engine.Scenes;
using Brambello.Engine.Text;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Language;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Languages;

/// <summary>Looks at labels as a player would, and notes the texts that don't fit. It has to see English first.</summary>
internal sealed class FitInspector
{
    /// <summary>In a laptop's window of 388 x 691, letters of this size are nine pixels high and can just be read at a glance.</summary>
    private const float SmallestFontSize = 26;

    /// <summary>The font of the Cyrillic letters draws them wider and higher at the same size.</summary>
    private const float SmallestCyrillicSize = 24;

    /// <summary>A text that shrinks further than this looks lost among its neighbours, even where it can be read.</summary>
    private const float SmallestShare = 0.55f;

    /// <summary>Sprites have clear margins, and characters have some room around them.</summary>
    private const float Leeway = 8;

    private readonly SortedDictionary<string, string> faults = new(StringComparer.Ordinal);

    /// <summary>What English texts lie on or reach out of is meant that way.</summary>
    private readonly HashSet<(string Label, string Neighbour)> meant = [];

    public IEnumerable<string> Faults => faults.Values;

    private static string Language => LocailManager.Instance.GetCountryCode();

    /// <param name="place">The window or template, for the report.</param>
    public void Inspect(string place, Label label)
    {
        if (!label.Text.Any(char.IsLetter) || FaultOf(label) is not { } fault)
            return;

        string ids = label is UICustomLabel { StringKey: > 0 and var id } && TextCatalogue.Filled(id) == label.Text
            ? $"{id}"
            : string.Join(" or ", TextCatalogue.IdsOf(label.Text));
        if (ids.Length == 0 && label.IsWhole)
            return; // The names in the samples are as long as names can be.
        string text = label.Text.ReplaceLineEndings("\\n");
        faults.TryAdd($"{ids} {label.Node.Name} {label.Size} {Language} {text}", $"{place}, {NameOf(label.Node)}, {Language}, text {ids} \"{text}\": {fault}");
    }

    public void Miss(TextFamily family) => faults.TryAdd(family.Name, $"No sample shows one of the {family.Name} in {Language}, so they can't be tried.");

    private string? FaultOf(Label label)
    {
        float size = label.PrintedFontSize;
        bool isTiny = size * ScaleOf(label.Node) < (Language == "ru" ? SmallestCyrillicSize : SmallestFontSize) || size < label.FontSize * SmallestShare;
        string? collision = CollisionOf(label);
        if (!label.IsWhole)
            return "is clipped, or breaks inside a word";
        if (size < label.FontSize && isTiny)
            return $"shrinks from {label.FontSize} to {size} to fit {label.Width} x {label.Height}";
        return label.Overflow == Overflow.ResizeFreely && label.Width > Screen.DesignWidth ? "is wider than the screen" : collision;
    }

    private string? CollisionOf(Label label)
    {
        if (label.Node.Parent is not { } parent)
            return null;

        var letters = Rectangle.Of(label, parent);
        var touched = NeighboursOf(label, parent).Select(widget => (Widget: widget, Area: Rectangle.Of(widget, parent)))
            .Where(neighbour => neighbour.Area.OverlapWith(letters) > (Language == "en" ? 0 : Leeway) && !neighbour.Area.Holds(letters.Centre))
            .Where(neighbour => !IsMeant(label, neighbour.Widget)).ToList();
        if (touched.Count > 0)
            return $"runs into {NameOf(touched[0].Widget.Node)}";
        if (GroundOf(label, parent) is not { } ground || Rectangle.Of(ground, parent).OverhangOf(letters) <= 0)
            return null;

        // Of a template that isn't shown, nobody knows which of its sprites and labels appear together.
        return !label.Node.Shown && IsMeant(label, ground) ? null : $"runs out of {NameOf(ground.Node)}";
    }

    private bool IsMeant(Label label, Widget other)
    {
        var pair = (PathOf(label.Node), PathOf(other.Node));
        if (Language == "en")
            meant.Add(pair);
        return meant.Contains(pair);
    }

    /// <summary>The sprite that the label is written on: the nearest one before it in the drawing order that lies under its middle.</summary>
    private static Widget? GroundOf(Label label, Node space)
    {
        var middle = Rectangle.Of(label, space).Centre;
        for (var node = label.Node; node.Parent is { } parent; node = parent)
        {
            var below = ChildrenOf(parent).TakeWhile(sibling => sibling != node).Where(static sibling => sibling.Active).Reverse().Append(parent);
            var ground = below.Select(static other => other.Get<AtlasSprite>())
                .FirstOrDefault(sprite => sprite is { ShownSprite: not null } && IsPlate(sprite) && Rectangle.Of(sprite, space).Holds(middle));
            if (ground is not null)
                return ground;
        }

        return null;
    }

    /// <summary>Buttons, cells and windows are stretched sprites. A caption may well be wider than its icon.</summary>
    private static bool IsPlate(AtlasSprite sprite) => sprite.Type == Filling.Sliced;

    private static IEnumerable<Widget> NeighboursOf(Label label, Node parent) => ChildrenOf(parent)
        .Where(node => node != label.Node && node.Active && label.Node.Active)
        .Select(static node => node.Get<Widget>()).OfType<Widget>()
        .Where(static widget => widget is AtlasSprite { ShownSprite: not null } or Label { Text.Length: > 0 });

    /// <summary>An object that is scaled to nothing is about to pop up.</summary>
    private static float ScaleOf(Node node) => Math.Abs(node.WorldScale.Y) is > 0.05f and var scale ? scale : 1;

    private static IEnumerable<Node> ChildrenOf(Node node) => Enumerable.Range(0, node.ChildCount).Select(node.ChildAt);

    private static string NameOf(Node node) => $"{node.Parent?.Name}/{node.Name}";

    /// <summary>The same in every language, and different for siblings of one name.</summary>
    private static string PathOf(Node node) => node.Parent is { } parent
        ? $"{parent}/{node.Name}[{ChildrenOf(parent).TakeWhile(sibling => sibling != node).Count(sibling => sibling.Name == node.Name)}]"
        : node.Name;
}
