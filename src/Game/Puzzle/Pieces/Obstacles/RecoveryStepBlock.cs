using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Goes back a step every few moves, unless it was hit in the meantime.</summary>
public sealed class RecoveryStepBlock : ObstacleBlock
{
    private bool mIgnoreRecovery;
    private int mCumulativeTurnCount;

    /// <summary>Whether so many moves are enough for a step back.</summary>
    public bool IsRecoverableCyclic(int turnCount) => turnCount >= TileData.intervalTurn;

    /// <summary>Whether it has a step to go back to, and wasn't hit since its last chance.</summary>
    public bool IsRecoverableTransition() => CurrentTransStep >= 2 && !mIgnoreRecovery;

    protected override void EnterService()
    {
        base.EnterService();
        (mIgnoreRecovery, mCumulativeTurnCount) = (false, 0);
        Listen(Board.GetEvent<LevelRearrangeEndEvent>(), OnLevelWasRearranged);
    }

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = base.CalcExplodeDamage(hitCount, isBooster);
        if (rest < 1)
            mIgnoreRecovery = true;
        return rest;
    }

    private void OnLevelWasRearranged(bool isPerformMove)
    {
        if (!isPerformMove || this.GetAvailableTile() is null || !IsRecoverableCyclic(++mCumulativeTurnCount))
            return;
        MoveRecoveryTransition();
        (mIgnoreRecovery, mCumulativeTurnCount) = (false, 0);
    }

    private void MoveRecoveryTransition()
    {
        if (!IsRecoverableTransition())
            return;
        PlayEffect(BoardEffects.RecoveryFx);
        SetTransitionAnimation(--CurrentTransStep, skipPlay: false);
    }
}
