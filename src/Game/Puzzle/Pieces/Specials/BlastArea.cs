using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>The cells that an explosion covers, and what it hits there.</summary>
public static class BlastArea
{
    /// <summary>
    /// Lists the cells of a row of the explode-range table around this cell, in the order in which they are hit. Some may lie outside the board.
    /// </summary>
    public static IEnumerable<(int X, int Y)> Around(PuzzleBoard board, int x, int y, int range)
    {
        if (!GameTableManager.Instance.FindData(range, out BlockExplodeRangeData row))
            yield break;

        foreach (var rectangle in row.coordinate1 ?? [])
            foreach (var cell in Cells(board.GetGridCoordinate(x, y, rectangle)))
                yield return cell;
        foreach (var cell in row.coordinate2 ?? [])
            yield return (x + (int)cell.X, y + (int)cell.Y);
    }

    /// <summary>Lists the cells of an area, column by column.</summary>
    public static IEnumerable<(int X, int Y)> Cells(CellArea area)
    {
        for (int x = area.Left; x < area.Right; x++)
            for (int y = area.Top; y < area.Bottom; y++)
                yield return (x, y);
    }

    /// <summary>Lists the piece that a blast hits in each cell, and after them the walls that it meets on its way from the piece.</summary>
    public static List<Tile> Hit(Tile from, IEnumerable<(int X, int Y)> cells, ExplodeType type)
    {
        List<Tile> hit = [], walls = [];
        foreach (var (x, y) in cells)
        {
            hit.AddIfNotContains(from.Board.GetSpecialExplodeTile(x, y, type));
            walls.AddRangeNotContains(from.Board.GetGeneralExplodePartition(x, y, PuzzleBlockExtension.GetDirection(from.mX, from.mY, x, y)));
        }

        hit.AddRangeNotContains(walls);
        return hit;
    }
}
