using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

public enum MoveKind
{
    /// <summary>Two pieces change places, and the first matches where it comes. When both do, that makes two moves.</summary>
    Exchange,

    /// <summary>The piece goes into an empty cell and matches there.</summary>
    IntoEmpty,

    /// <summary>A special goes off, by itself at priority 0, else with its neighbour.</summary>
    Special,
}

/// <summary>A move that the player could make from one cell to its neighbour.</summary>
public readonly record struct GridMove(MoveKind Kind, int X, int Y, int ToX, int ToY, int Priority);

/// <summary>Finds the possible moves on a grid by trying each of them. The grid is afterwards as it was.</summary>
public sealed class MoveSearch(MatchGrid grid, MatchProbe probe)
{
    /// <summary>The possible moves, in the order in which they were found.</summary>
    public List<GridMove> Moves { get; } = [];

    public void Search()
    {
        Moves.Clear();
        for (int y = 0; y < grid.Height; y++)
            for (int x = 0; x < grid.Width; x++)
            {
                if (!grid.IsMoveable(x, y) || grid[x, y].Has(PieceTraits.Elsewhere))
                    continue;

                if (!grid[x, y].Has(PieceTraits.Special))
                    TryPiece(x, y);
                else if (grid.IsMatchable(x, y))
                    TrySpecial(x, y);
            }
    }

    /// <summary>Tries the piece's moves, but for exchanges to the left and upwards: those neighbours have tried them.</summary>
    private void TryPiece(int x, int y)
    {
        if (!TryExchange(x, y, x + 1, y))
            return;

        TryEmpty(x, y, x + 1, y);
        TryEmpty(x, y, x - 1, y);
        if (TryExchange(x, y, x, y + 1))
            TryEmpty(x, y, x, y - 1);
    }

    /// <summary>Tries an exchange. Returns false when the neighbour is a part of a large piece: then the search leaves the cell.</summary>
    private bool TryExchange(int x, int y, int toX, int toY)
    {
        if (!grid.IsMoveable(toX, toY) || !grid.IsSwapable(x, y, toX, toY))
            return true;
        if (grid[toX, toY].Has(PieceTraits.Elsewhere))
            return false;

        grid.Swap(x, y, toX, toY);
        if (probe.HasMatch(x, y, out int priority))
            Moves.Add(new(MoveKind.Exchange, toX, toY, x, y, priority));
        if (probe.HasMatch(toX, toY, out priority))
            Moves.Add(new(MoveKind.Exchange, x, y, toX, toY, priority));
        grid.Swap(x, y, toX, toY);
        return true;
    }

    private void TryEmpty(int x, int y, int toX, int toY)
    {
        if (!grid.IsEnterable(x, y, toX, toY))
            return;

        grid.Swap(x, y, toX, toY);
        if (probe.HasMatch(toX, toY, out int priority))
            Moves.Add(new(MoveKind.IntoEmpty, x, y, toX, toY, priority));
        grid.Swap(x, y, toX, toY);
    }

    private void TrySpecial(int x, int y)
    {
        TrySpecial(x, y, x - 1, y);
        TrySpecial(x, y, x + 1, y);
        TrySpecial(x, y, x, y - 1);
        TrySpecial(x, y, x, y + 1);
    }

    private void TrySpecial(int x, int y, int toX, int toY)
    {
        bool pair = grid.IsMoveable(toX, toY) && grid.IsMatchable(toX, toY) && grid.IsSwapable(x, y, toX, toY);
        if (!pair && !grid[x, y].Has(PieceTraits.Taps))
            return;
        int priority = pair ? GameTableManager.Instance.GetMixhintData(grid[x, y].BaseID, grid[toX, toY].BaseID)?.priority ?? 0 : 0;
        Moves.Add(new(MoveKind.Special, x, y, toX, toY, priority));
    }
}
