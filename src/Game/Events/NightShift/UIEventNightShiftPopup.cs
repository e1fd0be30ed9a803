/*
 * Shows today's quests and the event's rewards, and sends a message when one is claimed. Refresh
 * reads the record and hands each widget its data with a click method as callback; the widget
 * calls it back with the number it was given. The handlers decide whether a claim counts, so the
 * popup doesn't check that again.
 */
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.NightShift;

/// <summary>The day's quests, and below them the rewards for all quests of the event.</summary>
public sealed class UIEventNightShiftPopup : UIEventBasePopup
{
    public Label? mTotalRewardCount;
    public UIEventNightShift_BlockReward[] mBlockCollectMission = [];
    public UIEventNightShift_AddReward[] mRewardArray = [];

    /// <summary>The quest row on show. A claim names it, so that one made after midnight is refused.</summary>
    private EventNightShiftQuestTable? mTable;

    public void OnClickQuestReward(int place)
    {
        if (mTable is not { } shown)
            return;
        // The answer isn't looked at: the window reloads after a refusal too, which can mean that
        // the day's row has changed.
        new EventNightShiftQuestRewardMsg(EventId, place, shown).Send();
        ReloadOrTellEnd();
    }

    public void OnClickReward(int index)
    {
        // The index is the key of the reward's row, as the card passes it, not a place in
        // mRewardArray.
        if (!GameTableManager.GetData<EventNightShiftTable>(index, out var reward))
            return;
        new EventNightShiftRewardMsg(EventId, reward).Send();
        ReloadOrTellEnd();
    }

    protected override void Refresh()
    {
        mTable = NightShiftEvent.TodayOf(mEventData);
        foreach (var (place, widget) in mBlockCollectMission.Index())
        {
            // Null without a row for today or where its arrays are too short: a row with two
            // targets hides the third widget.
            var quest = mTable is { } today ? NightQuest.Of(mEventData, today, place) : null;
            widget.SetActiveSelf(quest.HasValue);
            if (quest.HasValue)
                widget.Show(place, quest.Value, OnClickQuestReward);
        }

        var rewards = GameTableManager.Instance.GetNightShiftTable();
        foreach (var (i, widget) in mRewardArray.Index())
        {
            widget.SetActiveSelf(i < rewards.Count);
            if (i < rewards.Count)
                widget.Show(rewards[i], mEventData, OnClickReward);
        }

        mTotalRewardCount.SetNumber(NightShiftEvent.TotalOf(mEventData));
    }

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventNightShiftPopup>(LimitedEvent.NIGHTSHIFT, static record =>
    {
        record.data[0][1] = 8;
        record.data[NightShiftEvent.ClaimedRewards] = [1];
        record.data[NightShiftEvent.Collected] = [140, 125, 2];
        // Claimed quests are noted by their target, not by their place.
        record.data[NightShiftEvent.ClaimedQuests] = [NightShiftEvent.TodayOf(record)?.target?[0] ?? 0];
    });
}
