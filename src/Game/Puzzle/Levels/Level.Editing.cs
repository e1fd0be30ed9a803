using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>Changes for the tools that write levels.</summary>
public sealed partial class Level
{
    public bool AddTile(TileLayer layer, LevelTile? tile)
    {
        if (GetTileLayer(layer) is not { } tiles) return false;
        tiles.Add(tile);
        return true;
    }

    /// <summary>A hole takes all that the cell had.</summary>
    public bool SetTile(TileLayer layer, int index, LevelTile? tile)
    {
        if (GetTileLayer(layer) is not { } tiles || !tiles.IsInOfRange(index)) return false;
        if (tile is HoleTile)
        {
            goalposts.Remove(index);
            foreach (var cells in spawnerGroups.Values) cells.Remove(index);
            Clear(index, TileLayer.Upper, TileLayer.Lower, TileLayer.Lowest);
        }
        tiles[index] = tile;
        return true;
    }

    public bool SetEmptyTile(int index)
    {
        if (!IsInOfRange(index)) return false;
        Clear(index, TileLayer.Upper, TileLayer.Lower, TileLayer.Lowest, TileLayer.Row, TileLayer.Column, TileLayer.Center);
        return true;
    }

    /// <summary>All means the four layers of blocks.</summary>
    public bool RemoveTileLayer(TileLayer layer, int index)
    {
        if (!IsInOfRange(index)) return false;
        if (layer == TileLayer.All) Clear(index, BlockLayersFromTop);
        else Clear(index, layer);
        return true;
    }

    /// <summary>Group 0 takes the cell out of every group.</summary>
    public void SetTileSpawnerGroup(int index, int group)
    {
        if (IsHole(index) || group <= 0)
        {
            foreach (var cells in spawnerGroups.Values) cells.Remove(index);
            return;
        }
        if (!spawnerGroups.TryGetValue(group, out var own)) spawnerGroups.Add(group, own = []);
        if (!own.Contains(index)) own.Add(index);
    }

    /// <summary>Group 0 means every group. Groups that are left without a cell go.</summary>
    public void RemoveTileSpanwerGroup(int index, int group)
    {
        foreach (int key in spawnerGroups.Keys.ToArray())
        {
            if (group >= 1 && key != group) continue;
            spawnerGroups[key].Remove(index);
            if (spawnerGroups[key].Count == 0) spawnerGroups.Remove(key);
        }
    }

    /// <summary>A new group serves the top row.</summary>
    public void SetDefaultSpawnerGroup(int group) => spawnerGroups.TryAdd(group, [.. Enumerable.Range(0, width)]);

    public void SetTileGoalpost(int index)
    {
        if (IsHole(index)) goalposts.Remove(index);
        else if (!goalposts.Contains(index)) goalposts.Add(index);
    }

    public void RemoveTileGoalpost(int index) => goalposts.Remove(index);

    private void Clear(int index, params ReadOnlySpan<TileLayer> layers)
    {
        foreach (var layer in layers)
            if (GetTileLayer(layer) is { } tiles && tiles.IsInOfRange(index)) tiles[index] = null;
    }
}
