/*
 * Turns a level, or a saved stage of it, into layers of pieces, cell positions and sorted spawner
 * groups, and takes them down again. Both loaders run the same course: Begin sets the level and
 * offset and may measure the cells, LayCell records the positions, the layers are filled, Finish
 * completes the board, and FileSpawners sorts the spawners in. Lists of cells are filled by
 * appending row by row, so the order of the loops is what makes an index equal x + y * width.
 * ResetTileLayers has to empty them before another level is loaded.
 */
using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Spawners;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>Builds whole boards from a level or a saved stage, saves them, and clears them.</summary>
public sealed partial class PuzzleTileGrid
{
    /// <summary>
    /// Measured in cell heights, from the centre of the cell down to the post.
    /// </summary>
    private const float GoalPostBelow = 0.8f;

    /// <summary>The spawners of each group are sorted by their priority.</summary>
    private readonly Dictionary<int, List<TileSpawner>> tileSpawnerGroups = [];

    /// <param name="pooling">Whether to fill the pools and measure the cells, which a level that was here before doesn't need.</param>
    public bool OnLoadedLevel(bool pooling, Vector3 offsetPos)
    {
        if (Begin(pooling, offsetPos) is not { } level)
            return false;

        foreach (var layer in AllLayerTypes)
            tileLayers[(int)layer] = new(level.GetTileCount());
        var mixed = RandomBlockSpawner.CreateRandomBlockSpawners(level, CurrentBoard);
        for (int y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++)
            {
                LayCell(level, x, y);
                foreach (var layer in AllLayerTypes)
                {
                    // A piece from the random spawners goes before the one that the level names
                    // for this cell.
                    var tile = RandomBlockSpawner.CreateTileFromRandomSpawner(mixed, layer, x, y) ?? CreateTileFromLevel(level, layer, x, y);
                    // An empty cell gets its null entry too, or all later ones would shift: in a
                    // level 9 wide, cell (2, 1) must be entry 11. Since the cells at the left and
                    // above are already filled, a random colour can be checked against them.
                    tileLayers[(int)layer]!.Add(tile);
                    if (tile is null)
                        continue;

                    tile.SetCoordinate(x, y);
                    AddGroupTileMember(tile);
                    level.existGoalCollectBlock |= tile.GetBlockSubType() == BlockSubType.GoalCollect;
                }
            }

        Finish(level);
        FileSpawners(TileSpawner.CreateSpawnersFromLevel(level, CurrentBoard));
        return true;
    }

    public bool OnLoadedLevelFromCache(bool pooling, Vector3 offsetPos, LevelCache levelCache)
    {
        if (Begin(pooling, offsetPos) is not { } level)
            return false;

        // All positions come first, because CreateTileFromLevelCache places each piece by reading
        // the position of its cell.
        for (int y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++)
                LayCell(level, x, y);
        foreach (var layer in AllLayerTypes)
        {
            var tiles = tileLayers[(int)layer] = new(level.GetTileCount());
            for (int y = 0; y < level.height; y++)
                for (int x = 0; x < level.width; x++)
                {
                    var tile = CreateTileFromLevelCache(levelCache, layer, x, y);
                    tiles.Add(tile);
                    if (tile is null)
                        continue;

                    if (tile.IsMoveable())
                        tile.PlaySpawn(false, false);
                    level.existGoalCollectBlock |= tile.GetBlockSubType() == BlockSubType.GoalCollect;
                }
        }

        Finish(level);
        FileSpawners(TileSpawner.CreateSpawnersFromCache(level, CurrentBoard, levelCache));
        return true;
    }

    /// <summary>Writes every piece and spawner into an empty record. A large piece is written once, under its own cell.</summary>
    public bool OnSaveLevelCache(LevelCache levelCaching)
    {
        foreach (var (group, spawners) in tileSpawnerGroups)
        {
            if (spawners.Count == 0)
                continue;

            var caches = levelCaching.spawner[group] = [];
            foreach (var spawner in spawners)
            {
                if (spawner.GetCache() is not { } cache)
                    continue;
                cache.Update(spawner);
                caches.Add(cache);
            }
        }

        foreach (var layer in AllLayerTypes)
        {
            if (GetTileLayer(layer) is not { Count: > 0 } tiles)
                continue;

            var caches = levelCaching.tiles[layer] = [];
            for (int i = 0; i < tiles.Count; i++)
            {
                if (tiles[i].GetAvailableTile() is not { } tile || tile.GetCache() is not { } cache)
                    continue;
                // A piece of 2 by 2 whose own cell is 11, in a level 9 wide, may also have entries
                // at 12, 20 and 21; only entry 11 passes.
                if (tile.TileData.IsMultipleSize() && tile.GetCoord() != i)
                    continue;
                cache.Update(tile);
                caches[tile.GetCoord()] = cache;
            }
        }

        return true;
    }

    /// <summary>Asks every spawner that refills the board; true when a piece came.</summary>
    public bool CreateTileFromSpanwers()
    {
        bool created = false;
        foreach (var spawners in tileSpawnerGroups.Values)
            foreach (var spawner in spawners)
                if (spawner is DynamicBlockSpawner && spawner.IsAvailable())
                    created |= spawner.CreateTiles();
        return created;
    }

    public IEnumerable<TileSpawner> Spawners => tileSpawnerGroups.Values.SelectMany(static group => group);

    /// <summary>
    /// Clearing currentLevel makes lookups by cell, such as GetTile, return null until a level is
    /// loaded again.
    /// </summary>
    public void OnClosedLevel()
    {
        DestroyTileSpanwers();
        StopAll();
        ResetTileLayers();
        currentLevel = null;
    }

    public void DestroyTileSpanwers()
    {
        foreach (var spawner in Spawners)
            spawner.Destroy();
        tileSpawnerGroups.Clear();
    }

    public void ResetTileLayers()
    {
        tileLayers.ResetTiles();
        tileGroups.Clear();
        // LayCell only appends, so positions left here would be found in place of those of the
        // next level.
        tilePositions.Clear();
        tilePools?.Reset();
        PuzzleServices.Instance.ResetEffects();
    }

    /// <summary>
    /// Sets what the other steps read and returns the level, or null if the board has none, in
    /// which case nothing is changed. The cells must be measured before LayCell runs, as each
    /// position is a multiple of tileW and tileH.
    /// </summary>
    private Level? Begin(bool pooling, Vector3 offsetPos)
    {
        if (CurrentBoard?.CurrentLevel is not { } level)
            return null;

        (tileOffset, currentLevel) = (offsetPos, level);
        if (pooling)
            OnInitializePools(level);
        return level;
    }

    /// <summary>Fills the pools and takes the size of the cells from the first piece.</summary>
    private void OnInitializePools(Level level)
    {
        if (tilePools is null)
            return;

        tilePools.Initialize(level);
        if (tilePools.First?.GetObject() is not { } piece)
            return;

        // The piece is borrowed only for its size. Without a sprite the former size stays in
        // force.
        if (piece.GetBelow<SpriteRenderer>(hiddenToo: true) is { Sprite: not null } sprite)
            (tileW, tileH) = (sprite.WorldBounds.Size.X, sprite.WorldBounds.Size.Y);
        piece.ReturnOrDestroy();
    }

    private void LayCell(Level level, int x, int y)
    {
        var position = GetPositionFromLevelCoordinate(x, y)!.Value;
        // A hole has a position as well, which keeps the index equal to the cell; it only gets no
        // back tile.
        tilePositions.Add(position);
        int cell = level.GetCoord(x, y);
        if (level.IsHole(cell) || tilePools?.GetBackTilePool() is not { } back)
            return;
        back.Name = cell.ToString(CultureInfo.InvariantCulture);
        back.Position = position;
    }

    private void Finish(Level level)
    {
        // A whole reshuffle might take changing blocks as well, which goals don't count yet.
        if (CurrentBoard.IsNeedRegenLevel())
            WaitWhileLevelRegen.RandomLevelRegen(CurrentBoard);
        if (level.existGoalCollectBlock)
            CreateGoalCollectPost(level);
        if (tilePools is not null)
            Springs.Mark(level, this, tilePools, tileH);
        CurrentBoard.GetEvent<LevelLayerLoadedEvent>()?.Raise(level);
    }

    /// <summary>
    /// Puts a post below each cell that the level names, or below the whole bottom row if it names
    /// none. With 81 cells and a width of 9 that row starts at 72 and ends at 80. Holes get no
    /// post.
    /// </summary>
    private void CreateGoalCollectPost(Level level)
    {
        int bottom = level.GetTileCount() - level.width;
        foreach (int cell in level.goalposts.Count > 0 ? level.goalposts : Enumerable.Range(bottom, level.width))
        {
            if (level.IsHole(cell) || GetTilePos(cell) is not { } position || tilePools?.GetGoalPostObject() is not { } post)
                continue;
            post.Name = string.Create(CultureInfo.InvariantCulture, $"{TilePools.goalPostResource} ({cell})");
            post.Position = position - new Vector3(0, GoalPostBelow * tileH, 0);
        }
    }

    /// <summary>
    /// Inserts each spawner behind those of its group with the same or a lower priority number, so
    /// equal ones keep the order they came in. With priorities 1 and 3 in the group, another 1
    /// passes the 3, stops at the first 1 and lands between them. It needs the currentLevel that
    /// Begin has set.
    /// </summary>
    private void FileSpawners(List<TileSpawner>? spawners)
    {
        foreach (var spawner in spawners ?? [])
        {
            if (spawner.IsAccumulateEmptyTiles())
                CurrentBoard.AddPBCondition(PBCondiType.AccumulEmptyTiles);
            if (!tileSpawnerGroups.TryGetValue(spawner.GetGroupID(), out var group))
                tileSpawnerGroups.Add(spawner.GetGroupID(), group = []);
            int i = group.Count;
            while (i > 0 && group[i - 1].GetPriority() > spawner.GetPriority())
                i--;
            group.Insert(i, spawner);
            if (spawner.CurrentLevelSpawner is AssignmentLevelSpawner assigned && assigned.IsGoalCollectBlock())
                currentLevel!.existGoalCollectBlock = true;
        }
    }
}
