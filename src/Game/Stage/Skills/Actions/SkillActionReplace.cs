/*
 * Describes the pieces to turn in a ReplaceData, built in one of three ways: from wanted blocks,
 * from cells or from pieces already drawn. The choice is made when the step is entered, and the
 * booster reads it only after the shows. A target type without a case gives the default value.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Skills.Actions;

/// <summary>Turns <c>actionValue</c> pieces into other blocks of their own type.</summary>
public sealed class SkillActionReplace : SkillAction
{
    private ReplaceData mTempReplaceData;

    protected override void InitOperationData() => mTempReplaceData = Row.targetMainType switch
    {
        SkillTargetType.InputId or SkillTargetType.InputLoc => OfWantedBlocks(SkillTargets.GetInputData()),
        SkillTargetType.PastId => OfWantedBlocks(cells: null),
        SkillTargetType.PastLoc => OfCells(SkillTargets.GetInputData()),
        SkillTargetType.RandomBlock when Row.targetSubType == SkillTargetSubType.BaseId => OfWantedBlocks(cells: null),
        SkillTargetType.RandomBlock => OfTiles(SkillTargets.DrawOfType(Wrapped, Row.actionValue, colorCheck: true)),
        SkillTargetType.MinBlock => OfTiles(SkillTargets.DrawOfColor(isMax: false, Row.actionValue, colorCheck: true)),
        SkillTargetType.MaxBlock => OfTiles(SkillTargets.DrawOfColor(isMax: true, Row.actionValue, colorCheck: true)),
        _ => default,
    };

    protected override void OnOperationCallback(PuzzleBoard board)
    {
        var replace = new ReplaceBooster();
        // Comes first, since the targeting show marks the pieces found here.
        replace.SetResolveData(board, mTempReplaceData, GetDamageEffectIndex());
        TargetingDisplay(replace.mReplaceTileObjects, () => replace.Resolve(board, Complete));
    }

    private ReplaceData OfWantedBlocks(int[]? cells)
    {
        int[] blocks = SkillTargets.WantedBlocks(Wrapped);
        var types = blocks.Select(static block => GameTableManager.GetNullableData<BlockData>(block)?.type ?? BlockType.Empty);
        // Except also drops repeats, so two blocks of one type give that type once. A block
        // without a row counts as Empty and adds no type, though it stays in the list of blocks.
        return new([.. types.Except([BlockType.Empty, BlockType.Hole])], Row.actionValue, cells, blocks, actionId: null);
    }

    private static ReplaceData OfCells(int[] cells)
    {
        List<Tile> tiles = [];
        if (Session.CurrentPhaseBoard is not { CurrentLevel: { } level } board)
            return default;

        // Cells off the level or without an available piece are passed over, so four cells with
        // one such gap give three pieces.
        foreach (int cell in cells)
            if (level.GetCoordToXY(cell) is var (x, y))
                tiles.AddNotNull(board.GetCenterAvailableTile(x, y));
        return OfTiles(tiles);
    }

    /// <summary>
    /// The count is that of the pieces found, not actionValue: if five were asked for and three
    /// drawn, it is 3.
    /// </summary>
    private static ReplaceData OfTiles(List<Tile> tiles) => new(tiles.Types(), tiles.Count, tiles.Cells(), blockIndex: null, actionId: null);
}
