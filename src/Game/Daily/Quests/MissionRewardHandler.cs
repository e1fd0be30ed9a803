/*
 * Answers a MissionRewardMsg, which may name several missions at once. GetMissionReward claims and
 * pays them one by one and gathers what was paid; that list then decides between the notice that
 * nothing was claimed and the popup with its logs. Whether a mission is claimable rests with the
 * quest records and QuestManager, not with this class.
 */
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Events.Capsule;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Daily.Quests;

/// <summary>Pays missions, each once whatever it is asked.</summary>
internal static class MissionRewardHandler
{
    private const int NoRewardText = 1200012;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>False when none of the missions could be claimed.</summary>
    public static bool OnMissionRewardMessage(MissionRewardMsg msg)
    {
        if (msg.indexArray.IsNullOrEmpty())
            return false;

        var rewards = GetMissionReward(msg.indexArray);
        if (rewards.Count == 0)
        {
            UIWindowDialogCommon.BaseOpen(NoRewardText, callBack: null);
            return false;
        }

        CapsuleEvent.CountMissions(msg.indexArray.Length);
        Store.DirtyCaching();
        ShowMissionRewardUI(rewards);
        SendMissionLogData(rewards);
        return true;
    }

    /// <summary>Claims and pays what can be claimed, and returns the rewards with each item once.</summary>
    private static List<RewardItem> GetMissionReward(int[] indexArray)
    {
        List<RewardItem> rewards = [];
        foreach (int index in indexArray)
        {
            if (!GameTableManager.GetData<QuestTable>(index, out var row))
                continue;
            // QuestChageReward marks the mission as claimed, so it must run last in the test and
            // before the payment. With indexes 7, 7 the second pass finds it claimed and pays
            // nothing.
            if (!Store.Quests.CanQuestReward(index) || !QuestManager.Instance.QuestChageReward(index))
                continue;

            Store.Items.AddItem(row.rewardId, row.rewardcount);
            Store.Logs.AddCommonItemLogCache(LogSubType.QUEST_REWARD, row.rewardId, row.rewardcount, val1: row.index);
            // Merges only for display; the item and its log entry above are written per mission.
            RewardPopups.AddRewardItemItem(rewards, new() { itemId = row.rewardId, quantity = row.rewardcount });
        }

        return rewards;
    }

    private static void ShowMissionRewardUI(List<RewardItem> rewards) =>
        RewardPopups.Show(new() { mRewards = [.. rewards], mCloseCallback = static () => UIEvent.Invoke<EventGoodsChange>() });

    private static void SendMissionLogData(List<RewardItem> rewards)
    {
        // Runs on the merged list: two missions that pay the same item send one log here, but made
        // two entries in the log cache.
        foreach (var reward in rewards)
            LogManager.RewardItemLogSend(reward, "Quest");
    }
}
