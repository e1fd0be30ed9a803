using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Items: which pieces they can be aimed at, and the darkness behind their effects.</summary>
public sealed partial class PuzzleBoard
{
    public Tile? GetTopLayerTileForBooster(int x, int y) => CurrentPuzzleGrid?.GetTopLayerTileForBooster(x, y);

    public void OnBoosterActionMode(bool enable) { }

    /// <summary>Darkens the board, or lights it up again.</summary>
    public void DrawDarkScreen(bool draw) { }
}
