using Brambello.Engine.Hosting;
using Brambello.Game.Core;

namespace Brambello.Game.Account;

/// <summary>Reports the milestones by which advertising is judged. On a desktop they go to the log and nowhere else.</summary>
public sealed class AttributionManager : Singleton<AttributionManager>
{
    private const string Currency = "USD";

    private readonly bool isProduction = GameConfiguration.IsProductionEnv;

    /// <summary>The service starts in every environment; its key and the app's id stay out of the log.</summary>
    public void Initialize()
    {
        bool isKnown = GameConfiguration.Load() is { mAttributionKey.Length: > 0, mAttributionAppId.Length: > 0 };
        Log.Info(isKnown ? $"Attribution started, in {Currency}." : "Attribution started without a key.");
        if (LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_NEW_USER, defaultValue: false))
            SendEvent("first_Open", once: true);
    }

    /// <param name="once">Only when this event was never sent before.</param>
    public void SendEvent(string name, bool once)
    {
        if (!isProduction || (once && LocalPrefs.GetBoolFromKey(name, defaultValue: false)))
            return;
        LocalPrefs.SetBoolFromKey(name, true);
        Report(name, hasValue: true);
    }

    public void SendEvent(string name, int number)
    {
        if (isProduction)
            Report($"{name}{number}", hasValue: true);
    }

    public void SendAdBannerEvent() => SendAdEvent("ad_banner");

    public void SendAdInterstitialEvent()
    {
        SendAdEvent("ad_interstitial");
        if (Count(LocalPrefs.PREFS_AD_VIEW) is (10 or 20) and int seen)
            SendEvent($"ad_inters_{seen}", once: true);
    }

    public void SendAdRewardEvent()
    {
        SendAdEvent("ad_rewarded");
        if (Count(LocalPrefs.PREFS_AD_REWARD) is (5 or 10) and int paid)
            SendEvent($"ad_reward_{paid}", once: true);
    }

    private void SendAdEvent(string kind)
    {
        if (!isProduction)
            return;

        Report("ad_revenue", hasValue: false);
        Report("ad_view", hasValue: false);
        SendEvent(kind, once: false);
    }

    /// <summary>Adds one to a counter and tells its new value; outside production nothing is counted.</summary>
    private int Count(string key)
    {
        if (!isProduction)
            return 0;

        int count = LocalPrefs.GetIntFromKey(key, defaultValue: 0) + 1;
        LocalPrefs.SetIntFromKey(key, count);
        return count;
    }

    private static void Report(string name, bool hasValue) => Log.Info($"Attribution: {name}{(hasValue ? " Value=1" : "")}");
}
