/*
 * Handles a sent PlayPassRewardMsg in one pass: it records the claim on the free or the paid
 * track, adds that track's item, logs it, and only then calls DirtyCaching, so that call follows
 * all the state changes. The popup comes last and raises EventGoodsChange when it closes.
 */
using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Daily.BattlePass;

/// <summary>Pays a reward of the season's pass. Whether the player may have it was asked by the window.</summary>
internal static class PassRewardHandler
{
    /// <summary>How the server's log names the tracks.</summary>
    private const int FreeTrack = 1, PaidTrack = 2;

    /// <summary>
    /// False only for an index without a row, before anything has changed. No claimed state is read
    /// here, so senders must first check it, as UIWindowBattlePass.OnReciveItem does.
    /// </summary>
    public static bool OnBattlePassRewardMessage(PlayPassRewardMsg msg)
    {
        if (!GameTableManager.GetData<PlayPassTable>(msg.index, out var row))
            return false;

        var store = CachingManager.Instance;
        var (item, count) = msg.isFree ? (row.rewardId, (int)row.rewardCount) : (row.rewardId2, (int)row.rewardCount2);
        if (msg.isFree)
            store.PlayPass.AddPlayPassFree(msg.index);
        else
            store.PlayPass.AddPlayPassPaid(msg.index);
        store.Items.AddItem(item, count);
        store.Logs.AddCommonItemLogCache(LogSubType.BATTLE_REWARD, item, count, val1: msg.index, val2: msg.isFree ? FreeTrack : PaidTrack);
        store.DirtyCaching();
        if (msg.isFree)
            AttributionManager.Instance.SendEvent("free_pass", once: false);
        RewardPopups.Show(new() { mRewards = [new() { itemId = item, quantity = count }], mCloseCallback = static () => UIEvent.Invoke<EventGoodsChange>() });
        return true;
    }
}
