using Brambello.Engine.Hosting;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;

namespace Brambello.Game.Tools.Simulator.Player;

/// <summary>
/// Plays any board the way people do: it notices a few of the possible moves and makes the one that helps the goals most.
/// It never looks at the limit, so plays without one tell how often each limit is enough.
/// </summary>
public sealed class AutoPlayer
{
    private readonly ComboDetector combos = new();
    private MoveWorth? worth;

    /// <summary>How many moves it draws before it chooses. This is its skill.</summary>
    public int MovesNoticed { get; set; } = 6;

    /// <summary>Makes one move. Returns false when the board takes no input or has no move.</summary>
    public bool Play(PuzzleBoard board) => Choose(board) is { } swap && board.PerformSwap(swap);

    /// <summary>The move that it would make. The board stays as it is.</summary>
    public Swap? Choose(PuzzleBoard board)
    {
        if (!board.CurrentlyHandleInput || board.CurrentSuggest is not { } suggest)
            return null;

        var swaps = UsableSwaps(suggest);
        if (swaps.Count == 0)
            return null;

        worth ??= new();
        worth.Look(board);
        Swap? best = null;
        float bestWorth = float.NegativeInfinity;
        for (int i = 0; i < MovesNoticed; i++)
        {
            var noticed = swaps[RandomSource.Instance.Next(0, swaps.Count)];
            float noticedWorth = worth.Of(noticed);
            if (noticedWorth <= bestWorth)
                continue;
            best = noticed;
            bestWorth = noticedWorth;
        }

        return best;
    }

    private List<Swap> UsableSwaps(PuzzleSuggest suggest)
    {
        // Pieces that act after a move may have changed the board since its last search.
        suggest.OnDetectPossibleSwaps();
        var swaps = suggest.GetMatchableColorSwaps();
        foreach (var swap in suggest.GetMatchableSpecialSwaps())
        {
            // A finger can swap a special only into a combo. Else it can tap it.
            if (swap is { tileA: { } special, tileB: { } partner } && combos.GetCombo(partner, special) is not null)
                swaps.Add(swap);
            else if (swap.tileA.IsBlockSelectExplode())
                swaps.Add(new() { tileA = swap.tileA });
        }

        return swaps;
    }
}
