namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Pieces that are collected when the board has settled, and the marks of live events.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>True when something was collected.</summary>
    public bool HandleCollectResolves(bool isPerformMove) => false;

    public void SetCollectEventId() { }

    public void SetCollectEventTiles() { }

    public void ReplaceCollectEvent(int replaceCount) { }

    public void DisableCollectEvent() { }

    public bool IsValidCollectEvent() => CurrentCollectEventId > 0;
}
