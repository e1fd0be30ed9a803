/*
 * Copies the board into its own grid, has the search try moves there, and keeps the results as
 * swaps in two lists, one for specials and one for the rest. Level and phase events either empty
 * those lists or search again and start a timed routine. When its wait is over, the routine checks
 * the stored swaps against a fresh reading of the board, puts one move into SuggestedMatch, and
 * asks for the level to be regenerated when none is left. Initialize has to run before all of
 * this, because it supplies the board and ties the probe and the search to the same grid that the
 * filters read.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Knows the moves that are possible, and shows one when the player waits.</summary>
public sealed class PuzzleSuggest : Component
{
    private const float UsualDelay = 1.5f;

    /// <summary>Seconds in which the pieces alone show the move, before their cells glow too.</summary>
    private const double GlowDelay = 4;

    private readonly MatchGrid grid = new();
    private readonly HintLights lights = new();
    private PuzzleBoard mPuzzleBoard = null!;
    private MatchProbe probe = null!;
    private MoveSearch search = null!;
    private Routine? mSuggestedMatchRoutine;

    /// <summary>The swaps that the last search found.</summary>
    public List<Swap> PossibleColorSwaps { get; } = [];

    public List<Swap> PossibleSpecialSwaps { get; } = [];

    /// <summary>The pieces of the hint that is shown, each with the direction in which it plays.</summary>
    public Dictionary<Tile, BlockAnchor> SuggestedMatch { get; } = [];

    public void Initialize(PuzzleBoard board)
    {
        mPuzzleBoard = board;
        probe = new(grid);
        search = new(grid, probe);
    }

    public void OnLoadedLevel() => Forget();

    public void OnClosedLevel() => Forget();

    /// <summary>
    /// Starts the wait without searching, so the hint draws on the swaps that are already in the
    /// lists.
    /// </summary>
    public void OnStartGame() => StartSuggestedMatch(delay: 0);

    public void OnEndGame() => Forget();

    public void OnContinueGame() => SearchAndWait();

    public void OnStartPhase(int phaseNum)
    {
        // Phase 1 neither searches nor restarts the wait.
        if (phaseNum > 1)
            SearchAndWait();
    }

    public void OnEndPhase() => Forget();

    public void OnLevelWasRearranged() => SearchAndWait();

    public void OnEndRegenLevel() => SearchAndWait();

    public void OnDetectPossibleSwaps() => DetectPossibleSwaps();

    /// <summary>Searches the board for possible moves.</summary>
    public void DetectPossibleSwaps()
    {
        PossibleColorSwaps.Clear();
        PossibleSpecialSwaps.Clear();
        ReadBoard();
        search.Search();
        foreach (var move in search.Moves)
        {
            // A move into an empty cell keeps only the target's coordinates and leaves tileB
            // unset. A special's tileB is set only at a priority above 0: at 3 the swap names both
            // pieces, at 0 just the special itself.
            var swap = new Swap { tileA = mPuzzleBoard.GetCenterTile(move.X, move.Y), priority = move.Priority };
            if (move.Kind == MoveKind.IntoEmpty)
                (swap.tx, swap.ty) = (move.ToX, move.ToY);
            else if (move.Kind == MoveKind.Exchange || move.Priority > 0)
                swap.tileB = mPuzzleBoard.GetCenterTile(move.ToX, move.ToY);
            (move.Kind == MoveKind.Special ? PossibleSpecialSwaps : PossibleColorSwaps).Add(swap);
        }
    }

    /// <summary>Whether the last search found that these two match when they change places.</summary>
    public bool IsPossibleColorSwaps(Tile? a, Tile? b)
    {
        // Tries the pair both ways round, because an exchange is stored with the matching piece
        // first, whichever piece the caller names first. Empty swaps are skipped, as their unset
        // tileB would equal a null argument.
        foreach (var swap in PossibleColorSwaps)
            if (!swap.isEmptySwap() && ((swap.tileA == a && swap.tileB == b) || (swap.tileA == b && swap.tileB == a)))
                return true;
        return false;
    }

    /// <summary>Whether any move can be made.</summary>
    public bool IsPossibleRandomMatch(bool searchFirst)
    {
        // Without a new search the stored swaps are still filtered against the present board, so
        // moves that have become impossible do not count.
        if (searchFirst)
            OnDetectPossibleSwaps();
        return GetMatchableSpecialSwaps().Count > 0 || GetMatchableColorSwaps().Count > 0;
    }

    /// <summary>Lists the found moves with specials that can still be made.</summary>
    public List<Swap> GetMatchableSpecialSwaps() => Usable(PossibleSpecialSwaps, swap => swap.tileA.IsBlockSwapMatchable()
        && (swap.tileA.IsBlockSelectExplode() || (swap.tileB.IsBlockSwapMatchable() && IsSwapable(swap.tileA, swap.tileB))));

    /// <summary>Lists the found moves with colour blocks that can still be made.</summary>
    public List<Swap> GetMatchableColorSwaps() => Usable(PossibleColorSwaps, swap => swap.isEmptySwap()
        ? swap.tileA.IsBlockSwapMatchable() && grid.IsEnterable(swap.tileA.mX, swap.tileA.mY, swap.tx, swap.ty)
        : swap.tileA.IsBlockMoveable() && swap.tileB.IsBlockMoveable() && (swap.tileA.IsMatchable() || swap.tileB.IsMatchable())
            && IsSwapable(swap.tileA, swap.tileB));

    /// <param name="delay">The wait in seconds, or 0 for the usual one.</param>
    public void StartSuggestedMatch(float delay)
    {
        StopSuggestedMatch();
        // A delay of 0 becomes 1.5 seconds. A negative one, such as -1, is passed on unchanged and
        // makes the routine skip its wait.
        mSuggestedMatchRoutine = Start(SuggestedMatchRoutine(Math.Abs(delay) < 1e-6f ? UsualDelay : delay));
    }

    public void StopSuggestedMatch()
    {
        // The routine is stopped before the hint is cleared, so that it cannot light the pieces
        // again afterwards.
        Stop(mSuggestedMatchRoutine);
        mSuggestedMatchRoutine = null;
        ClearSuggestedMatch();
    }

    public void ClearSuggestedMatch()
    {
        // The pieces are reset before the dictionary is emptied, since its keys name the ones to
        // reset.
        foreach (var tile in SuggestedMatch.Keys)
            tile.GetAvailableTile()?.PlayAnimation(BlockAnimType.Reset, BlockAnchor.Left);
        SuggestedMatch.Clear();
        lights.Hide();
    }

    public bool ContainsSuggestedMatch(int x, int y)
    {
        foreach (var tile in SuggestedMatch.Keys)
            if (tile.GetAvailableTile()?.EqualCoord(x, y) == true)
                return true;
        return false;
    }

    private void Forget()
    {
        // A pending routine has to end here as well: with both lists empty it would find no move
        // and request a regenerated level.
        StopSuggestedMatch();
        PossibleColorSwaps.Clear();
        PossibleSpecialSwaps.Clear();
    }

    private void SearchAndWait()
    {
        OnDetectPossibleSwaps();
        StartSuggestedMatch(delay: 0);
    }

    private void ReadBoard() => mPuzzleBoard.CurrentPuzzleGrid?.Read(grid);

    private List<Swap> Usable(List<Swap> swaps, Predicate<Swap> usable)
    {
        // The filters ask the grid about swapping and entering, so it must show the board as it is
        // now. FindAll builds a new list and leaves the stored swaps alone.
        ReadBoard();
        return swaps.FindAll(usable);
    }

    private bool IsSwapable(Tile a, Tile b) => grid.IsSwapable(a.mX, a.mY, b.mX, b.mY);

    private IEnumerator<Wait> SuggestedMatchRoutine(float delay)
    {
        if (delay > 0)
            yield return delay;
        // The highlight methods use Add, which throws for a piece that is already a key, so they
        // need an empty dictionary.
        ClearSuggestedMatch();
        if (mPuzzleBoard.CurrentlyAwarding)
            yield break;

        // A refused swap or an open window puts the hint off: nothing would ask for it again.
        yield return Wait.Until(() => mPuzzleBoard.TakesMove);
        // Colour moves are tried only when no special can be played.
        if (!HighlightSpecialTileMatch() && !HighlightColorTileMatch())
        {
            mPuzzleBoard.RequestRegenLevel();
            yield break;
        }

        mPuzzleBoard.OnSuggestedMatch(SuggestedMatch);
        yield return GlowDelay;
        lights.Show(mPuzzleBoard, SuggestedMatch.Keys);
    }

    private bool HighlightSpecialTileMatch()
    {
        // The highest priority wins, and among equals the one found first.
        if (GetMatchableSpecialSwaps().MaxBy(static swap => swap.priority) is not { tileA: { } a } best)
            return false;

        // Two pieces point at each other; a special without a partner plays in place.
        if (best.tileB.GetAvailableTile() is { } b)
        {
            SuggestedMatch.Add(a, a.GetDirection(b.mX, b.mY));
            SuggestedMatch.Add(b, b.GetDirection(a.mX, a.mY));
        }
        else
            SuggestedMatch.Add(a, BlockAnchor.Center);
        return true;
    }

    /// <summary>Shows the piece that moves and those that it will match with.</summary>
    private bool HighlightColorTileMatch()
    {
        var cells = new List<int>();
        foreach (var swap in GetMatchableColorSwaps().OrderByDescending(static swap => swap.priority))
        {
            var piece = swap.tileA!;
            var (toX, toY) = swap.tileB is { } other ? (other.mX, other.mY) : (swap.tx, swap.ty);
            // Tries the move on the grid alone to learn which cells would match. The second swap
            // must come before the loop goes on, or the next candidate would be probed on a
            // changed grid.
            grid.Swap(piece.mX, piece.mY, toX, toY);
            bool matches = probe.HasMatch(toX, toY, out _, cells);
            grid.Swap(piece.mX, piece.mY, toX, toY);
            if (!matches)
                continue;

            SuggestedMatch.Add(piece, piece.GetDirection(toX, toY));
            // A cell index is row times width plus column: at width 9, cell 31 is column 4, row 3.
            // TryAdd keeps the direction given to the moving piece if that piece turns up again.
            foreach (int cell in cells)
                if (mPuzzleBoard.GetCenterTile(cell % grid.Width, cell / grid.Width) is { } matched)
                    SuggestedMatch.TryAdd(matched, BlockAnchor.Center);
            return true;
        }

        return false;
    }
}
