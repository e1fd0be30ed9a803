/*
 * Chooses cells, blocks or colours by the row's target type and hands them to a DartBooster, which
 * ends the skill through Complete.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>Hits single pieces. The row's <c>actionValue</c> is both their number and the hits that each one takes.</summary>
public sealed class SkillActionDestroy : SkillActionOnTiles
{
    private BlockColor[] mBlockColor = [];
    private int mExplodeCount;

    protected override void InitOperationData()
    {
        // The number of wanted blocks for PastId, of cells for PastLoc, and otherwise actionValue.
        mExplodeCount = ChooseTiles();
        mBlockColor = [];
        // ChooseTiles leaves the cells empty for this type and for InputColor, so both are filled
        // in here.
        if (Row.targetMainType == SkillTargetType.MissionBlock)
            mTileIndx = GetMissionBlock(mExplodeCount);
        if (Row.targetMainType == SkillTargetType.InputColor)
            (mTileIndx, mBlockColor) = (SkillTargets.GetInputData(), SkillTargets.PickedColors);
    }

    protected override void OnOperationCallback(PuzzleBoard board)
    {
        var dart = new DartBooster();
        // Must precede TargetingDisplay, which marks the pieces that this call settles on.
        dart.SetResolveData(board, mTileIndx, mBlockIndex, mBlockColor, mExplodeCount, GetDamageEffectIndex());
        TargetingDisplay(dart.mExplosionTiles, () => dart.Resolve(board, Row.actionValue, Complete));
    }

    private static int[] GetMissionBlock(int count) =>
        Session.CurrentPhaseBoard is { } board ? new MissionBlockGuide().FoundTargetBlock(board, count).Cells() : [];
}
