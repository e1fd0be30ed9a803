using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;

namespace Brambello.Game.Puzzle.Board;

// Not built yet: it only knows its boards.

/// <summary>The boards of a stage side by side, one for each phase, and the way from one to the next.</summary>
public sealed class PuzzleBoardScroller : Component
{
    /// <summary>From 1.</summary>
    public int CurrentPhaseNum { get; set; } = 1;

    /// <summary>Where the boards' cells lie around.</summary>
    public Vector3 WorldOffset { get; set; }

    public List<PuzzleBoard> PuzzleBoards { get; } = [];

    public PuzzleBoard? GetPhaseBoard(int phaseNum) => PuzzleBoards.IsInOfRange(phaseNum - 1) ? PuzzleBoards[phaseNum - 1] : null;

    public PuzzleBoard? GetCurPhaseBoard() => GetPhaseBoard(CurrentPhaseNum);

    public int GetPhaseTotalCount() => PuzzleBoards.Count;

    public bool IsLastPhase() => PuzzleBoards.Count > 0 && PuzzleBoards.Count == CurrentPhaseNum;

    public void SyncPositionFxPools(PuzzleBoard board) { }
}
