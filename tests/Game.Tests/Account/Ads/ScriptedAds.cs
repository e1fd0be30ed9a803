using Brambello.Engine.Platform;

namespace Brambello.Game.Tests.Account.Ads;

/// <summary>An ad network that notes what it is asked, and reports what the test tells it to.</summary>
public sealed class ScriptedAds : IAds
{
    public event Action<AdSignal>? Signalled;

    public List<string> Asked { get; } = [];

    public bool HasAds => true;

    public bool IsInterstitialReady { get; set; }

    public void Report(params AdSignal[] signals)
    {
        foreach (var signal in signals)
            Signalled?.Invoke(signal);
    }

    public void Configure(bool isAgeRestricted, bool isChildDirected, bool tracksNetwork) { }

    public void Initialize(string appKey, AdUnit unit) { }

    public void Pause(bool paused) { }

    public bool IsCapped(string placement) => false;

    public void ShowRewarded() => Asked.Add("show rewarded");

    public void LoadInterstitial() => Asked.Add("load interstitial");

    public void ShowInterstitial(string? placement) => Asked.Add("show interstitial");

    public void LoadBanner() => Asked.Add("load banner");

    public void SetBannerVisible(bool visible) => Asked.Add(visible ? "show banner" : "hide banner");
}
