/*
 * Adds the reward item named in the message to the player's items, logs it, records that the
 * reward was paid, and only then marks the store as changed and announces the new goods.
 */
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Friends;

/// <summary>Pays the reward for friends from a social network.</summary>
internal static class FriendRewardHandler
{
    public static void OnFriendSNSRewardMessage(FriendSNSRewardMsg msg)
    {
        var store = CachingManager.Instance;
        store.Items.AddItem(msg.rewardItemId, msg.rewardItemCount);
        store.Logs.AddCommonItemLogCache(LogSubType.SNS_REWARD, msg.rewardItemId, msg.rewardItemCount);
        store.Friends.SetSnsFriendRewarded();
        store.DirtyCaching();
        UIEvent.Invoke<EventGoodsChange>();
    }
}
