using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Account.Ads;

/// <summary>Pays the rewards of the ads before and after a stage.</summary>
internal static class AdRewardHandlers
{
    private const int Diamond = (int)GoodsType.Diamond, Heart = (int)GoodsType.Heart;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>In spite of its name the amount is paid in diamonds.</summary>
    public static void OnAdGoldDoneMessage(AdGoldDoneMsg msg)
    {
        AdManager.Instance.Deduction(AdApiType.STAGE_GOLD);
        Store.Items.AddItem(Diamond, msg.gold);
        Store.Logs.AddCommonItemLogCache(LogSubType.AD_REWARD, Diamond, msg.gold, val1: Diamond);
        Announce(Diamond, msg.gold, "clear_ad_claim");
    }

    public static void OnAdStageHeartMessage()
    {
        AdManager.Instance.Deduction(AdApiType.STAGE_HEART);
        Store.Items.AddItem(Heart, 1);
        Announce(Heart, quantity: 1, "play_ad_item");
    }

    private static void Announce(int itemId, int quantity, string attribution)
    {
        Store.DirtyCaching();
        RewardPopups.ShowRewardPopup([new() { itemId = itemId, quantity = quantity }]);
        UIEvent.Invoke<EventGoodsChange>();
        AttributionManager.Instance.SendEvent(attribution, once: false);
    }
}
