using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Counts the hits that it still takes; each of them also leads it on to another look.</summary>
public sealed class VendingBlock : LargeBlock
{
    protected override int ShownShield => CurrentShield + 1;

    public override int GetTransitionRemainStep() => 0;

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        int rest = base.CalcExplodeDamage(hitCount, isBooster);
        if (rest > 0)
            return rest;

        MoveNextTransition(CurrentTransStep);
        OnDamage(BlockAnchor.Center);
        return 0;
    }
}
