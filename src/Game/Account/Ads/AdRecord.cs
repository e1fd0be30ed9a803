using Brambello.Game.State;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account.Ads;

/// <summary>Today's count and rewards of one kind of rewarded ad.</summary>
public sealed class AdRecord(AdApiType type, int maxCount, int usedCount)
{
    public AdApiType AdType => type;

    public int MaxCount { get; private set; } = maxCount;

    public int UsedCount { get; private set; } = usedCount;

    /// <summary>Below 0 when a patch lowered the maximum.</summary>
    public int RemainCount => MaxCount - UsedCount;

    /// <summary>Rewards that were earned and are not paid out yet.</summary>
    public int RewardCount { get; internal set; }

    public AdErrorType PlayError { get; internal set; }

    /// <summary>The network was asked for an ad, and has not told how it ended.</summary>
    public bool IsPlay { get; internal set; }

    /// <summary>The network has reported the ad on the screen.</summary>
    public bool IsShown { get; internal set; }

    public void SetMaxCount(int count)
    {
        MaxCount = count;
        TellWindows();
    }

    public void SetUsedCount(int count)
    {
        UsedCount = count;
        TellWindows();
    }

    /// <summary>Counts one ad in the player's state. Whoever grants the reward calls it.</summary>
    public void Deduction()
    {
        SetUsedCount(UsedCount + 1);
        var counters = CachingManager.Instance.AdCounters;
        if (AdLimits.IsCountedByServerDay(type))
            counters.SetServerTimeAdRewardCache((int)type, UsedCount);
        else
            counters.SetLocalTimeAdRewardCache((int)type, UsedCount);
    }

    public bool HasReward() => RewardCount > 0;

    /// <summary>Takes one earned reward, if there is any.</summary>
    public bool UsePlayReward()
    {
        if (!HasReward())
            return false;
        RewardCount--;
        return true;
    }

    public void OnPlayStart()
    {
        IsPlay = true;
        IsShown = false;
        PlayError = AdErrorType.NONE;
    }

    public string GetAdTypeString() => type.ToString();

    private void TellWindows()
    {
        if (type == AdApiType.STAGE_CONTINUE)
            UIEvent.Invoke<EventFreeContinueAdCount>();
        else if (type == AdApiType.SHOP_GOLD)
            UIEvent.Invoke<EventFreeGoldAdCount>();
    }
}
