using System.Numerics;

namespace Brambello.Engine.Walking;

/// <summary>The corners of a path, as x and z of the world. One object can be filled again and again.</summary>
public sealed class WalkPath
{
    public List<Vector2> Corners { get; } = new(capacity: 32);
}

/// <summary>All grounds that are shown, joined into one level grid, and the agents on it.</summary>
public sealed class WalkMap
{
    private readonly List<WalkableGround> grounds = [];
    private PathFinder? finder;

    public WalkGrid Grid => Finder.Grid;

    internal List<WalkAgent> Agents { get; } = [];

    private PathFinder Finder => finder ??= new(new([.. grounds.SelectMany(static ground => ground.Cells.Cells)]));

    /// <summary>The walkable point that is nearest in space, or null when none is within reach.</summary>
    public Vector3? Sample(Vector3 point, float reach = float.PositiveInfinity)
    {
        if (grounds.Count == 0)
            return null;

        float height = grounds[0].Node.Position.Y;
        float above = Math.Abs(point.Y - height);
        if (above > reach)
            return null;
        return Grid.Nearest(Flat(point), MathF.Sqrt(reach * reach - above * above)) is { } nearest ? new(nearest.X, height, nearest.Y) : null;
    }

    /// <summary>Fills a path from the walkable point nearest to the one end to that nearest to the other. It is left empty when none leads there.</summary>
    public void FindPath(Vector3 from, Vector3 to, WalkPath path)
    {
        path.Corners.Clear();
        if (Grid.Nearest(Flat(from)) is { } start && Grid.Nearest(Flat(to)) is { } goal)
            Finder.Find(start, goal, path.Corners);
    }

    internal static Vector2 Flat(Vector3 point) => new(point.X, point.Z);

    internal void Add(WalkableGround ground)
    {
        grounds.Add(ground);
        GroundsChanged();
    }

    internal void Remove(WalkableGround ground)
    {
        grounds.Remove(ground);
        GroundsChanged();
    }

    internal void GroundsChanged() => finder = null;
}
