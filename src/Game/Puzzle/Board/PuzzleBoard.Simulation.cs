namespace Brambello.Game.Puzzle.Board;

/// <summary>The board plays by itself.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Makes the best move by itself, without animations.</summary>
    public void SimulatorInput() { }
}
