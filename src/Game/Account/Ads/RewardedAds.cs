using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Account.Ads;

/// <summary>Plays one rewarded ad at a time. Where the network has none, or shows none in time, the game's own waiting popup pays instead.</summary>
internal sealed class RewardedAds(AdManager manager, Interstitials interstitials)
{
    private const int DefaultTimeOut = 30;

    private Routine? mShowRoutine;

    /// <summary>The record that the network's reports are about.</summary>
    private AdRecord? mCurrentRewardeAd;

    private UIAdLoadingPopup? waitingPopup;

    public bool IsPlaying => mShowRoutine is not null || waitingPopup.Alive() is { IsCounting: true };

    private static float ShowTimeOut => GameTableManager.Instance.ContentsConf is { adShowTimeOut: not 0 } conf ? conf.adShowTimeOut : DefaultTimeOut;

    public void Show(AdApiType type, Action? pay, Action<AdErrorType>? fail)
    {
        if (!IsOnline(fail))
            return;

        var record = manager.GetAdRecord(type);
        if (IsPlaying || record is not { RemainCount: > 0 })
        {
            fail?.Invoke(IsPlaying ? AdErrorType.ALREADY_SHOWN : record is null ? AdErrorType.NOT_FIND_ADRECORD : AdErrorType.NOT_ENOUGH_REMAIN_COUNT);
            return;
        }

        QuestManager.Instance.UpdateQuest(QuestSubType.AdView, count: 1, condition: 0);
        if (AdManager.Network.HasAds)
            mShowRoutine = manager.Start(Play(record, pay, fail));
        else
            ShowInnerAd(record, pay);
    }

    /// <summary>Takes the waiting popup away unpaid: the windows that asked for it end with their scene.</summary>
    public void DropWaitingPopup()
    {
        if (waitingPopup.Alive() is { IsCounting: true } popup)
            popup.InActive();
    }

    public void OnSignal(AdSignal signal)
    {
        if (mCurrentRewardeAd is not { } record)
            return;

        // A reward that is reported after the closing is not paid.
        if (signal == AdSignal.RewardedClosed)
            mCurrentRewardeAd = null;
        manager.Later(() => Follow(record, signal));
    }

    private static bool IsOnline(Action<AdErrorType>? fail)
    {
        if (WebManager.IsConnectInternet())
            return true;

        UINetworkErrorPopup.OpenNoConnection();
        fail?.Invoke(AdErrorType.DISCONENCT);
        return false;
    }

    private static void Follow(AdRecord record, AdSignal signal)
    {
        switch (signal)
        {
            case AdSignal.RewardedAvailable:
                AdLog.Step("loadSuccess", record);
                break;
            case AdSignal.RewardedOpened:
                record.IsShown = true;
                AdLog.Step("onShwon", record);
                break;
            case AdSignal.RewardedClicked:
                AdLog.Step("onClick", record);
                break;
            case AdSignal.RewardEarned:
                End(record, AdErrorType.NONE, "success");
                break;
            case AdSignal.RewardedFailed:
                End(record, AdErrorType.PLAY_FAIL, "play_fail");
                break;
            case AdSignal.RewardedClosed when record.IsPlay:
                End(record, AdErrorType.USER_PLAY_CANCEL, "cancel");
                break;
        }
    }

    private static void End(AdRecord record, AdErrorType error, string step)
    {
        record.IsPlay = false;
        record.PlayError = error;
        AdLog.Step(step, record);
    }

    private void CheckEarnedReward(AdRecord watched, Action? pay)
    {
        // Midnight may have replaced the record during the ad.
        var record = manager.GetAdRecord(watched.AdType) ?? watched;
        record.RewardCount++;
        pay?.Invoke();
        // A stage takes the reward of these two when it begins.
        if (record.AdType is not (AdApiType.STAGE_BOOSTER or AdApiType.STAGE_SCORE))
            record.UsePlayReward();
        AdLog.Rewarded(record.AdType);
    }

    private IEnumerator<Wait> Play(AdRecord record, Action? pay, Action<AdErrorType>? fail)
    {
        BeginAd(record);
        var clock = manager.SceneWorld.Clock;
        double deadline = clock.RealNow + ShowTimeOut;
        do
            yield return Wait.Frame;
        while (record.IsPlay && (record.IsShown || clock.RealNow <= deadline));

        bool timedOut = record.IsPlay;
        EndAd(record);
        if (timedOut)
        {
            if (IsOnline(fail))
                ShowInnerAd(record, pay);
        }
        else if (record.PlayError == AdErrorType.NONE)
        {
            CheckEarnedReward(record, pay);
            AdLog.Step("showRewardAdComplete", record);
        }
        else
        {
            fail?.Invoke(record.PlayError);
        }
    }

    private void BeginAd(AdRecord record)
    {
        mCurrentRewardeAd = record;
        interstitials.DropCompletion();
        interstitials.BeginCoolDown();
        UIIndicator.Instance.StartIndicator(isImmediate: true, DefaultTimeOut, TextId.PleaseWait);
        manager.IsApplicationPauseByAd = true;
        manager.PauseMusic(true);
        record.OnPlayStart();
        AdManager.Network.ShowRewarded();
    }

    private void EndAd(AdRecord record)
    {
        record.IsPlay = false;
        mCurrentRewardeAd = null;
        mShowRoutine = null;
        manager.PauseMusic(false);
        UIIndicator.SetIndicator(isShow: false, isImmediate: false);
    }

    private void ShowInnerAd(AdRecord record, Action? pay)
    {
        waitingPopup = UIManager.Instance.OpenModalWindow<UIAdLoadingPopup>();
        if (waitingPopup is null)
            return;

        waitingPopup.SetInfo(() => CheckEarnedReward(record, pay));
        AdLog.Step("innerAd", record);
    }
}
