using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>Lets pieces take more hits. The row's <c>actionValue</c> is both their number and the hits that each one gains.</summary>
public sealed class SkillActionShield : SkillActionOnTiles
{
    private int mShieldCount, mLife;

    protected override void InitOperationData()
    {
        mShieldCount = ChooseTiles();
        mLife = Row.actionValue;
    }

    protected override void OnOperationCallback(PuzzleBoard board)
    {
        var shield = new ShieldBooster();
        shield.SetResolveData(board, mTileIndx, mBlockIndex, mShieldCount);
        TargetingDisplay(shield.mShieldTiles, () => shield.Resolve(mLife, GetDamageEffectIndex(), Complete));
    }
}
