using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class AdManager : MonoSingleton<AdManager>
{
    public void Initialize() { }

    public bool IsPlayingRewardedAd() => false;
}
