using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Florist;

/// <summary>The flower stall.</summary>
public sealed class UIEventFloristPopup : UIEventBasePopup
{
    public Label? mFloristCount;
    public Node[] mParent = [];
    public Node mResource = null!;

    protected override void Refresh()
    {
        mFloristCount.SetText(UIUtils.GetCountComma(FloristEvent.FlowersOf(mEventData)));
        EventCells.Fill(mParent, mResource, FloristEvent.Goods, (UIEventFloristItem cell, EventFloristTable goods) =>
            cell.SetInfo(goods, FloristEvent.Bought(mEventData, goods), FloristEvent.CanBuy(mEventData, goods), OnReceiveItem));
    }

    public void OnReceiveItem(int index)
    {
        if (IsBusy || Outdated() || !GameTableManager.GetData<EventFloristTable>(index, out var goods) || !FloristEvent.CanBuy(mEventData, goods))
            return;
        if (goods.itemId == (int)GoodsType.Heart && !ShopChecks.IsRecivedHeart(goods.itemCount))
            return;

        new EventFloristMsg(EventId, goods, isFirstReward: mEventData.GetEventFirstArrayCount(FloristEvent.BoughtCounts) == 0).Send();
        Reload();
        Reward(goods.itemId, goods.itemCount, seconds: 0);
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventFloristPopup>(LimitedEvent.FLORIST, static record =>
    {
        record.data[FloristEvent.Flowers] = [58];
        record.data[FloristEvent.BoughtRows] = [1, 3];
        record.data[FloristEvent.BoughtCounts] = [1, 1];
    });
}
