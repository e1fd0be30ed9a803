using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Spawners;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>A running board as it is saved, so that an interrupted stage can go on.</summary>
public sealed class LevelCache
{
    public int id, phaseNum, turnAccumulNumber, consecutiveCascades, emptyTileAccumulCount;

    /// <summary>The spawners by their group.</summary>
    public Dictionary<int, List<SpawnerCache>> spawner = [];

    /// <summary>The pieces by layer and cell.</summary>
    public Dictionary<TileLayer, Dictionary<int, TileCache>> tiles = [];

    public void Reset()
    {
        id = phaseNum = turnAccumulNumber = consecutiveCascades = emptyTileAccumulCount = 0;
        spawner.Clear();
        tiles.Clear();
    }

    public SpawnerCache? GetSpawner(int group, int index) => spawner.GetValueOrDefault(group)?.Find(cache => cache.index == index);
}

/// <summary>The records that a saved board may name: every kind of piece and spawner record that the game has.</summary>
public static class RestoreRecords
{
    public static IReadOnlyList<Type> Types { get; } =
    [
        typeof(LevelCache),
        .. typeof(TileCache).Assembly.GetTypes()
            .Where(static t => !t.IsAbstract && (t.IsAssignableTo(typeof(TileCache)) || t.IsAssignableTo(typeof(SpawnerCache)))),
    ];
}
