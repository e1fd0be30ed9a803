namespace Brambello.Engine.Platform;

/// <summary>A desktop has no ad network: every request fails at once.</summary>
public sealed class DesktopAds : IAds
{
    public event Action<AdSignal>? Signalled;

    public bool HasAds => false;

    public bool IsInterstitialReady => false;

    public void Configure(bool isAgeRestricted, bool isChildDirected, bool tracksNetwork) { }

    public void Initialize(string appKey, AdUnit unit) { }

    public void Pause(bool paused) { }

    public void ShowRewarded() => Signalled?.Invoke(AdSignal.RewardedFailed);

    public void LoadInterstitial() => Signalled?.Invoke(AdSignal.InterstitialLoadFailed);

    public bool IsCapped(string placement) => false;

    public void ShowInterstitial(string? placement) => Signalled?.Invoke(AdSignal.InterstitialFailed);

    public void LoadBanner() => Signalled?.Invoke(AdSignal.BannerLoadFailed);

    public void SetBannerVisible(bool visible) { }
}
