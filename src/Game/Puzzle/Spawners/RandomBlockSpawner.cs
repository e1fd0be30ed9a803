using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Spreads a set of blocks over its cells while a board is built.</summary>
public sealed class RandomBlockSpawner(PuzzleBoard board) : TileSpawner(board)
{
    /// <summary>What is left: the cells, and the blocks for them.</summary>
    private readonly List<int> mRandomRanges = [], mRandomBlocks = [];

    public override bool IsAvailable() => false;

    public override bool CreateTiles() => false;

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        base.Initialize(level, spawner, index);
        if (spawner is not RandomLevelSpawner record || GetGroupRanges(record.groupID) is not { } cells)
            return;

        mRandomRanges.AddRange(cells);
        int main = Math.Min(cells.Count, record.mainBlockCount);
        for (int i = 0; i < main; i++)
            mRandomBlocks.Add(record.mainBlockID);
        for (int i = 1; i <= cells.Count - main && record.subBlockIDs.Count > 0; i++)
            mRandomBlocks.Add(record.subBlockIDs[i % record.subBlockIDs.Count]);
        mRandomBlocks.ShuffleRandom();
    }

    public static List<RandomBlockSpawner> CreateRandomBlockSpawners(Level level, PuzzleBoard board)
    {
        var made = new List<RandomBlockSpawner>();
        for (int i = 0; i < level.spawners.Count; i++)
        {
            if (CreateSpawner(board, level.spawners[i]) is not RandomBlockSpawner spawner)
                continue;
            spawner.Initialize(level, level.spawners[i], i + 1);
            made.Add(spawner);
        }

        return made;
    }

    public static Tile? CreateTileFromRandomSpawner(List<RandomBlockSpawner> spawners, TileLayer layer, int x, int y)
    {
        foreach (var spawner in spawners)
            if (spawner.CreateRandomTileFromLevel(layer, x, y) is { } tile)
                return tile;
        return null;
    }

    /// <summary>Creates the next block, if it belongs on this layer; else the cell waits for its layer.</summary>
    private Tile? CreateRandomTileFromLevel(TileLayer layer, int x, int y)
    {
        int cell = mCurrentLevel.GetCoord(x, y);
        if (mRandomBlocks is not [int block, ..] || !mRandomRanges.Contains(cell) || mCurrentLevel.IsHole(cell))
            return null;
        if (GameTableManager.Instance.GetBlockData(block) is not { } row || row.layer != layer)
            return null;
        if (CurrentBoard.CurrentPuzzleGrid is not { } grid || grid.GetTileInstanceObject(block, row.poolCount > 0) is not { } tile)
            return null;

        var record = mCurrentLevel.GetTile(layer, cell);
        tile.Create(CurrentBoard, x, y, block, record?.group ?? 0, record?.shield ?? 0);
        tile.SetPosition(grid.GetTilePos(x, y)!.Value);
        mRandomBlocks.RemoveAt(0);
        mRandomRanges.Remove(cell);
        return tile;
    }
}
