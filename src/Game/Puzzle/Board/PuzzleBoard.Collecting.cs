using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Collects pieces when the board has settled, and puts the marks of live events on blocks.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>Collects the pieces that are ready. Returns true when there was one.</summary>
    public bool HandleCollectResolves(bool isPerformMove)
    {
        List<Tile>? ready = null;
        foreach (var collector in blockCollectors)
            if (collector.Collect(completed: true) is { Count: > 0 } found)
                (ready ??= []).AddRangeNotContains(found);
        if (ready is null)
            return false;

        foreach (var tile in ready)
            ExplodeTileNonRecursive(tile, isScore: true, isShowFx: true);
        return true;
    }

    /// <summary>Chooses the live event whose marks this board gets. The first stages have none.</summary>
    public void SetCollectEventId()
    {
        if (CurrentPuzzleStage?.CurrentStage is NormalStageTable stage && GameTableManager.Instance.ContentsConf?.eventStart >= stage.index)
            return;
        var services = PuzzleServices.Instance;
        CurrentCollectEventId = services.OpenEventRow(CollectEvent.Florist) is > 0 and var florist ? florist : services.OpenEventRow(CollectEvent.Waffle);
    }

    /// <summary>Puts the event's mark on some random blocks, in the colours that it wants.</summary>
    public void SetCollectEventTiles()
    {
        if (!IsValidCollectEvent() || GameTableManager.Instance.FindNullableData<EventBlockCollectTable>(CurrentCollectEventId) is not { } row)
            return;

        var blocks = Collect(CenterLayer, tile => tile is ColorBlock && row.blockColors?.Contains(tile.GetBlockSubType()) == true);
        blocks.ShuffleRandom();
        foreach (var tile in blocks.Take(row.placementCount))
            ((ColorBlock)tile).OnEnableCollectEvent(CurrentCollectEventId, row.eventSprite);
    }

    /// <summary>Marks blocks again after a reshuffle, if there were marks before it.</summary>
    public void ReplaceCollectEvent(int replaceCount)
    {
        if (replaceCount > 0)
            SetCollectEventTiles();
    }

    public void DisableCollectEvent()
    {
        if (IsValidCollectEvent())
            foreach (var tile in CenterLayer ?? [])
                (tile.GetAvailableTile() as ColorBlock)?.OnDisableCollectEvent();
        CurrentCollectEventId = 0;
    }

    public bool IsValidCollectEvent() => CurrentCollectEventId > 0;
}
