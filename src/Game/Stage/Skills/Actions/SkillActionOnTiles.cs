using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>An action on single pieces: on those in some cells and, until there are enough, on any of some blocks.</summary>
public abstract class SkillActionOnTiles : SkillAction
{
    protected int[] mTileIndx = [], mBlockIndex = [];

    /// <summary>Chooses the cells and blocks, and returns how many pieces are enough.</summary>
    protected int ChooseTiles()
    {
        mTileIndx = Row.targetMainType switch
        {
            SkillTargetType.InputId or SkillTargetType.InputLoc or SkillTargetType.PastLoc => SkillTargets.GetInputData(),
            SkillTargetType.RandomBlock => GetRandomTileIndex(),
            SkillTargetType.MinBlock or SkillTargetType.MaxBlock => GetMinMaxTileIndex(isMax: Row.targetMainType == SkillTargetType.MaxBlock),
            _ => [],
        };
        mBlockIndex = SkillTargets.WantedBlocks(Wrapped);

        return Row.targetMainType switch
        {
            SkillTargetType.PastId => mBlockIndex.Length,
            SkillTargetType.PastLoc => mTileIndx.Length,
            _ => Row.actionValue,
        };
    }
}
