using System.Numerics;
using Brambello.ContentBuilder.Art;
using Brambello.Engine.Walking;

namespace Brambello.ContentBuilder.Themes;

/// <summary>A ground with the outline of its picture: where it is, where animals can walk on it, and where its clouds lie.</summary>
internal sealed class Land
{
    /// <summary>Animals keep this far from the rim, and their own places twice as far.</summary>
    private const float RimMargin = 1;

    /// <summary>What an animal's body needs beside a solid toy.</summary>
    private const float Clearance = 0.5f;

    private const float PuffSpacing = 2.7f;
    private const int Directions = 24;

    private readonly Silhouette outline;

    public Land(Ground ground, Silhouette outline)
    {
        Ground = ground;
        this.outline = outline;
        Toy[] solids = [.. ground.Toys.Where(static toy => toy.Solid > 0)];
        Walkable = WalkGrid.Of(Min, Max, point => Holds(point, RimMargin) && solids.All(toy => Vector2.Distance(point, Flat(toy.At)) > toy.Solid + Clearance));
    }

    public Ground Ground { get; }

    /// <summary>Where animals can walk. It leaves out the decorations of all steps, built or not, so that none rises under an animal.</summary>
    public WalkGrid Walkable { get; }

    private Vector2 Min => Flat(Ground.At) - outline.Size * Ground.Width / 2;
    private Vector2 Max => Flat(Ground.At) + outline.Size * Ground.Width / 2;

    /// <summary>The places of the puffs that hide the closed ground, in staggered rows.</summary>
    public IEnumerable<Vector3> CloudPlaces()
    {
        for (int row = 0; row * PuffSpacing < Max.Y - Min.Y; row++)
            for (float x = Min.X + row % 2 * PuffSpacing / 2; x < Max.X; x += PuffSpacing)
            {
                var point = new Vector2(x, Max.Y - (row + 0.6f) * PuffSpacing);
                if (Holds(point, RimMargin))
                    yield return new(point.X, 0, point.Y);
            }
    }

    /// <summary>What is wrong with the places of its animals and decorations.</summary>
    public IEnumerable<ArtException> Mistakes()
    {
        foreach (var animal in Ground.Steps.OfType<Animal>())
            if (MistakeOf(animal) is { } mistake)
                yield return new(animal.Source, $"the {animal.Name} {mistake}");
        foreach (var toy in Ground.Steps.OfType<Decoration>().SelectMany(static step => step.Toys))
            if (toy.At.Y >= 0 && !Covers(Flat(toy.At)))
                yield return new(toy.Source, "this stands beside its ground, in the air");
    }

    private string? MistakeOf(Animal animal)
    {
        var place = Flat(animal.At);
        if (!Holds(place, 2 * RimMargin))
            return $"is off its ground, or less than {2 * RimMargin} from the rim";
        if (Ground.Waters.Exists(water => water.Covers(animal.At)))
            return "needs a dry place, to which it goes when it is ill";
        if (!Walkable.Contains(place))
            return "stands inside a solid toy";
        return Holds(place, animal.Roams) ? null : "roams beyond the rim";
    }

    private bool Holds(Vector2 centre, float radius) => Covers(centre) && Enumerable.Range(0, Directions)
        .All(step => Covers(centre + Vector2.Transform(new(radius, 0), Matrix3x2.CreateRotation(step * MathF.Tau / Directions))));

    private bool Covers(Vector2 point) => outline.Covers(new Vector2(point.X - Min.X, Max.Y - point.Y) / Ground.Width);

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}
