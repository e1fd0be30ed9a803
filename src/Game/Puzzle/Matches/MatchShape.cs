using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Cells that match an anchor when all of them have its colour, as distances from it.</summary>
public sealed record MatchShape(params (int X, int Y)[] Cells)
{
    public static readonly MatchShape[] T =
    [
        new((1, 0), (2, 0), (0, -1), (0, 1)),
        new((1, 0), (2, 0), (2, -1), (2, 1)) { Center = (2, 0) },
        new((-1, 0), (1, 0), (0, -1), (0, -2)),
        new((-1, 0), (1, 0), (0, 1), (0, 2)),
    ];

    public static readonly MatchShape[] L =
    [
        new((1, 0), (2, 0), (0, 1), (0, 2)),
        new((1, 0), (2, 0), (0, -1), (0, -2)),
        new((-1, 0), (-2, 0), (0, 1), (0, 2)),
        new((-1, 0), (-2, 0), (0, -1), (0, -2)),
    ];

    public static readonly MatchShape[] Cross = [new((-1, 0), (1, 0), (0, 1), (0, -1))];

    /// <summary>A square with its anchor at the top left.</summary>
    public static readonly MatchShape[] Square = [new((1, 0), (1, 1), (0, 1))];

    /// <summary>Squares with their anchor at each corner.</summary>
    public static readonly MatchShape[] Squares =
    [
        new((0, -1), (-1, 0), (-1, -1)),
        new((0, -1), (1, -1), (1, 0)),
        new((0, 1), (-1, 0), (-1, 1)),
        new((0, 1), (1, 0), (1, 1)),
    ];

    /// <summary>The cell in which the special appears, as a distance from the anchor.</summary>
    public (int X, int Y) Center { get; init; }

    public bool Fits(MatchGrid grid, BlockColor color, int x, int y)
    {
        foreach (var (dx, dy) in Cells)
            if (grid.MatchColor(x + dx, y + dy) != color)
                return false;
        return true;
    }
}
