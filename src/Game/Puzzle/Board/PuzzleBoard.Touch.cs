using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>Touches: taps, swaps, moves into empty cells.</summary>
public sealed partial class PuzzleBoard
{
    private bool isDragHandling, isNudgeHandling;

    /// <summary>The piece under the finger since it came down.</summary>
    private readonly Tile? selectedTileObject = null;

    /// <summary>Every frame, while the stage hands touches on.</summary>
    public void HandleInput() => _ = selectedTileObject;

    /// <summary>A tapped piece explodes as a move.</summary>
    public void HandleSelected(Tile tile) { }

    /// <summary>Charges a move.</summary>
    public void PerformMove() { }

    /// <summary>Makes the best move by itself, without animations.</summary>
    public void SimulatorInput() => _ = comboDetector;
}
