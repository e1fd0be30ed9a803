using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class AdManager : MonoSingleton<AdManager>
{
    public void Initialize() { }

    public bool IsPlayingRewardedAd() => false;

    /// <summary>A rewarded ad was watched to its end.</summary>
    public void Deduction(AdApiType type) { }
}
