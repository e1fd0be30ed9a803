using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Lets the board play by itself.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Makes the move that it would hint at: specials first, then matches. Without a move it leaves the reshuffle to the pending hint.</summary>
    public void SimulatorInput()
    {
        if (CurrentSuggest is not { } suggest)
            return;

        foreach (var swap in BestFirst(suggest.GetMatchableSpecialSwaps()).Concat(BestFirst(suggest.GetMatchableColorSwaps())))
            if (PerformSwap(swap))
                return;
    }

    /// <summary>Makes one of the possible moves without its animation. Returns false when it can't be made any more.</summary>
    public bool PerformSwap(Swap swap)
    {
        if (swap.tileA.GetAvailableTile() is not { } piece)
            return false;

        var partner = swap.tileB.GetAvailableTile();
        if (partner is not null && SimulateCombo(piece, partner))
            return true;
        return piece is SpecialBlock ? SimulateSpecial(piece, partner) : SimulateMatch(piece, partner, swap);
    }

    private static IEnumerable<Swap> BestFirst(List<Swap> swaps) => swaps.OrderBy(static swap => swap.priority).Reverse();

    private bool SimulateSpecial(Tile special, Tile? partner)
    {
        if (partner is not null)
            ChangePlaces(special, partner);
        else if (!special.IsSelectExplode())
            return false;

        PuzzleServices.Instance.CountPerformedBomb();
        HandleSelected(special);
        return true;
    }

    private bool SimulateCombo(Tile acting, Tile other)
    {
        if (comboDetector.GetCombo(other, acting) is not { } combo)
            return false;

        var grid = CurrentPuzzleGrid!;
        int to = grid.FindTileIndex(TileLayer.Center, other), from = grid.FindTileIndex(TileLayer.Center, acting);
        acting.SetPosition(grid.GetTilePos(to)!.Value);
        if (combo.Swapping(this, to, from))
            other.SetPosition(grid.GetTilePos(from)!.Value);
        PuzzleServices.Instance.CountPerformedBomb();
        PerformMove();
        combo.Resolve(this);
        return true;
    }

    private bool SimulateMatch(Tile moving, Tile? partner, Swap swap)
    {
        int from = moving.GetCoord();
        if (partner is not null)
            ChangePlaces(moving, partner);
        else if (swap.isEmptySwap() && IsEmptyTile(TileLayer.Center, swap.tx, swap.ty, available: true))
        {
            MoveInGrid(moving, swap.tx, swap.ty);
            moving.SetPosition(PositionOf(moving));
        }
        else
            return false;
        PerformMove();
        Start(HandleMatches(isHandleMatch: true, isPerformMove: true, [moving.GetCoord(), from], SettleAnyway));
        return true;
    }

    private void ChangePlaces(Tile a, Tile b)
    {
        ChangeCells(a, b);
        a.SetPosition(PositionOf(a));
        b.SetPosition(PositionOf(b));
    }
}
