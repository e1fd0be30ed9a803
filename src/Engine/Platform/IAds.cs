namespace Brambello.Engine.Platform;

public enum AdUnit { Rewarded, Interstitial, Banner }

/// <summary>What an ad network reports, at any time after it was asked.</summary>
public enum AdSignal
{
    RewardedAvailable, RewardedOpened, RewardedClicked, RewardEarned, RewardedFailed, RewardedClosed,
    InterstitialReady, InterstitialLoadFailed, InterstitialShown, InterstitialFailed, InterstitialClosed,
    BannerLoaded, BannerLoadFailed,
}

/// <summary>An ad network. It reports on the game's thread.</summary>
public interface IAds
{
    event Action<AdSignal>? Signalled;

    /// <summary>False where no ad will ever come, so that nobody waits for one.</summary>
    bool HasAds { get; }

    bool IsInterstitialReady { get; }

    /// <summary>Tells the network's partners whom they may treat as an adult, and whether to follow the state of the connection.</summary>
    void Configure(bool isAgeRestricted, bool isChildDirected, bool tracksNetwork);

    void Initialize(string appKey, AdUnit unit);

    void Pause(bool paused);

    void ShowRewarded();

    void LoadInterstitial();

    /// <summary>Whether a place in the game has had all the ads it may have for now.</summary>
    bool IsCapped(string placement);

    void ShowInterstitial(string? placement);

    /// <summary>A loaded banner is shown at once, as wide as the screen and at its bottom.</summary>
    void LoadBanner();

    void SetBannerVisible(bool visible);
}
