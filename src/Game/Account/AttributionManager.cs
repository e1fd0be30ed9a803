using Brambello.Game.Core;

namespace Brambello.Game.Account;

public sealed class AttributionManager : Singleton<AttributionManager>
{
    public void Initialize() { }

    /// <param name="once">Only the first time.</param>
    public void SendEvent(string name, bool once) { }

    public void SendEvent(string name, int number) => SendEvent($"{name}{number}", once: false);

    public void SendAdBannerEvent() { }

    public void SendAdInterstitialEvent() { }

    public void SendAdRewardEvent() { }
}
