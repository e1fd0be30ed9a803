using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Lists of pieces for items and for pieces that look for a target. The colour check keeps only colours of the level.</summary>
public sealed partial class PuzzleBoard
{
    public bool IsAvailableColor(BlockColor color) => color != BlockColor.None && CurrentLevel?.IsAvailableColor(color) == true;

    public bool IsAvailableColor(Tile? tile) => IsAvailableColor(tile.GetMatchBlockColor());

    /// <summary>Finds pieces on the centre layer; returns null for types that are no pieces.</summary>
    public List<Tile>? CollectTilesByType(BlockType type) =>
        type is BlockType.Empty or BlockType.Hole ? null : Collect(CenterLayer, tile => tile.GetBlockType() == type);

    public List<Tile> CollectTopLayerTilesByTypes(BlockType[] types, bool colorCheck) =>
        CollectTop(tile => types.Contains(tile.GetBlockType()), colorCheck);

    public List<Tile> CollectTopLayerTilesBySubTypes(BlockSubType[] types, bool colorCheck) =>
        CollectTop(tile => types.Contains(tile.GetBlockSubType()), colorCheck);

    public List<Tile> CollectTopLayerTilesByColor(BlockColor[] colors, bool colorCheck) =>
        CollectTop(tile => colors.Contains(tile.TileData.color), colorCheck);

    public List<Tile> CollectTopLayerTilesByID(int block) => CollectTop(tile => tile.BlockID == block, colorCheck: false);

    /// <summary>Finds the pieces of a block, on its layer only.</summary>
    /// <param name="byBase">Whether to find its whole family.</param>
    public List<Tile> CollectTilesByID(int block, bool byBase) => GameTableManager.Instance.GetBlockData(block) is { } row
        ? Collect(GetLayer(row.layer), tile => tile.BlockID == block || (byBase && tile.BaseID == block))
        : [];

    /// <param name="includeOthers">Whether to find blocks that only show the colour at present, too.</param>
    public List<Tile> CollectTilesByColor(BlockColor color, bool includeOthers)
    {
        var tables = GameTableManager.Instance;
        if (tables.GetBlockDataByColor(color) is not { } row)
            return [];

        var found = Collect(GetLayer(row.layer), tile => tile.BlockID == row.index);
        if (includeOthers && tables.GetColorChanageBlockData() is { } changing)
            found.AddRangeNotContains(Collect(GetLayer(changing.layer), tile => tile.GetBlockColor() == color));
        return found;
    }

    /// <summary>Finds the pieces of the colour that has the fewest of them, or the most; of equals it takes the first colour.</summary>
    public List<Tile> CollectTopLayerTilesByTypesMinMax(BlockType[] types, bool largest, bool colorCheck)
    {
        List<Tile> taken = [];
        foreach (var group in CollectTopLayerTilesByTypes(types, colorCheck).GroupBy(static tile => tile.GetMatchBlockColor()))
        {
            var tiles = group.ToList();
            if (taken.Count == 0 || (largest ? tiles.Count > taken.Count : tiles.Count < taken.Count))
                taken = tiles;
        }

        return taken;
    }

    /// <summary>Finds the uncovered colour blocks of the centre layer, in the level's colours.</summary>
    public List<Tile> CollectOpenColorBlocks() =>
        Collect(CenterLayer, tile => tile is ColorBlock block && IsAvailableColor(block.color) && !tile.IsExistUpperTile(false));

    private static List<Tile> Collect(List<Tile?>? layer, Predicate<Tile> wanted)
    {
        var found = new List<Tile>();
        foreach (var entry in layer ?? [])
            if (entry.GetAvailableTile() is { } tile && wanted(tile))
                found.Add(tile);
        return found;
    }

    private List<Tile> CollectTop(Predicate<Tile> wanted, bool colorCheck)
    {
        var found = new List<Tile>();
        if (CurrentLevel is not { } level)
            return found;

        for (int y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++)
                if (GetTopLayerTile(x, y) is { } tile && wanted(tile) && (!colorCheck || IsAvailableColor(tile)))
                    found.Add(tile);
        return found;
    }
}
