using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Levels;

/// <summary>Changes for tools that write levels. The game doesn't use most of it yet.</summary>
public sealed partial class Level
{
    public bool AddTile(TileLayer layer, LevelTile? tile)
    {
        if (GetTileLayer(layer) is not { } tiles)
            return false;
        tiles.Add(tile);
        return true;
    }

    /// <summary>Sets a cell on one layer. A hole removes all that the cell had.</summary>
    public bool SetTile(TileLayer layer, int index, LevelTile? tile)
    {
        if (GetTileLayer(layer) is not { } tiles || !tiles.IsInOfRange(index))
            return false;

        if (tile is HoleTile)
        {
            goalposts.Remove(index);
            foreach (var cells in spawnerGroups.Values)
                cells.Remove(index);
            Clear(index, TileLayer.Upper, TileLayer.Lower, TileLayer.Lowest);
        }

        tiles[index] = tile;
        return true;
    }

    public bool SetEmptyTile(int index)
    {
        if (!IsInOfRange(index))
            return false;
        Clear(index, TileLayer.Upper, TileLayer.Lower, TileLayer.Lowest, TileLayer.Row, TileLayer.Column, TileLayer.Center);
        return true;
    }

    /// <summary>Empties a cell on one layer. All means the four layers of blocks.</summary>
    public bool RemoveTileLayer(TileLayer layer, int index)
    {
        if (!IsInOfRange(index))
            return false;

        if (layer == TileLayer.All)
            Clear(index, BlockLayersFromTop);
        else
            Clear(index, layer);
        return true;
    }

    /// <summary>Adds a cell to a group of spawners. Group 0 takes it out of every group.</summary>
    public void SetTileSpawnerGroup(int index, int group)
    {
        if (IsHole(index) || group <= 0)
        {
            foreach (var cells in spawnerGroups.Values)
                cells.Remove(index);
            return;
        }

        if (!spawnerGroups.TryGetValue(group, out var own))
            spawnerGroups.Add(group, own = []);
        if (!own.Contains(index))
            own.Add(index);
    }

    /// <summary>Takes a cell out of a group, or with 0 out of every group. Groups that are left without a cell are removed.</summary>
    public void RemoveTileSpanwerGroup(int index, int group)
    {
        foreach (int key in spawnerGroups.Keys.ToArray())
        {
            if (group >= 1 && key != group)
                continue;

            spawnerGroups[key].Remove(index);
            if (spawnerGroups[key].Count == 0)
                spawnerGroups.Remove(key);
        }
    }

    /// <summary>Adds a group for the top row, unless it exists.</summary>
    public void SetDefaultSpawnerGroup(int group) => spawnerGroups.TryAdd(group, [.. Enumerable.Range(0, width)]);

    public void SetTileGoalpost(int index)
    {
        if (IsHole(index))
            goalposts.Remove(index);
        else if (!goalposts.Contains(index))
            goalposts.Add(index);
    }

    public void RemoveTileGoalpost(int index) => goalposts.Remove(index);

    private void Clear(int index, params ReadOnlySpan<TileLayer> layers)
    {
        foreach (var layer in layers)
            if (GetTileLayer(layer) is { } tiles && tiles.IsInOfRange(index))
                tiles[index] = null;
    }
}
