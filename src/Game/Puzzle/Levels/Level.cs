using System.Numerics;
using System.Text.Json.Serialization;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>
/// One phase's board as it is written in its file. A cell is (x, y), from 0 at the top left, or the number x + y * width.
/// A layer that is missing or too short is empty where it has nothing.
/// </summary>
public sealed partial class Level
{
    private static readonly TileLayer[] BlockLayersFromTop = [TileLayer.Upper, TileLayer.Center, TileLayer.Lower, TileLayer.Lowest];

    public int id;

    /// <summary>The hash of the file that it was loaded from.</summary>
    [JsonIgnore] public string hash = "";
    public string version = "0.0.1";
    public int width, height;

    /// <summary>Flags of the level editor.</summary>
    public bool tileRegen = true, existGeneratorBlock, existProliferationBlock;

    /// <summary>Whether some block has to be brought to a goal post.</summary>
    public bool existGoalCollectBlock;

    public Dictionary<TileLayer, List<LevelTile?>> tileLayers = [];

    /// <summary>The cells that each group of spawners fills.</summary>
    public Dictionary<int, List<int>> spawnerGroups = [];

    /// <summary>The cells of each rail, from its start to its station.</summary>
    public Dictionary<int, List<int>> trainRailGroups = [];

    public List<Goal> goals = [];
    public List<BlockColor> availableColors = [];

    /// <summary>How often each colour is spawned, compared with the others.</summary>
    public Dictionary<BlockColor, int> availableProbs = [];

    public List<LevelSpawner> spawners = [];

    /// <summary>The cells to which blocks are brought; without any, the whole bottom row.</summary>
    public List<int> goalposts = [];

    public int GetTileCount() => width * height;

    /// <summary>Returns -1 outside the board.</summary>
    public int GetCoord(int x, int y) => Contains(x, y) ? x + y * width : -1;

    public (int X, int Y)? GetCoordToXY(int index) => index >= 0 && index < GetTileCount() ? (index % width, index / width) : null;

    public bool Contains(int x, int y) => (uint)x < (uint)width && (uint)y < (uint)height;

    public List<LevelTile?>? GetTileLayer(TileLayer layer) => tileLayers.GetValueOrDefault(layer);

    public LevelTile? GetTile(TileLayer layer, int index) => GetTileLayer(layer) is { } tiles && (uint)index < (uint)tiles.Count ? tiles[index] : null;

    public LevelTile? GetTile(TileLayer layer, int x, int y) => GetTile(layer, GetCoord(x, y));

    public LevelTile? GetTopLayerTile(int index)
    {
        foreach (var layer in BlockLayersFromTop)
            if (GetTile(layer, index) is { } tile)
                return tile;
        return null;
    }

    public bool IsInOfRange(int index) => GetTileLayer(TileLayer.Center).IsInOfRange(index);

    /// <summary>Returns false outside the board.</summary>
    public bool IsHole(int index) => GetTile(TileLayer.Center, index) is { index: 0 };

    /// <summary>Returns true outside the board.</summary>
    public bool IsHole(int x, int y) => !Contains(x, y) || IsHole(x + y * width);

    public bool IsEmpty(TileLayer layer, int index) => GetTile(layer, index) is null;

    public bool IsGroup(int index)
    {
        if (IsHole(index))
            return false;

        foreach (var layer in tileLayers.Keys)
            if (GetTile(layer, index) is { group: > 0 })
                return true;
        return false;
    }

    public bool IsSpawner(int index) => !IsHole(index) && spawnerGroups.Values.Any(cells => cells.Contains(index));

    /// <summary>Lists the groups of spawners that fill this cell; returns null for a hole.</summary>
    public List<int>? GetTileSpawnerGroups(int index) =>
        IsHole(index) ? null : [.. spawnerGroups.Where(group => group.Value.Contains(index)).Select(group => group.Key)];

    /// <summary>The group's first spawner of colours.</summary>
    public LevelSpawner? GetSpawnerFromGroup(int group)
    {
        foreach (var spawner in spawners)
            if (spawner is ColorLevelSpawner && spawner.groupID == group)
                return spawner;
        return null;
    }

    public bool IsColorSpawner(int index)
    {
        if (IsHole(index))
            return false;

        foreach (var (group, cells) in spawnerGroups)
            if (cells.Contains(index) && GetSpawnerFromGroup(group) is not null)
                return true;
        return false;
    }

    public bool IsGoalpost(int index) => !IsHole(index) && goalposts.Contains(index);

    public List<int>? GetRailGroup(int group) => trainRailGroups.GetValueOrDefault(group);

    public bool IsAvailableColor(BlockColor color) => availableColors.Contains(color);

    /// <summary>The blocks of the level's colours.</summary>
    public List<int> GetAvailableColorIndies()
    {
        var blocks = new List<int>();
        foreach (var color in availableColors)
            if (GameTableManager.Instance.GetBlockIndexByColor(color) is { } block && !blocks.Contains(block))
                blocks.Add(block);
        return blocks;
    }

    /// <summary>Returns the first row from the top that is no hole, -1 when all are.</summary>
    public int GetFirstColumn(int x)
    {
        for (int y = 0; y < height; y++)
            if (!IsHole(x, y))
                return y;
        return -1;
    }

    /// <summary>
    /// Returns the cells of an area around a cell. Per axis the range has an offset and a half size: 1 is the centre alone, 2 three cells, below 0
    /// the whole axis. What reaches over the edge is cut off.
    /// </summary>
    /// <param name="range">The offset and the half size along x, and then both along y.</param>
    public CellArea GetGridCoordinate(int x, int y, Vector4 range)
    {
        var (left, right) = Span(x + (int)range.X, (int)range.Y, width);
        var (top, bottom) = Span(y + (int)range.Z, (int)range.W, height);
        return new(left, right, top, bottom);

        static (int First, int End) Span(int centre, int half, int length)
        {
            if (half < 0)
                return (0, length);
            centre = Math.Clamp(centre, 0, length);
            return (Math.Clamp(centre - half + 1, 0, length), Math.Clamp(centre + half, 0, length));
        }
    }

    /// <summary>Whether a piece that collects an area covers this cell.</summary>
    public bool IsCollectInRange(int index)
    {
        if (IsHole(index) || GetTileLayer(TileLayer.Lowest) is not { } lowest)
            return false;

        foreach (var tile in lowest)
            if (tile is CollectTile collect && GameTableManager.Instance.GetBlockData(tile.index)?.sub == BlockSubType.PieceCollect
                && collect.IsCollectInRange(index, this))
                return true;
        return false;
    }

    public void Reset()
    {
        foreach (var goal in goals)
            goal.Reset();
    }

    /// <summary>Lets every collect goal count by base id.</summary>
    public void CheckGoalsBaseId()
    {
        foreach (var goal in goals)
            if (goal is CollectBlockGoal collect)
                collect.isBase = true;
    }
}

/// <summary>Columns and rows; the ends are the first ones outside.</summary>
public readonly record struct CellArea(int Left, int Right, int Top, int Bottom);
