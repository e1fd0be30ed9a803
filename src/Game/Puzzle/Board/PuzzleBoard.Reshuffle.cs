using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Hints, and new colours when no move is left.</summary>
public sealed partial class PuzzleBoard
{
    private readonly Routine? levelRegenRoutine = null;

    public bool IsLevelRegening => levelRegenRoutine is not null;

    public bool IsNeedRegenLevel() => CurrentSuggest?.IsPossibleRandomMatch(true) == false;

    public void RequestRegenLevel() => CurrentPuzzleStage?.StartRegenLevel();

    /// <summary>Shows a hint: the pieces with the direction in which each plays it.</summary>
    public void OnSuggestedMatch(IReadOnlyDictionary<Tile, Tables.BlockAnchor> match) { }

    public void OnStartRegenLevel(Action? completion, bool isBooster, int effect) { }

    public void OnStopRegenLevel() { }

    public void OnEndRegenLevel() { }
}
