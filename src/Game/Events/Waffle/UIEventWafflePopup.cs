/*
 * Draws the waffle event from its record and turns clicks into messages. Refresh reads the
 * waffles, draws and claims through WaffleEvent and passes the two click methods to the boxes and
 * the gauge. A click sends its message, WaffleHandlers checks and books it, and ReloadOrTellEnd
 * follows.
 */
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Waffle;

/// <summary>The waffle kitchen: its boxes, and the gauge that every draw fills.</summary>
public sealed class UIEventWafflePopup : UIEventBasePopup
{
    /// <summary>The waffles held.</summary>
    public Label? mDestoryCount;

    public Label? mRewardCount;
    public UIEventWaffle_Gauge[] mGaugeItem = [];
    public UIEventWaffle_BlockReward[] mBlockCollectMission = [];

    public void OnClickGachaReward(EventWaffleGachaTable box)
    {
        if (IsBusy)
            return;
        // The popup travels with the message so that the handler, which picks the prize, can call
        // PlayGachaRewardAni on it.
        new EventWaffleGachaMsg(EventId, box, this).Send();
        ReloadOrTellEnd();
    }

    public void OnClickReward(EventWaffleTable milestone)
    {
        new EventWaffleRewardMsg(EventId, milestone).Send();
        ReloadOrTellEnd();
    }

    public void PlayGachaRewardAni(int itemId, int count) => Reward(itemId, count);

    protected override void Refresh()
    {
        mDestoryCount.SetText(UIUtils.GetCountComma(WaffleEvent.WafflesOf(mEventData)));
        var boxes = GameTableManager.Instance.GetWaffleGachaTable();
        for (int i = 0; i < mBlockCollectMission.Length; i++)
        {
            // Slots without a box are hidden: with 3 boxes and 4 slots, slot 3 goes dark.
            mBlockCollectMission[i].SetActiveSelf(i < boxes.Count);
            if (i < boxes.Count)
                mBlockCollectMission[i].Show(boxes[i], WaffleEvent.CanDraw(mEventData, boxes[i]), OnClickGachaReward);
        }

        SetGaugeItem(WaffleEvent.DrawsOf(mEventData));
    }

    private void SetGaugeItem(long draws)
    {
        var milestones = GameTableManager.Instance.GetWaffleTable();
        // Claims are matched by the row's index, the same value that the reward handler books.
        EventStepWidget.Fill(mGaugeItem, milestones, draws, mEventData.GetEventFirstArryValueList(WaffleEvent.Claimed), static row => row.index, OnClickReward);
        // The cast to a nullable int makes Max return null for an empty table instead of throwing,
        // so the label reads "0/0".
        int most = milestones.Max(static row => (int?)row.requireCount) ?? 0;
        // Draws beyond the highest milestone are capped: 35 draws with a top of 30 read "30/30".
        mRewardCount.SetText($"{Math.Min(draws, most)}/{most}");
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventWafflePopup>(LimitedEvent.WAFFLE, static record =>
    {
        record.data[WaffleEvent.Waffles] = [37];
        record.data[WaffleEvent.Draws] = [12];
        record.data[WaffleEvent.Claimed] = [1];
    });
}

/// <summary>One milestone of the gauge.</summary>
public sealed class UIEventWaffle_Gauge : EventStepWidget;
