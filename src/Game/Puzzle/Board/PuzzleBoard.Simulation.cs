using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The board plays by itself.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Makes the best move by itself, without animations: specials first, then matches. Without a move it asks for new colours.</summary>
    public void SimulatorInput()
    {
        if (CurrentSuggest is not { } suggest || SimulateSpecial(suggest) || SimulateMatch(suggest)) return;
        suggest.OnDetectPossibleSwaps();
        suggest.StartSuggestedMatch(0);
    }

    private static IEnumerable<Swap> BestFirst(List<Swap> swaps) => swaps.OrderBy(static swap => swap.priority).Reverse();

    private bool SimulateSpecial(PuzzleSuggest suggest)
    {
        foreach (var swap in BestFirst(suggest.GetMatchableSpecialSwaps()))
        {
            if (swap.tileB.GetAvailableTile() is null && swap.tileA?.IsSelectExplode() != true) continue;
            var (acting, other) = swap.tileA is SpecialBlock ? (swap.tileA, swap.tileB) : (swap.tileB, swap.tileA);
            if (acting is null) continue;
            bool isPair = other is not null && swap.priority > 0;
            if (isPair && SimulateCombo(acting, other!)) return true;
            if (isPair) ChangePlaces(acting, other!);
            else if (!acting.IsSelectExplode()) continue;
            PuzzleServices.Instance.CountPerformedBomb();
            HandleSelected(acting);
            return true;
        }
        return false;
    }

    private bool SimulateCombo(Tile acting, Tile other)
    {
        if (comboDetector.GetCombo(other, acting) is not { } combo) return false;
        var grid = CurrentPuzzleGrid!;
        int to = grid.FindTileIndex(TileLayer.Center, other), from = grid.FindTileIndex(TileLayer.Center, acting);
        acting.SetPosition(grid.GetTilePos(to)!.Value);
        if (combo.Swapping(this, to, from)) other.SetPosition(grid.GetTilePos(from)!.Value);
        PuzzleServices.Instance.CountPerformedBomb();
        PerformMove();
        combo.Resolve(this);
        return true;
    }

    private bool SimulateMatch(PuzzleSuggest suggest)
    {
        foreach (var swap in BestFirst(suggest.GetMatchableColorSwaps()))
        {
            var (moving, partner) = swap.tileA is ColorBlock ? (swap.tileA, swap.tileB) : (swap.tileB, swap.tileA);
            if (moving is null) continue;
            int from = moving.GetCoord(), to;
            if (partner is not null)
            {
                to = partner.GetCoord();
                ChangePlaces(moving, partner);
            }
            else if (swap.isEmptySwap() && IsEmptyTile(TileLayer.Center, swap.tx, swap.ty, true))
            {
                to = CurrentLevel!.GetCoord(swap.tx, swap.ty);
                MoveInGrid(moving, swap.tx, swap.ty);
                moving.SetPosition(PositionOf(moving));
            }
            else continue;
            PerformMove();
            Start(HandleMatches(true, true, [to, from], SettleAnyway));
            return true;
        }
        return false;
    }

    private void ChangePlaces(Tile a, Tile b)
    {
        ChangeCells(a, b);
        a.SetPosition(PositionOf(a));
        b.SetPosition(PositionOf(b));
    }
}
