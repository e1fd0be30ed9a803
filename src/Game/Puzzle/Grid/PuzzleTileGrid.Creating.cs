using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Trains;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>Creates single pieces.</summary>
public sealed partial class PuzzleTileGrid
{
    private readonly List<BlockColor> eligible = [];

    /// <summary>Returns an object for the block, which is not in service yet.</summary>
    /// <param name="usePool">Whether to take it from the pool; else it is made for one use.</param>
    public Tile? GetTileInstanceObject(int block, bool usePool) =>
        (usePool ? tilePools?.GetPoolOrInstanceObject(block) : tilePools?.GetInstanceObject(block))?.Get<Tile>();

    /// <summary>Creates a piece in a cell, in place of the one on its layer.</summary>
    public Tile? CreateTileFromIndex(int x, int y, int block, int group, bool usePool, bool playSpawn)
    {
        if (GetTilePos(x, y) is not { } position || GameTableManager.Instance.GetBlockData(block) is not { layer: var layer })
            return null;
        if (GetTileInstanceObject(block, usePool) is not { } tile)
            return null;

        if (GetTile(layer, x, y) is { } old)
            CurrentBoard.DestroyTileNonRecursive(old, isScore: false, isShowFx: false);
        tile.Create(CurrentBoard, x, y, block, group, shield: 0);
        tile.SetPosition(position);
        AddGroupTileMember(tile);
        SetTile(layer, tile, x, y, coordinate: true);
        if (playSpawn)
            tile.PlaySpawn(isShowFX: true, isPlayAnim: true);
        return tile;
    }

    /// <summary>Creates a colour block that is neither placed nor in a layer.</summary>
    public Tile? CreateTileFromColor(int x, int y, BlockColor color, int group, int shield, bool usePool)
    {
        if (GameTableManager.Instance.GetBlockIndexByColor(color) is not { } block)
            return null;

        var tile = GetTileInstanceObject(block, usePool);
        tile?.Create(CurrentBoard, x, y, block, group, shield);
        return tile;
    }

    /// <summary>Creates a colour block in a random colour of the level, neither placed nor in a layer.</summary>
    /// <param name="eligibleOnly">Whether to leave out, if possible, the colours that would match with the cells at the left and above.</param>
    public Tile? CreateRandomColorTile(int x, int y, int group, int shield, bool usePool, bool eligibleOnly) =>
        CreateTileFromColor(x, y, DrawColor(x, y, eligibleOnly), group, shield, usePool);

    /// <summary>Takes out the colours that would match with the cells at the left and above; true when some are left.</summary>
    public bool GetEligibleRandomColor(int x, int y, List<BlockColor>? colors)
    {
        if (colors.IsNullOrEmpty())
            return false;

        var (left, above) = (Color(x - 1, y), Color(x, y - 1));
        if (left != BlockColor.None && left == Color(x - 2, y))
            colors.Remove(left);
        if (above != BlockColor.None && above == Color(x, y - 2))
            colors.Remove(above);
        if (left != BlockColor.None && left == above && left == Color(x - 1, y - 1))
            colors.Remove(left);
        return colors.Count > 0;

        BlockColor Color(int cellX, int cellY) => GetTile(TileLayer.Center, cellX, cellY).GetMatchBlockColor();
    }

    private BlockColor DrawColor(int x, int y, bool eligibleOnly)
    {
        var all = currentLevel!.availableColors;
        if (!eligibleOnly)
            return all.GetRandomItem();

        eligible.Clear();
        eligible.AddRange(all);
        return (GetEligibleRandomColor(x, y, eligible) ? eligible : all).GetRandomItem();
    }

    private Tile? CreateTileFromLevel(Level level, TileLayer layer, int x, int y)
    {
        if (level.GetTile(layer, x, y) is not { } record || record.IsHole || record.IsDynamic)
            return null;

        var tile = record switch
        {
            ColorTile { color: BlockColor.Random } => CreateRandomColorTile(x, y, record.group, record.shield, usePool: true, eligibleOnly: true),
            ColorTile { color: var color } => GameTableManager.Instance.GetBlockDataByColor(color) is { poolCount: var pooled }
                ? GetTileInstanceObject(record.index, pooled > 0) : null,
            _ => GetTileInstanceObject(record.index, usePool: false),
        };
        if (tile is null)
            return null;

        if (tile.IsDestroyed())
            tile.Create(CurrentBoard, x, y, record.index, record.group, record.shield);
        // Like any random colour, that of a changing block must not begin the stage with a match.
        if (tile is ColorChangeBlock { TileData.color: BlockColor.Random or BlockColor.None } changing)
            changing.SetColor(DrawColor(x, y, eligibleOnly: true));
        tile.SetPosition(GetTilePos(x, y)!.Value);
        return tile;
    }

    private Tile? CreateTileFromLevelCache(LevelCache levelCache, TileLayer layer, int x, int y)
    {
        if (!levelCache.tiles.TryGetValue(layer, out var caches) || !caches.TryGetValue(currentLevel!.GetCoord(x, y), out var cache))
            return null;
        if (GameTableManager.Instance.GetBlockData(cache.index) is not { } block || GetTileInstanceObject(cache.index, block.poolCount > 0) is not { } tile)
            return null;

        tile.CreateFromCache(CurrentBoard, cache);
        tile.SetPosition(GetTilePos(x, y)!.Value);
        AddGroupTileMember(tile);
        if (cache is ObstacleTileCache { isGroupMember: false })
            RemoveGroupTileMember(tile);
        return tile;
    }

    /// <summary>Puts a group piece into its group. Trains and rails, whose group is their way, only get the flag.</summary>
    public void AddGroupTileMember(Tile? tileObject)
    {
        if (tileObject.GetTile() is not { } tile || !tile.IsGroupTile())
            return;

        if (tile is not (TrainBlock or TrainRailBlock))
        {
            if (!tileGroups.TryGetValue(tile.GroupID, out var members))
                tileGroups.Add(tile.GroupID, members = []);
            if (!members.AddIfNotContains(tile))
                return;
        }

        tile.AddFlag(TileFlags.GroupMember);
    }

    /// <summary>Clears the flag of a group piece that is worn down. It stays in the group's list until the whole group goes.</summary>
    public void RemoveGroupTileMember(Tile tile)
    {
        if (tileGroups.TryGetValue(tile.GroupID, out var members) && members.Contains(tile))
            tile.RemoveFlag(TileFlags.GroupMember);
    }

    public void RemoveGroupTileList(Tile tile)
    {
        if (tile.GroupID != 0 && tileGroups.TryGetValue(tile.GroupID, out var members))
            members.Remove(tile);
    }

    /// <summary>Takes a group whose members are all worn down out of the grid.</summary>
    public void ForgetGroup(int group) => tileGroups.Remove(group);
}
