using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace Brambello.Engine.Walking;

/// <summary>A square of the ground, counted from the world's origin along x and z.</summary>
public readonly record struct Cell(int X, int Z)
{
    public const float Size = 0.5f;

    public Vector2 Centre => new((X + 0.5f) * Size, (Z + 0.5f) * Size);

    public static Cell At(Vector2 point) => new((int)MathF.Floor(point.X / Size), (int)MathF.Floor(point.Y / Size));
}

/// <summary>
/// The cells of a flat ground on which agents may walk. Points are x and z of the world.
/// As text it is a list of runs: "-3,7,12" stands for the twelve cells from (-3, 7) on along x.
/// </summary>
public sealed class WalkGrid
{
    public static readonly WalkGrid Empty = new([]);

    /// <summary>No cell of a text lies farther out, which limits the memory that a broken file can ask for.</summary>
    private const int Reach = 1024;

    /// <summary>A point that is moved onto the grid stays this far inside its cell, safe from rounding.</summary>
    private const float Inset = 0.01f;

    private readonly bool[] walkable;
    private readonly Cell first;
    private readonly int width, depth;

    public WalkGrid(IReadOnlyCollection<Cell> cells)
    {
        if (cells.Count > 0)
        {
            first = new(cells.Min(static cell => cell.X), cells.Min(static cell => cell.Z));
            width = cells.Max(static cell => cell.X) - first.X + 1;
            depth = cells.Max(static cell => cell.Z) - first.Z + 1;
        }

        walkable = new bool[width * depth];
        foreach (var cell in cells)
            walkable[IndexOf(cell)] = true;
    }

    /// <summary>The walkable cells, row by row.</summary>
    public IEnumerable<Cell> Cells => Enumerable.Range(0, Count).Select(CellAt).Where(Contains);

    /// <summary>The number of cells in the rectangle around the walkable ones.</summary>
    internal int Count => walkable.Length;

    /// <summary>Makes the grid of all cells between two corners whose centre passes a test.</summary>
    public static WalkGrid Of(Vector2 min, Vector2 max, Func<Vector2, bool> isWalkable)
    {
        var (from, to) = (Cell.At(min), Cell.At(max));
        var cells = new List<Cell>();
        for (int z = from.Z; z <= to.Z; z++)
            for (int x = from.X; x <= to.X; x++)
                if (isWalkable(new Cell(x, z).Centre))
                    cells.Add(new(x, z));
        return new(cells);
    }

    public static bool TryParse(string text, [NotNullWhen(true)] out WalkGrid? grid)
    {
        grid = null;
        var cells = new HashSet<Cell>();
        foreach (string run in text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            if (run.Split(',').Select(Number).ToArray() is not [{ } x, { } z, { } length] || length <= 0)
                return false;
            for (int i = 0; i < length; i++)
                cells.Add(new(x + i, z));
        }

        grid = new(cells);
        return true;

        static int? Number(string word) => int.TryParse(word, CultureInfo.InvariantCulture, out int number) && number is >= -Reach and <= Reach ? number : null;
    }

    public bool Contains(Cell cell) => (uint)(cell.X - first.X) < width && (uint)(cell.Z - first.Z) < depth && walkable[IndexOf(cell)];

    public bool Contains(Vector2 point) => Contains(Cell.At(point));

    /// <summary>The nearest walkable point, or null when none is within reach.</summary>
    public Vector2? Nearest(Vector2 point, float reach = float.PositiveInfinity)
    {
        if (Contains(point))
            return point;

        var half = new Vector2(Cell.Size / 2 - Inset);
        Vector2? nearest = null;
        float least = reach * reach;
        for (int i = 0; i < walkable.Length; i++)
        {
            if (!walkable[i])
                continue;

            var centre = CellAt(i).Centre;
            var candidate = Vector2.Clamp(point, centre - half, centre + half);
            float squared = Vector2.DistanceSquared(point, candidate);
            if (squared <= least)
                (nearest, least) = (candidate, squared);
        }

        return nearest;
    }

    /// <summary>Whether a straight line crosses walkable cells only.</summary>
    public bool IsClear(Vector2 from, Vector2 to)
    {
        var (cell, last) = (Cell.At(from), Cell.At(to));
        var step = new Cell(Math.Sign(last.X - cell.X), Math.Sign(last.Z - cell.Z));
        var way = to - from;
        while (Contains(cell))
        {
            if (cell == last)
                return true;

            var exit = (cell.Centre + new Vector2(step.X, step.Z) * (Cell.Size / 2) - from) / way;
            bool leavesAlongX = cell.Z == last.Z || (cell.X != last.X && exit.X < exit.Y);
            cell = leavesAlongX ? cell with { X = cell.X + step.X } : cell with { Z = cell.Z + step.Z };
        }

        return false;
    }

    public override string ToString()
    {
        var runs = new List<string>();
        foreach (var start in Cells.Where(cell => !Contains(cell with { X = cell.X - 1 })))
        {
            int length = 1;
            while (Contains(start with { X = start.X + length }))
                length++;
            runs.Add(FormattableString.Invariant($"{start.X},{start.Z},{length}"));
        }

        return string.Join(' ', runs);
    }

    internal int IndexOf(Cell cell) => (cell.Z - first.Z) * width + cell.X - first.X;

    internal Cell CellAt(int index) => new(first.X + index % width, first.Z + index / width);
}
