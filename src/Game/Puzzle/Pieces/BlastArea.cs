using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>The cells of a row of the explode-range table.</summary>
public static class BlastArea
{
    /// <summary>Around this cell, in the order in which they are hit. May name cells outside the board.</summary>
    public static IEnumerable<(int X, int Y)> Around(PuzzleBoard board, int x, int y, int range)
    {
        if (!GameTableManager.Instance.FindData(range, out BlockExplodeRangeData row)) yield break;
        foreach (var rectangle in row.coordinate1 ?? [])
        {
            var area = board.GetGridCoordinate(x, y, rectangle);
            for (int column = area.Left; column < area.Right; column++)
                for (int line = area.Top; line < area.Bottom; line++) yield return (column, line);
        }
        foreach (var cell in row.coordinate2 ?? []) yield return (x + (int)cell.X, y + (int)cell.Y);
    }
}
