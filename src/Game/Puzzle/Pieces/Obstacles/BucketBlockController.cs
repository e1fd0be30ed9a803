using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Gives the destroyed blocks of a board to its buckets, and lets the full ones break one after the other.</summary>
public sealed class BucketBlockController
{
    private readonly List<BucketBlock> mReserveDestroyBlockQueue = [];

    /// <summary>The buckets on the board, sorted by their layer and then by their order.</summary>
    private readonly List<BucketBlock> collecting = [];

    public BucketBlockController(PuzzleBoard board)
    {
        board.GetEvent<DestroyTileEvent>()?.Add(OnDestroyTileEvent);
        board.GetEvent<LevelRearrangeEndEvent>()?.Add(OnLevelRearrangeEnd);
    }

    public void StartCollecting(BucketBlock bucket)
    {
        int i = collecting.Count;
        while (i > 0 && (collecting[i - 1].LayerType, collecting[i - 1].CollectOrder).CompareTo((bucket.LayerType, bucket.CollectOrder)) > 0)
            i--;
        collecting.Insert(i, bucket);
    }

    /// <summary>Lets a full bucket wait for its turn to break. Returns false when it does so already.</summary>
    public bool ReserveDestoryBlock(BucketBlock bucket)
    {
        if (mReserveDestroyBlockQueue.Contains(bucket))
            return false;
        mReserveDestroyBlockQueue.Add(bucket);
        return true;
    }

    /// <summary>Forgets a bucket that leaves the board.</summary>
    public void Remove(BucketBlock bucket)
    {
        collecting.Remove(bucket);
        mReserveDestroyBlockQueue.Remove(bucket);
    }

    /// <summary>Buckets without an order all count the same block. Of an ordered group only the first one that still wants it does.</summary>
    private void OnDestroyTileEvent(Tile tile)
    {
        TileLayer? served = null;
        foreach (var bucket in collecting)
            if ((bucket.CollectOrder == 0 || bucket.LayerType != served) && bucket.Collect(tile) && bucket.CollectOrder > 0)
                served = bucket.LayerType;
    }

    private void OnLevelRearrangeEnd(bool isPerformMove)
    {
        if (mReserveDestroyBlockQueue is [var next, ..] && next.OnExplosion())
            mReserveDestroyBlockQueue.Remove(next);
    }
}
