using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.State;

/// <summary>Begins the new day at midnight. The device's midnight decides nearly all of it, the server's only what belongs to live events.</summary>
public sealed class DayChange(CachingManager store)
{
    /// <summary>Before the lobby the tables may be missing; the end of the patch makes up for a midnight that passed meanwhile.</summary>
    private static bool IsPlaying => GameSceneManager.IsInstance() && GameSceneManager.Instance.GetCurSceneType() > GameSceneType.PatchScene;

    public void LocalTimeExpireDateEvent(IEvent? _)
    {
        if (IsPlaying)
            ExpireLocalTimeDataRefresh();
    }

    public void ServerTimeExpireDateEvent(IEvent? _)
    {
        if (!IsPlaying)
            return;
        ExprieServerTimeDataRefresh();
        UIEvent.Invoke<EventLobbyAllBadge>();
        UIEvent.Invoke<EventLimitedBtn>();
    }

    /// <summary>Brings the events' records and their ad counters up to the server's day. It may run any number of times a day.</summary>
    public void ExprieServerTimeDataRefresh()
    {
        store.AdCounters.AdRewardInfoServerTimeExpireRefrsh();
        store.Events.CheckEventData();
    }

    /// <summary>Resets what belongs to an earlier day, and nothing else: it may run any number of times a day.</summary>
    public void ExpireLocalTimeDataRefresh()
    {
        store.Quests.QuestInfoExpireRefrsh();
        store.Purchases.PurchaseLimitInfoExpireRefrsh();
        store.AdCounters.AdRewardInfoLocalTimeExpireRefrsh();
        store.Friends.CheckFriendHeartRefresh();
        store.Attendance.SetLastAttend();
    }
}
