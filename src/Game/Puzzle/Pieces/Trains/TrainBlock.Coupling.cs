using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Trains;

/// <summary>The cars before and behind it: how they find each other, how the train grows, and who leads it when the first one leaves.</summary>
public abstract partial class TrainBlock
{
    public TrainBlock? HeadBlock { get; private set; }
    public TrainBlock? TailBlock { get; private set; }

    /// <summary>How many cars the front car may pull, and how many have come so far.</summary>
    public int AllocTailCount { get; private set; }
    public int GenerateTailCount { get; private set; }

    public bool IsHeadTrain() => HeadBlock is null;

    public bool IsTailTrain() => TailBlock is null;

    public TrainBlock FirstTrain()
    {
        var car = this;
        while (car.HeadBlock is { } ahead)
            car = ahead;
        return car;
    }

    /// <summary>Finds its rail and its neighbours. An engine follows nobody: what stands before it is another train.</summary>
    private void OnLevelWasLoad(Level level)
    {
        var rail = Movement.RailWaypoints = level.GetRailGroup(GroupID) ?? [];
        int here = Movement.GetCoordToWaypoint();
        if (here < 0 || IsArrivedStation)
            return;

        HeadBlock = IsEngine ? null : CarAt(here + 1);
        TailBlock = CarAt(here - 1) is { IsEngine: false } behind ? behind : null;
        if (IsEngine)
            GenerateTailCount = Board.CenterLayer!.Count(tile => tile != this && tile.GetAvailableTile() is TrainBlock car && car.GroupID == GroupID);
        Seat(rail.Count - here);
        if (HeadBlock is not null)
            LookAt(HeadBlock.GetCoord());
        else
            LookAt(here > 0 && here + 1 < rail.Count ? rail[here + 1] : GetCoord());

        TrainBlock? CarAt(int place) => Movement.GetRailTile(TileLayer.Center, place) is TrainBlock car && car.GroupID == GroupID ? car : null;
    }

    /// <summary>Creates one more car in the rail's first cell, if the train may have it.</summary>
    private TrainBlock? CreateTailTrainBlock()
    {
        var front = FirstTrain();
        var (x, y) = Board.CurrentLevel!.GetCoordToXY(Movement.RailWaypoints[0])!.Value;
        if (front.GenerateTailCount >= front.AllocTailCount || Board.GetCenterTile(x, y) is not null)
            return null;
        if (Board.CreateTileFromIndex(x, y, BlockID, GroupID, usePool: true, playSpawn: false) is not TrainBlock car)
            return null;

        front.GenerateTailCount++;
        car.OnLevelWasLoad(Board.CurrentLevel);
        TailBlock = car;
        car.HeadBlock = this;
        car.TailBlock = null;
        car.Seat(seat + 1);
        return car;
    }

    /// <summary>Takes over the lead from the car before it, which leaves.</summary>
    private void OnChangeHeadTrainBlock(TrainBlock front)
    {
        (held, front.held) = (front.held, []);
        AllocTailCount = front.AllocTailCount;
        GenerateTailCount = front.GenerateTailCount;
        NextMoveCount = front.NextMoveCount;
        HeadBlock = null;
    }

    private void Uncouple()
    {
        UnlockRearranged();
        Movement.Reset();
        (HeadBlock, TailBlock) = (null, null);
        AllocTailCount = GenerateTailCount = NextMoveCount = 0;
    }

    /// <summary>Keeps as many cars ready as the level's trains of this kind will get.</summary>
    private void AllocTails(int count)
    {
        AllocTailCount = count;
        if (count < 2 || GameTableManager.Instance.GetBlockData(RefID) is not { resource: var resource })
            return;

        int missing = 0;
        foreach (var tile in Board.CurrentLevel?.GetTileLayer(TileLayer.Center) ?? [])
        {
            if (tile is TrainHeadTile head && head.index == BlockID)
                missing += head.tailCount - 1;
            else if (tile?.index == RefID)
                missing--;
        }

        if (missing > 0)
            Board.GetTilePools()?.AddPool(missing, resource);
    }
}
