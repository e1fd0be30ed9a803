using System.Numerics;
using System.Xml.Linq;

namespace Brambello.ContentBuilder.Themes;

/// <summary>What a theme's file says. All places count from the theme's origin. Each record keeps its element, for the line of a mistake.</summary>
internal sealed record Theme(XElement Source, int Id, string Name, int Price, int Sound, string Sky, string Shore, List<Toy> Sea, List<Ground> Grounds)
{
    /// <summary>All that the player opens, in its order.</summary>
    public IEnumerable<Step> Steps => Grounds.SelectMany(static ground => ground.Steps.Prepend(ground));

    public string TemplatePath => $"themes/{Name}";

    public string TemplateOf(Animal animal) => $"{Name}_{animal.Name}";

    public string PreviewOf(Animal animal) => $"{TemplateOf(animal)}_preview";
}

/// <param name="Stage">The stage that has to be won first.</param>
/// <param name="At">Where the camera looks when the step is offered.</param>
internal abstract record Step(XElement Source, int Id, string Name, int Stage, Vector3 At)
{
    /// <summary>The stage of a step that a new player can take.</summary>
    public const int NoStageWon = 10000;
}

/// <param name="Outline">The shape of its shore.</param>
/// <param name="Width">Its width in the world.</param>
internal sealed record Ground(XElement Source, int Id, string Name, int Stage, Vector3 At, string Image, string Outline, float Width)
    : Step(Source, Id, Name, Stage, At)
{
    public List<Water> Waters { get; } = [];

    /// <summary>What stands on it from the moment it opens.</summary>
    public List<Toy> Scenery { get; } = [];

    /// <summary>Its decorations and animals.</summary>
    public List<Step> Steps { get; } = [];

    public IEnumerable<Toy> Toys => Scenery.Concat(Steps.OfType<Decoration>().SelectMany(static step => step.Toys));
}

/// <param name="Gacha">The group that its reward is drawn from.</param>
internal sealed record Decoration(XElement Source, int Id, string Name, int Stage, Vector3 At, int Gacha, List<Toy> Toys) : Step(Source, Id, Name, Stage, At);

internal enum Temper { Calm, Fierce, Shy }

internal sealed record Animal(XElement Source, int Id, string Name, int Stage, Vector3 At) : Step(Source, Id, Name, Stage, At)
{
    /// <summary>The length of its toy.</summary>
    public required float Size { get; init; }

    /// <summary>How far from its place it wanders.</summary>
    public required float Roams { get; init; }

    public required float Speed { get; init; }
    public required Temper Temper { get; init; }
    public required string Eats { get; init; }

    /// <summary>The name of the animal that it stays near; empty for none.</summary>
    public required string Follows { get; init; }
}

/// <param name="Element">Any element of a template; its place is <paramref name="At"/>.</param>
/// <param name="Solid">The radius of what animals walk around; 0 lets them through.</param>
internal sealed record Toy(XElement Source, XElement Element, Vector3 At, float Solid);

/// <summary>An oval pond.</summary>
internal sealed record Water(Vector3 At, Vector2 Size)
{
    private const int BoxCount = 4;

    /// <summary>A place counts as dry when it lies this far from the water.</summary>
    private const float Bank = 0.2f;

    /// <summary>The sizes of overlapping boxes that fill it, from wide to deep. Their corners lie on its rim.</summary>
    public IEnumerable<Vector2> Boxes => Enumerable.Range(1, BoxCount)
        .Select(static i => MathF.SinCos(i * MathF.PI / 2 / (BoxCount + 1)))
        .Select(corner => Size * new Vector2(corner.Cos, corner.Sin));

    public bool Covers(Vector3 place) => (new Vector2(place.X - At.X, place.Z - At.Z) / (Size / 2 + new Vector2(Bank))).Length() <= 1;
}
