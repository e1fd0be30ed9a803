using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Pieces that are collected when the board has settled, and the marks of live events.</summary>
public sealed partial class PuzzleBoard
{
    /// <summary>True when something was collected.</summary>
    public bool HandleCollectResolves(bool isPerformMove)
    {
        List<Tile>? ready = null;
        foreach (var collector in blockCollectors)
            if (collector.Collect(completed: true) is { Count: > 0 } found) (ready ??= []).AddRangeNotContains(found);
        if (ready is null) return false;
        foreach (var tile in ready) ExplodeTileNonRecursive(tile, isScore: true, isShowFx: true);
        return true;
    }

    /// <summary>Chooses the live event whose marks this board gets. The first stages have none.</summary>
    public void SetCollectEventId()
    {
        if (CurrentPuzzleStage?.CurrentStage is NormalStageTable stage && GameTableManager.Instance.ContentsConf?.eventStart >= stage.index) return;
        var services = PuzzleServices.Instance;
        CurrentCollectEventId = services.OpenEventRow(CollectEvent.Florist) is > 0 and var florist ? florist : services.OpenEventRow(CollectEvent.Waffle);
    }

    /// <summary>Marks some blocks, drawn among those whose colour the event wants.</summary>
    public void SetCollectEventTiles()
    {
        if (!IsValidCollectEvent() || GameTableManager.Instance.FindNullableData<EventBlockCollectTable>(CurrentCollectEventId) is not { } row) return;
        var blocks = Collect(CenterLayer, tile => tile is ColorBlock && row.blockColors?.Contains(tile.GetBlockSubType()) == true);
        blocks.ShuffleRandom();
        foreach (var tile in blocks.Take(row.placementCount)) ((ColorBlock)tile).OnEnableCollectEvent(CurrentCollectEventId, row.eventSprite);
    }

    /// <summary>The board has new colours, and these marks were on it before.</summary>
    public void ReplaceCollectEvent(int replaceCount)
    {
        if (replaceCount > 0) SetCollectEventTiles();
    }

    public void DisableCollectEvent()
    {
        if (IsValidCollectEvent())
            foreach (var tile in CenterLayer ?? []) (tile.GetAvailableTile() as ColorBlock)?.OnDisableCollectEvent();
        CurrentCollectEventId = 0;
    }

    public bool IsValidCollectEvent() => CurrentCollectEventId > 0;
}
