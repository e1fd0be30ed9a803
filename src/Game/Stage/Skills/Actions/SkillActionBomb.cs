using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>Hits the explode range <c>actionValue</c> around some cells, <c>targetCount</c> times. Without a cell of its own it takes random ones.</summary>
public sealed class SkillActionBomb : SkillAction
{
    private int[] mInputTileArray = [];

    protected override void InitOperationData() => mInputTileArray = Row.targetMainType switch
    {
        SkillTargetType.InputLoc or SkillTargetType.PastLoc => SkillTargets.GetInputData(),
        SkillTargetType.RandomBlock => GetRandomTileIndex(),
        SkillTargetType.MinBlock or SkillTargetType.MaxBlock => PickOfColor(isMax: Row.targetMainType == SkillTargetType.MaxBlock),
        _ => [],
    };

    protected override void OnOperationCallback(PuzzleBoard board)
    {
        if (mInputTileArray.Length == 0)
            mInputTileArray = GetRandomTileIndex();
        var bomb = new BombBooster();
        bomb.SetResolveData(board, mInputTileArray, Row.actionValue, GetDamageEffectIndex());
        TargetingDisplay(bomb.mExplosionTiles, () => bomb.Resolve(board, Row.targetCount, Complete));
    }

    /// <summary>Draws pieces of one colour. They count as picked, so that the show plays on them.</summary>
    private int[] PickOfColor(bool isMax)
    {
        foreach (var tile in SkillTargets.DrawOfColor(isMax, Row.targetCount, colorCheck: false))
            SkillTargets.Pick(tile);
        return SkillTargets.GetInputData();
    }
}
