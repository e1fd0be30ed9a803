using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class AdManager : MonoSingleton<AdManager>
{
    public void Initialize() { }

    /// <summary>Takes over how many ads a day the tables allow.</summary>
    public void SetMaxCount() { }

    /// <summary>False when no ad is shown; the callback has run then.</summary>
    public bool CheckShowInterstitial(bool isLobby, Action? callback, string? placementName)
    {
        callback?.Invoke();
        return false;
    }

    /// <summary>Whoever waited for the end of an ad hears nothing any more.</summary>
    public void DestroyInterstitialAd() { }

    public bool IsPlayingRewardedAd() => false;

    /// <summary>A rewarded ad was watched to its end.</summary>
    public void Deduction(AdApiType type) { }
}
