using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core.Messages;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Treasure;

/// <summary>The island with the day's chests.</summary>
public sealed class UIEventTreasurePopup : UIEventBasePopup
{
    public Node[] mParent = [];
    public Node mResource = null!;

    protected override int NeededLists => 3;

    public override void SetEventData(EventMasterData master, EventApiData? data)
    {
        base.SetEventData(master, data);
        CloseWhenEnded();
    }

    public void StartGacha(int index)
    {
        if (IsBusy || Outdated(withDialog: true) || !GameTableManager.GetData<EventTreasureTable>(index, out var box))
            return;
        if (TreasureEvent.StateOf(mEventData, box) != BoxState.COMPLETE)
            return;
        if (GameTableManager.Instance.GetRandomGacha(TreasureEvent.GachaGroup) is not { } prize)
            return;

        new EventTreasureMsg(EventId, (short)index, new() { itemId = prize.itemId, quantity = prize.count }).Send();
        Reload();
        Reward(prize.itemId, prize.count);
    }

    [Operation]
    public void OnItemRewardGachaListClick() => UIEventTreasureGachaPopup.Open();

    protected override void Refresh() =>
        EventCells.Fill(mParent, mResource, TreasureEvent.Boxes, (UIScrollItem_EventTreasure cell, EventTreasureTable box) =>
            cell.Show(box, TreasureEvent.ProgressOf(mEventData, box), TreasureEvent.StateOf(mEventData, box), StartGacha));

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventTreasurePopup>(LimitedEvent.TREASURE, static record =>
    {
        record.data[TreasureEvent.Collected] = [75, 96, 84, 41, 3];
        record.data[TreasureEvent.Opened] = [record.data[TreasureEvent.Kinds][0]];
    });
}
