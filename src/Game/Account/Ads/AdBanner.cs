using Brambello.Engine.Platform;

namespace Brambello.Game.Account.Ads;

/// <summary>The banner at the bottom of the screen, shown while the top window has room for one.</summary>
internal sealed class AdBanner
{
    private bool mRequestBanner, mLoadedBanner;

    /// <summary>Whether the top window has room for a banner.</summary>
    private bool mBannerActive;

    public void ShowBanner()
    {
        mBannerActive = true;
        if (AdManager.AreAdsRemoved)
            return;

        if (mLoadedBanner)
        {
            AdManager.Network.SetBannerVisible(true);
            AttributionManager.Instance.SendAdBannerEvent();
        }
        else if (!mRequestBanner)
        {
            mRequestBanner = true;
            AdManager.Network.LoadBanner();
        }
    }

    public void HideBanner()
    {
        mBannerActive = false;
        if (mLoadedBanner)
            AdManager.Network.SetBannerVisible(false);
    }

    public void OnSignal(AdSignal signal)
    {
        if (signal is not (AdSignal.BannerLoaded or AdSignal.BannerLoadFailed))
            return;

        mRequestBanner = false;
        mLoadedBanner = signal == AdSignal.BannerLoaded;
        if (!mBannerActive)
            HideBanner();
    }
}
