/*
 * Lays missing rails one at a time, driven by board events and not by CreateTiles, which keeps
 * returning false. Once the level is loaded, the queue is filled with the rail cells that the
 * board does not show yet, and each collected item then takes one entry from its front. A restored
 * spawner passes through Initialize too, so its queue is rebuilt from the board and not from the
 * saved record.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Trains;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Spawners;

/// <summary>Lays the next piece of rail for each item that is collected.</summary>
public sealed class TrainRailSpawner(PuzzleBoard board) : DynamicBlockSpawner(board)
{
    private readonly record struct RailWay(int Block, int Group, int X, int Y);

    /// <summary>The pieces of rail that are still to be laid, one rail after the other.</summary>
    private readonly Queue<RailWay> mDynamicRails = [];

    public override bool IsAvailable() => mDynamicRails.Count > 0 && !IsGameEnd();

    public override void Initialize(Level level, LevelSpawner spawner, int index)
    {
        base.Initialize(level, spawner, index);
        CurrentBoard.GetEvent<LevelLoadedEvent>()?.Add(OnLevelWasLoad);
        CurrentBoard.GetEvent<TrainRailItemCollect>()?.Add(OnRailItemCollected);
    }

    private void OnLevelWasLoad(Level level)
    {
        mDynamicRails.Clear();
        // Groups are queued whole, in the order they are enumerated: with 3 and 2 open cells, the
        // fourth item starts the second rail.
        foreach (var (group, cells) in level.trainRailGroups)
            foreach (int cell in cells)
                if (level.GetTile(TileLayer.Lower, cell) is { index: var block } && IsRail(block) && level.GetCoordToXY(cell) is var (x, y) && !IsLaid(x, y))
                    mDynamicRails.Enqueue(new(block, group, x, y));
    }

    private static bool IsRail(int block) => GameTableManager.Instance.GetBlockData(block)?.sub == BlockSubType.TrainRail;

    /// <summary>
    /// A train in the cell counts too, so that no rail is queued beneath it.
    /// </summary>
    private bool IsLaid(int x, int y) =>
        CurrentBoard.GetCenterTile(x, y) is TrainBlock
            || CurrentBoard.GetTile(TileLayer.Lower, x, y).GetAvailableTile()?.GetBlockSubType() == BlockSubType.TrainRail;

    private void OnRailItemCollected(int id)
    {
        if (!IsAvailable())
            return;
        // The entry is used up even if no tile can be created, and the event is raised either way.
        CreateDynamicRailBlock(mDynamicRails.Dequeue());
        CurrentBoard.GetEvent<TrainRailBlockSpawn>()?.Raise(CurrentBoard);
    }

    private void CreateDynamicRailBlock(RailWay rail)
    {
        if (CurrentBoard.CreateTileFromIndex(rail.X, rail.Y, rail.Block, rail.Group, usePool: false, playSpawn: true) is not null)
            PuzzleServices.Instance.PlaySound(BoardSounds.RailLaid);
    }
}
