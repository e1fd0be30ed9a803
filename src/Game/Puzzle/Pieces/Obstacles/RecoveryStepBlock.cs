using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Goes back a step every few moves, unless it was hit in the meantime.</summary>
public sealed class RecoveryStepBlock : ObstacleBlock
{
    private bool mIgnoreRecovery;
    private int mCumulativeTurnCount;

    protected override void EnterService()
    {
        base.EnterService();
        (mIgnoreRecovery, mCumulativeTurnCount) = (false, 0);
        Listen(Board.GetEvent<LevelRearrangeEndEvent>(), OnLevelWasRearranged);
    }

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = base.CalcExplodeDamage(hitCount, isBooster);
        if (rest < 1) mIgnoreRecovery = true;
        return rest;
    }

    private void OnLevelWasRearranged(bool isPerformMove)
    {
        if (!isPerformMove || this.GetAvailableTile() is null || ++mCumulativeTurnCount < TileData.intervalTurn) return;
        MoveRecoveryTransition();
        (mIgnoreRecovery, mCumulativeTurnCount) = (false, 0);
    }

    private void MoveRecoveryTransition()
    {
        if (CurrentTransStep < 2 || mIgnoreRecovery) return;
        PlayEffect(BoardEffects.RecoveryFx);
        SetTransitionAnimation(--CurrentTransStep, skipPlay: false);
    }
}
