using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Saving a running board, and going on with it.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Writes the board into a record; returns false without a level.</summary>
    public bool SaveLevelCache(LevelCache cache)
    {
        if (CurrentLevel is not { } level)
            return false;

        cache.Reset();
        (cache.id, cache.phaseNum) = (level.id, CurrentPuzzleScroller?.CurrentPhaseNum ?? 0);
        cache.consecutiveCascades = consecutiveCascades;
        cache.turnAccumulNumber = CurrentTurnAccumulNumber;
        cache.emptyTileAccumulCount = CurrentEmptyTileAccumulCount;
        CurrentPuzzleGrid?.OnSaveLevelCache(cache);
        return true;
    }

    /// <summary>Builds the board as it was saved. Returns false, with nothing built, when there is no such level.</summary>
    public bool LoadLevelFromCache(LevelCache cache)
    {
        if (CurrentPuzzleGrid is not { } grid)
            return false;

        CloseLevel();
        if ((CurrentLevel = LevelFile.Load(cache.id)) is null)
            return false;

        consecutiveCascades = cache.consecutiveCascades;
        CurrentTurnAccumulNumber = cache.turnAccumulNumber;
        CurrentEmptyTileAccumulCount = cache.emptyTileAccumulCount;
        PrepareLevel();
        if (!grid.OnLoadedLevelFromCache(pooling: true, CurrentPuzzleScroller?.WorldOffset ?? default, cache))
            return false;

        OpenLevel();
        CurrentSuggest?.OnDetectPossibleSwaps();
        return true;
    }
}
