using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces;

/// <summary>Lies over a piece and holds it, every other move. A hit turns it too.</summary>
public sealed class LockTransformBlock : ObstacleBlock
{
    private const int OPEN_STEP = 2;
    private const double ChangeTime = 0.2;

    public bool IsOpen() => CurrentTransStep == OPEN_STEP;

    public override bool IsMoveable() => IsOpen();

    public override bool IsMatchCheck() => base.IsMatchCheck() && IsOpen();

    public override int MoveNextTransition(int step)
    {
        if (!IsFinalTransition()) return base.MoveNextTransition(step);
        ShowPosition(1);
        return 1;
    }

    public override void Create(PuzzleBoard board, int x, int y, int index, int group, int shield, TileLayer layer)
    {
        base.Create(board, x, y, index, group, shield, layer);
        if (board.CurrentLevel?.GetTile(layer, x, y) is LockTransformTile { startStep: > 0 and var start } && TileData.transitionAnimStep.IsAny())
            ShowPosition((start - 1) % TileData.transitionAnimStep.Length + 1);
        board.GetEvent<LevelRearrangePostEvent>()?.Add(OnLevelPostRearranged);
    }

    public override void Destroy(bool isExplosion, bool isScore)
    {
        if (IsDestroyed()) return;
        StopListening();
        base.Destroy(isExplosion, isScore);
    }

    public override void Reset()
    {
        if (IsDestroyed()) return;
        StopListening();
        base.Reset();
    }

    /// <summary>What it shows there is what it is: 1 closed, 2 open.</summary>
    private void ShowPosition(int position)
    {
        CurrentTransStep = TileData.GetTransitionAnimStep(position) is > 0 and var shown ? shown : 1;
        SetTransitionAnimation(CurrentTransStep, skipPlay: false);
    }

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (!isPerformMove) return;
        Board.HoldFor(this, ChangeTime, static () => { });
        MoveNextTransition(1);
        Board.ReserveApplyGravity();
    }

    private void StopListening() => Board.GetEvent<LevelRearrangePostEvent>()?.Remove(OnLevelPostRearranged);
}
