using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Account.Ads;

/// <summary>Decides when an ad may interrupt the game: a stage reserves one, and the lobby or the next stage's start shows it.</summary>
internal sealed class Interstitials(AdManager manager)
{
    private const string Kind = "Interstitial";

    private bool mLoadingInterstitialAd, mIsPlayInterstitialAd;

    /// <summary>The lobby had no interstitial loaded, so the next stage's start shows one.</summary>
    private bool mShowFailInterstitial;

    /// <summary>The Unix time before which no interstitial is shown.</summary>
    private long mInterstialCooltime;

    private Action? mShowInstitialCallback;

    public bool IsReserved { get; private set; }

    private static ContentsConfiguration? Conf => GameTableManager.Instance.ContentsConf;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    /// <summary>New players see no interstitials.</summary>
    private static bool IsFarEnough => CachingManager.Instance.Stages.GetBestStageNormal() > Conf?.startAdLimit;

    public void Reserve(bool reserve)
    {
        if (reserve && AdManager.AreAdsRemoved)
            return;

        IsReserved = reserve;
        if (reserve)
            manager.Later(Preload);
    }

    /// <summary>Shows an interstitial if one is due. The completion always runs; on false it has run already.</summary>
    public bool Check(bool isLobby, Action? completion, string? placement)
    {
        mShowInstitialCallback = completion;
        bool isOwed = IsReserved || (!isLobby && mShowFailInterstitial);
        bool isShown = isOwed && IsFarEnough && Now >= mInterstialCooltime && !AdManager.AreAdsRemoved && Show(isLobby, placement);
        if (!isShown)
            Complete();
        return isShown;
    }

    public void DropCompletion()
    {
        if (mIsPlayInterstitialAd)
            mShowInstitialCallback = null;
    }

    public void BeginCoolDown() => mInterstialCooltime = Now + (Conf?.adTimeLimit ?? 0);

    public void OnSignal(AdSignal signal)
    {
        switch (signal)
        {
            case AdSignal.InterstitialReady:
                manager.Later(() => EndLoading("requestSuccess"));
                break;
            case AdSignal.InterstitialLoadFailed:
                manager.Later(() => EndLoading("requestFail"));
                break;
            case AdSignal.InterstitialShown:
                mIsPlayInterstitialAd = false;
                manager.Later(() => EndShow("showSuccessCallback"));
                break;
            case AdSignal.InterstitialFailed:
                mIsPlayInterstitialAd = false;
                EndShow("showFailCallback");
                break;
            case AdSignal.InterstitialClosed:
                manager.Later(OnClosed);
                break;
        }
    }

    private bool Show(bool isLobby, string? placement)
    {
        IsReserved = false;
        mShowFailInterstitial = false;
        if (string.IsNullOrEmpty(placement))
            placement = null;
        if (mIsPlayInterstitialAd || (placement is not null && AdManager.Network.IsCapped(placement)))
            return false;

        if (!AdManager.Network.IsInterstitialReady)
        {
            mShowFailInterstitial = isLobby;
            manager.Later(Preload);
            return false;
        }

        QuestManager.Instance.UpdateQuest(QuestSubType.AdView, count: 1, condition: 0);
        mIsPlayInterstitialAd = true;
        manager.PauseMusic(true);
        BeginCoolDown();
        AdLog.Step("showStart", Kind);
        AdManager.Network.ShowInterstitial(placement);
        return true;
    }

    private void Preload()
    {
        if (!IsFarEnough)
            return;

        bool wasLoading = mLoadingInterstitialAd;
        mLoadingInterstitialAd = !AdManager.Network.IsInterstitialReady;
        if (wasLoading || !mLoadingInterstitialAd)
            return;
        AdLog.Step("request", Kind);
        AdManager.Network.LoadInterstitial();
    }

    private void EndLoading(string step)
    {
        mLoadingInterstitialAd = false;
        AdLog.Step(step, Kind);
    }

    private void EndShow(string step)
    {
        AdLog.Step(step, Kind);
        manager.PauseMusic(false);
        Complete();
    }

    private void OnClosed()
    {
        mIsPlayInterstitialAd = false;
        manager.PauseMusic(false);
        Preload();
    }

    private void Complete()
    {
        Once.Take(ref mShowInstitialCallback)?.Invoke();
        AttributionManager.Instance.SendAdInterstitialEvent();
    }
}
