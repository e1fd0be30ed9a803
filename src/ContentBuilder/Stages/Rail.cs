using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Stages;

/// <summary>Lays a rail from a tunnel to a station, and assigns to it the trains that the board shows on its way.</summary>
internal sealed class Rail(PhaseReader phase, Entry entry)
{
    private readonly List<int> cells = [];

    private Level Level => phase.Level;

    /// <param name="corners">Where it begins, turns and ends.</param>
    /// <param name="laid">How many of its cells are there from the start.</param>
    public void Lay(List<int> corners, int laid)
    {
        cells.Add(corners[0]);
        foreach (int corner in corners.Skip(1))
            LeadTo(corner);
        int group = Level.trainRailGroups.Count + 1;
        Level.trainRailGroups.Add(group, cells);
        foreach (var (i, cell) in cells.Index())
        {
            bool isPlanned = i >= laid && i < cells.Count - 1;
            Put(TileLayer.Lower, cell, "rail", new TrainRailTile { group = group, isDynamic = isPlanned });
            if (isPlanned)
                Put(TileLayer.Lowest, cell, "rail_plan", new ObstacleTile());
        }

        Put(TileLayer.Upper, cells[0], "tunnel", new ObstacleTile());
        Put(TileLayer.Upper, cells[^1], "station", new ObstacleTile());
        TakeTrains(group);
    }

    public static bool IsTrain(LevelTile tile) => tile is TrainHeadTile || IsCar(tile);

    /// <summary>A car behind an engine. Goals count trains by their engines.</summary>
    public static bool IsCar(LevelTile tile) =>
        GameTableManager.Instance.GetBlockData(tile.index)?.sub is BlockSubType.GeneralTrainTail or BlockSubType.ExpressTrainTail;

    private void LeadTo(int corner)
    {
        var ((x, y), (toX, toY)) = (Level.GetCoordToXY(cells[^1])!.Value, Level.GetCoordToXY(corner)!.Value);
        if ((x == toX) == (y == toY))
            throw entry.Wrong($"{x},{y} and {toX},{toY} don't lie in one line");

        while ((x, y) != (toX, toY))
        {
            (x, y) = (x + Math.Sign(toX - x), y + Math.Sign(toY - y));
            if (Level.IsHole(x, y))
                throw entry.Wrong($"the rail leads into the hole {x},{y}");
            cells.Add(Level.GetCoord(x, y));
        }
    }

    private void Put(TileLayer layer, int cell, string name, LevelTile tile)
    {
        if (!Level.tileLayers.TryGetValue(layer, out var tiles))
            Level.tileLayers.Add(layer, tiles = [.. new LevelTile?[Level.GetTileCount()]]);
        (tile.index, (tile.x, tile.y)) = (Legend.Block(entry, name).index, Level.GetCoordToXY(cell)!.Value);
        if (tiles[cell] is not null)
            throw entry.Wrong($"something else lies at {tile.x},{tile.y}");
        tiles[cell] = tile;
        phase.Tiles.Add(tile, entry);
    }

    private void TakeTrains(int group)
    {
        foreach (int cell in cells)
        {
            if (Level.GetTile(TileLayer.Center, cell) is not { } tile)
                continue;

            if (IsTrain(tile))
                tile.group = group;
            else if (cell == cells[0] || cell == cells[^1])
                throw entry.Wrong("the board is empty where a rail begins and ends");
        }
    }
}
