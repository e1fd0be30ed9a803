using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account.Ads;

/// <summary>The one place where the game meets the ad network. It keeps the day's records; it grants no reward and counts no ad by itself.</summary>
public sealed class AdManager : MonoSingleton<AdManager>
{
    private readonly Dictionary<AdApiType, AdRecord> mDicRewardRecord = [];

    /// <summary>Work that the network's reports have left for the next frame.</summary>
    private readonly Queue<Action> mMainActionQueue = [];

    private readonly RewardedAds rewarded;
    private readonly Interstitials interstitials;
    private readonly AdBanner banner = new();
    private bool mInitialize, isPauseBgm;

    public AdManager()
    {
        interstitials = new(this);
        rewarded = new(this, interstitials);
    }

    /// <summary>The game went to the background because an ad was shown.</summary>
    public bool IsApplicationPauseByAd { get; internal set; }

    /// <summary>The next good moment shows an interstitial.</summary>
    public bool ReserveInterstitialFlag => interstitials.IsReserved;

    internal static IAds Network => PlatformServices.Instance.Ads;

    /// <summary>The player has bought freedom from interstitials and banners.</summary>
    internal static bool AreAdsRemoved => CachingManager.Instance.Hearts.IsUseAdRemovePeriod();

    protected override double DueIn => mMainActionQueue.Count > 0 ? 0 : double.PositiveInfinity;

    public void Initialize()
    {
        if (mInitialize)
            return;

        mInitialize = true;
        Network.Configure(isAgeRestricted: false, isChildDirected: false, tracksNetwork: true);
        string appKey = GameConfiguration.Load()?.mAdAppKey ?? "";
        foreach (var unit in Enum.GetValues<AdUnit>())
            Network.Initialize(appKey, unit);
        LogManager.SendOnce("A20_AdCall");
        Network.Signalled += rewarded.OnSignal;
        Network.Signalled += interstitials.OnSignal;
        Network.Signalled += banner.OnSignal;
        UIEvent.AddEvent<UIActiveBannerEvent>(OnBannerWanted);
        UIEvent.AddEvent<EventSceneExit>(OnSceneExit);
        AdLog.Step("sdkInitialized");
    }

    /// <summary>Today's record of a kind of ad; null until the day's counters are loaded.</summary>
    public AdRecord? GetAdRecord(AdApiType type) => mDicRewardRecord.GetValueOrDefault(type);

    /// <summary>How many of this kind the player can still watch today.</summary>
    public int GetRewardAdRemainCount(AdApiType type) => GetAdRecord(type)?.RemainCount ?? 0;

    /// <summary>The player lacks the hearts for a stage, and may still watch an ad for one.</summary>
    public bool OffersHeart =>
        UIUtils.IsNoticeLobbyOpen() && !CachingManager.Instance.Hearts.IsStageStartAble() && GetRewardAdRemainCount(AdApiType.STAGE_HEART) > 0;

    public void SetUsedCount(AdApiType type, int count) => GetAdRecord(type)?.SetUsedCount(count);

    /// <inheritdoc cref="AdRecord.Deduction"/>
    public void Deduction(AdApiType type) => GetAdRecord(type)?.Deduction();

    /// <summary>Takes over how many ads a day the tables allow.</summary>
    public void SetMaxCount()
    {
        foreach (var record in mDicRewardRecord.Values)
            record.SetMaxCount(AdLimits.MaxOf(record.AdType));
    }

    public void LoadLocalTimeRecord(bool isExpiredDay) => LoadRecord(isExpiredDay, byServerDay: false);

    public void LoadServerTimeRecord(bool isExpiredDay) => LoadRecord(isExpiredDay, byServerDay: true);

    /// <param name="callback">The ad was watched: it grants the reward, and counts the ad where its kind is counted.</param>
    /// <param name="errorCallback">Gets the reason why there is no reward.</param>
    public void ShowRewardedAd(AdApiType adType, Action? callback, Action<AdErrorType>? errorCallback = null) => rewarded.Show(adType, callback, errorCallback);

    public bool IsPlayingRewardedAd() => rewarded.IsPlaying;

    public void ResetRewardedAdFlag() => IsApplicationPauseByAd = false;

    public void SetInterstitialReserveFlag(bool reserve) => interstitials.Reserve(reserve);

    /// <summary>False when no ad is shown; the callback has run then.</summary>
    public bool CheckShowInterstitial(bool isLobby, Action? callback, string? placementsName) => interstitials.Check(isLobby, callback, placementsName);

    /// <summary>Drops the callback that waits for the end of an interstitial.</summary>
    public void DestroyInterstitialAd() => interstitials.DropCompletion();

    protected override void OnFrame()
    {
        while (mMainActionQueue.TryDequeue(out var work))
            work();
    }

    protected override void OnPause(bool paused) => Network.Pause(paused);

    internal void Later(Action work) => mMainActionQueue.Enqueue(work);

    /// <summary>Only music that an ad has paused is resumed.</summary>
    internal void PauseMusic(bool pause)
    {
        if (pause == isPauseBgm)
            return;
        isPauseBgm = pause;
        SoundManager.Instance.PauseBGMSound(pause);
    }

    private void LoadRecord(bool isExpiredDay, bool byServerDay)
    {
        var group = Array.FindAll(Enum.GetValues<AdApiType>(), type => type < AdApiType.CNT && AdLimits.IsCountedByServerDay(type) == byServerDay);
        if (!isExpiredDay && group.Any(mDicRewardRecord.ContainsKey))
            return;

        var counters = CachingManager.Instance.AdCounters;
        foreach (var type in group)
        {
            var stored = byServerDay ? counters.GetAdRewardServerTimeCache((int)type) : counters.GetAdRewardLocalTimeCache((int)type);
            int owed = mDicRewardRecord.GetValueOrDefault(type)?.RewardCount ?? 0;
            mDicRewardRecord[type] = new(type, AdLimits.MaxOf(type), stored?.count ?? 0) { RewardCount = owed };
        }
    }

    private void OnBannerWanted(IEvent? data)
    {
        if (data is UIActiveBannerData { isOn: true })
            banner.ShowBanner();
        else
            banner.HideBanner();
    }

    private void OnSceneExit(IEvent? data)
    {
        banner.HideBanner();
        rewarded.DropWaitingPopup();
    }
}
