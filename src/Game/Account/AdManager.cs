using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class AdManager : MonoSingleton<AdManager>
{
    public void Initialize() { }

    public bool IsPlayingRewardedAd() => false;

    /// <summary>A rewarded ad was watched to its end.</summary>
    public void Deduction(AdApiType type) { }

    /// <summary>Today's record of a kind of ad; null while there are no ads.</summary>
    public AdRecord? GetAdRecord(AdApiType type) => null;

    /// <summary>How many of this kind the player can still watch today.</summary>
    public int GetRewardAdRemainCount(AdApiType type) => 0;

    /// <param name="callback">The ad was watched to its end.</param>
    /// <param name="errorCallback">Gets the reason why there is none.</param>
    public void ShowRewardedAd(AdApiType type, Action? callback, Action<int>? errorCallback = null) => errorCallback?.Invoke(1);

    /// <summary>The game went to the background because an ad was shown.</summary>
    public bool IsApplicationPauseByAd => false;

    public void ResetRewardedAdFlag() { }

    /// <summary>The next good moment shows an ad.</summary>
    public void SetInterstitialReserveFlag(bool on) { }
}

/// <summary>What ads of one kind have brought today.</summary>
public sealed class AdRecord
{
    /// <summary>Takes one earned reward, if there is any.</summary>
    public bool UsePlayReward() => false;
}
