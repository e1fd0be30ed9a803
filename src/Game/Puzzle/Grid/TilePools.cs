using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Grid;

/// <summary>The pieces of a board that are not in service: a pool for each template, by the name of the template.</summary>
public sealed class TilePools : Component
{
    public const string backTileResource = "puzzle_board_tile", goalPostResource = "puzzle_goal_icon", spawnerIconResource = "puzzle_spawner_icon";
    public const string SpringResource = "puzzle_spring";

    private readonly Dictionary<string, ObjectPool> pools = [];

    public IReadOnlyDictionary<string, ObjectPool> Pools => pools;

    /// <summary>The pool of the level's first colour.</summary>
    public ObjectPool? First { get; private set; }

    public void Initialize(Level level)
    {
        AllocColorBlockPools(level);
        AllocSpecialBlockPools();
    }

    /// <summary>Each colour gets a quarter of the board, or what its row asks for if that is less.</summary>
    public void AllocColorBlockPools(Level level)
    {
        First = null;
        foreach (var color in level.availableColors)
        {
            if (GameTableManager.Instance.GetBlockDataByColor(color) is not { } block)
                continue;
            var pool = AddPool(Math.Min(level.GetTileCount() / 4, block.poolCount), block.resource);
            First ??= pool;
        }
    }

    public void AllocSpecialBlockPools()
    {
        if (GameTableManager.Instance.FindTable<BlockData>() is not { } blocks)
            return;

        foreach (var block in blocks)
            if (block is { type: BlockType.Special, poolCount: > 0 })
                AddPool(block.poolCount, block.resource);
    }

    /// <summary>Returns the pool of this name, made if there is none; null without a template.</summary>
    public ObjectPool? AddPool(int poolCount, string resource)
    {
        if (pools.TryGetValue(resource, out var known))
            return known;

        var pool = Node.AddChild(resource).Add<ObjectPool>();
        pool.Initialize(Math.Max(poolCount, 1), parent => PuzzleServices.Instance.CreatePiece(resource, parent));
        if (pool.GetPoolCount() == 0)
        {
            pool.Node.Destroy();
            return null;
        }

        pools.Add(resource, pool);
        return pool;
    }

    /// <summary>Takes back all pieces that are in use.</summary>
    public void Reset()
    {
        foreach (var pool in pools.Values)
            pool.Reset();
    }

    public ObjectPool? GetPool(string resource) => pools.GetValueOrDefault(resource);

    public ObjectPool? GetPool(int block) => Resource(block) is { } resource ? GetPool(resource) : null;

    /// <summary>Returns a piece from the pool of this name, which is made if there is none.</summary>
    public Node? GetPoolOrAddObject(string resource) => AddPool(1, resource)?.GetObject();

    /// <summary>Returns a piece from the pool of this name, or one that is made for this use when there is no pool.</summary>
    public Node? GetPoolOrInstanceObject(string resource) => GetPool(resource) is { } pool ? pool.GetObject() : CreateInstance(resource);

    public Node? GetPoolOrInstanceObject(int block) => Resource(block) is { } resource ? GetPoolOrInstanceObject(resource) : null;

    /// <summary>Returns a piece that is made for this use, without a pool.</summary>
    public Node? GetInstanceObject(int block) => Resource(block) is { } resource ? CreateInstance(resource) : null;

    public Node? CreateInstance(string resource)
    {
        var made = PuzzleServices.Instance.CreatePiece(resource, Node);
        made?.ResetPlace();
        return made;
    }

    public Node? GetBackTilePool() => GetPoolOrAddObject(backTileResource);

    public Node? GetGoalPostObject() => GetPoolOrAddObject(goalPostResource);

    private static string? Resource(int block) => GameTableManager.Instance.GetBlockData(block)?.resource;
}
