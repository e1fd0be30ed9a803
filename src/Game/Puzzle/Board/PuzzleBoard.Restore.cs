namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Saving a running board, and going on with it.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>False without a level.</summary>
    public bool SaveLevelCache(LevelCache cache) => false;

    /// <summary>False, with nothing built, when there is no such level.</summary>
    public bool LoadLevelFromCache(LevelCache cache) => false;
}
