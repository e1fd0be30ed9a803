using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Skills;

/// <summary>The pieces that a skill's row names as its targets: those that the player may pick, and those that are drawn for him.</summary>
internal static class SkillTargets
{
    /// <summary>Lists the cells that were picked, in that order.</summary>
    public static int[] GetInputData() => [.. Picked.Select(static picked => picked.mTileIndex)];

    /// <summary>The colours of the picked pieces, each once. A piece that is no colour block counts as <see cref="BlockColor.None"/>.</summary>
    public static BlockColor[] PickedColors =>
        [.. Picked.Select(static picked => picked.mTouchObject?.Get<ColorBlock>()?.color ?? BlockColor.None).Distinct()];

    private static List<EventSkillData> Picked => SkillManager.Instance.GetSkillInputData();

    private static PuzzleBoard? Board => PuzzleStageManager.Instance.CurrentPhaseBoard;

    public static void Pick(Tile tile) => SkillManager.Instance.AddInputData(new(tile.TileData.index, tile.GetCoord(), tile.Node.Position, tile.Node));

    /// <summary>Whether the player may pick this piece.</summary>
    public static bool Allows(SkillWappingTable skill, Tile tile)
    {
        if (tile.LayerType is TileLayer.Lowest or TileLayer.Lower)
            return false;
        if (skill.table.action == SkillActionType.Replace && tile.GetBlockType() == BlockType.Normal && !tile.Board.IsAvailableColor(tile))
            return false;

        return (skill.targetId ?? []).Any(id => skill.table.targetSubType switch
        {
            SkillTargetSubType.BlockMainType => IsOfType(tile, (BlockType)id),
            SkillTargetSubType.BlockSubType => tile.GetBlockSubType() == (BlockSubType)id,
            SkillTargetSubType.BaseId => IsOfFamily(tile, id),
            _ => false,
        });
    }

    /// <summary>Lists the blocks of which an action takes more when its cells are not enough.</summary>
    public static int[] WantedBlocks(SkillWappingTable skill) => skill.table.targetMainType switch
    {
        SkillTargetType.InputId or SkillTargetType.InputLoc or SkillTargetType.PastId => [.. Picked.Select(static picked => picked.mBlockIndex)],
        SkillTargetType.RandomBlock when skill.table.targetSubType == SkillTargetSubType.BaseId => skill.targetId ?? [],
        _ => [],
    };

    /// <summary>Draws among the uppermost pieces of the row's types or sub types.</summary>
    /// <param name="colorCheck">Whether to draw only pieces in a colour of the level.</param>
    public static List<Tile> DrawOfType(SkillWappingTable skill, int count, bool colorCheck)
    {
        int[] ids = skill.targetId ?? [];
        var tiles = skill.table.targetSubType switch
        {
            SkillTargetSubType.BlockMainType => Board?.CollectTopLayerTilesByTypes(Array.ConvertAll(ids, static id => (BlockType)id), colorCheck),
            SkillTargetSubType.BlockSubType => Board?.CollectTopLayerTilesBySubTypes(Array.ConvertAll(ids, static id => (BlockSubType)id), colorCheck),
            _ => null,
        };
        return Draw(tiles, count);
    }

    /// <summary>Draws among the colour blocks of the commonest colour, or of the rarest.</summary>
    public static List<Tile> DrawOfColor(bool isMax, int count, bool colorCheck) =>
        Draw(Board?.CollectTopLayerTilesByTypesMinMax([BlockType.Normal], isMax, colorCheck), count);

    public static List<Tile> Draw(IEnumerable<Tile>? candidates, int count)
    {
        List<Tile> tiles = [.. candidates ?? []];
        tiles.ShuffleRandom();
        return [.. tiles.Take(count)];
    }

    public static int[] Cells(this IEnumerable<Tile> tiles) => [.. tiles.Select(static tile => tile.GetCoord())];

    /// <summary>Lists the types of the pieces, each once, in the order of their first piece.</summary>
    public static BlockType[] Types(this IEnumerable<Tile> tiles) => [.. tiles.Select(static tile => tile.GetBlockType()).Distinct()];

    private static bool IsOfType(Tile tile, BlockType type) => tile.GetBlockType() == type && type switch
    {
        BlockType.Special or BlockType.Rainbow or BlockType.Obstacle => true,
        BlockType.Normal => FindCenter(tile) is not null,
        _ => false,
    };

    private static bool IsOfFamily(Tile tile, int baseId) => GameTableManager.GetNullableData<BlockData>(baseId)?.layer switch
    {
        TileLayer.Upper => tile.BaseID == baseId,
        TileLayer.Center => FindCenter(tile)?.BaseID == baseId,
        _ => false,
    };

    /// <summary>Returns the piece of the centre layer that a tap reaches: the tapped one, or the one below a cover that lets it match.</summary>
    private static Tile? FindCenter(Tile tile) => tile.LayerType switch
    {
        TileLayer.Center => tile,
        TileLayer.Upper when tile.TileData.matchCheck == 1 => tile.Board.GetCenterAvailableTile(tile.mX, tile.mY),
        _ => null,
    };
}
