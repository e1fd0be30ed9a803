using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>A lock over a piece. It opens or closes after every move, and with every hit.</summary>
public sealed class LockTransformBlock : ObstacleBlock
{
    private const int CLOSE_STEP = 1, OPEN_STEP = 2;
    private const double ChangeTime = 0.2;

    public bool IsOpen() => CurrentTransStep == OPEN_STEP;

    public override bool IsMoveable() => IsOpen();

    public override bool IsMatchCheck() => base.IsMatchCheck() && IsOpen();

    public override int MoveNextTransition(int step)
    {
        if (!IsFinalTransition())
            return base.MoveNextTransition(step);
        ShowPosition(1);
        return 1;
    }

    protected override void EnterService()
    {
        base.EnterService();
        if (Board.CurrentLevel?.GetTile(LayerType, mX, mY) is LockTransformTile { startStep: > 0 and var start } && TileData.transitionAnimStep.IsAny())
            ShowPosition((start - 1) % TileData.transitionAnimStep.Length + 1);
        Listen(Board.GetEvent<LevelRearrangePostEvent>(), OnLevelPostRearranged);
    }

    /// <summary>Takes the step that its row names for this position: 1 is closed, 2 is open.</summary>
    private void ShowPosition(int position)
    {
        CurrentTransStep = TileData.GetTransitionAnimStep(position) is > 0 and var shown ? shown : CLOSE_STEP;
        SetTransitionAnimation(CurrentTransStep, skipPlay: false);
    }

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (!isPerformMove)
            return;

        Board.HoldFor(this, ChangeTime, static () => { });
        MoveNextTransition(1);
        Board.ReserveApplyGravity();
    }
}
