using Brambello.Engine.Scenes;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Daily.Attendance;
using Brambello.Game.Lobby.Notices;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Lobby;

/// <summary>
/// What the lobby shows by itself each time it is entered, one popup after the other.
/// A step that has nothing to show calls the next at once; any other does so when its window is gone.
/// </summary>
public sealed class LobbyEntry : Singleton<LobbyEntry>
{
    /// <summary>The values of the setting that tells how far the player is with the challenge.</summary>
    private const int ChallengeReached = 1, ChallengeExplained = 2;
    private const float PauseAfterTutorial = 0.2f;

    private bool mFirstCheckShortageDisk = true;

    private static CachingManager Store => CachingManager.Instance;

    private static UIManager Windows => UIManager.Instance;

    /// <summary>The lobby's window, null once its scene is gone. Later steps check it, so as not to follow the player elsewhere.</summary>
    private static UIWindowLobby? Lobby => Windows.FindUIWindow<UIWindowLobby>(active: false);

    /// <summary>Begins the chain of popups. In the first stages there is nothing but the tutorial.</summary>
    public void LobbyEnterShowUI() => TutorialManager.Instance.RunLobbyTutorial(UIUtils.IsNoticeLobbyOpen() ? LobbyEnterCanShowReturnGiftUI : null);

    /// <summary>The popup only announces the gift: its goods come by mail.</summary>
    private void LobbyEnterCanShowReturnGiftUI()
    {
        LogManager.SendOnce("A591_ReturnChk");
        if (Store.Attendance.GetAttendCache() is { giftItem: > 0, giftCount: > 0 } attendance)
        {
            var gift = new UIRewardPopUpData
            {
                mRewards = [new() { itemId = attendance.giftItem, quantity = attendance.giftCount }],
                mCloseCallback = static () => UIEvent.Invoke<EventGoodsChange>(),
                mStringKey = TextId.GiftInMailbox,
            };
            Store.Attendance.GiftClear();
            if (Windows.OpenModalWindow<UIRewardSinglePopUp>(gift, SortingLayerType.Middle, LayerInOrderType.Front) is { } popup)
            {
                popup.SetInActiveCallBack(LobbyEnterCanShowAttendanceUI);
                return;
            }
        }

        var lobby = Lobby;
        UIUtils.DelayUnScaledTime(PauseAfterTutorial, () =>
        {
            if (!lobby.Gone())
                LobbyEnterCanShowAttendanceUI();
        });
    }

    /// <summary>The notice board comes once a day, with the attendance.</summary>
    private void LobbyEnterCanShowAttendanceUI()
    {
        LogManager.SendOnce("A592_AttendanceChk");
        if (LobbyGate.IsAttendanceDue)
            After(Windows.OpenModalWindow<UIWindowAttendance>(), LobbyEnterCanShowBoardUI);
        else
            LobbyChallengeModeGuidePopup();
    }

    private void LobbyEnterCanShowBoardUI()
    {
        LogManager.SendOnce("A593_NoticeChk");
        bool hasBoard = GameAccountManager.IsLogging() && UIUtils.IsNoticeLobbyOpen();
        After(hasBoard ? Windows.OpenModalWindow<UIBoardWindow>() : null, LobbyChallengeModeGuidePopup);
    }

    private void LobbyChallengeModeGuidePopup()
    {
        LogManager.SendOnce("A596_ChallengeChk");
        if (LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_CHALLENGEMODE_START, defaultValue: 0) != ChallengeReached)
        {
            LobbyShortageMemoryNoticePopup();
            return;
        }

        LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_CHALLENGEMODE_START, ChallengeExplained);
        UIWindowDialogCommon.BaseOpen(TextId.ChallengeOpen, TextId.ChallengeRules, answer =>
        {
            if (answer == DialogButtonClickType.Confirm)
                LobbyShortageMemoryNoticePopup();
        })?.Cheer(true);
    }

    private void LobbyShortageMemoryNoticePopup()
    {
        LogManager.SendOnce("A597_DiskChk");
        bool warns = mFirstCheckShortageDisk && SystemManager.Instance.GetFreeSpace() < GameTableManager.Instance.ContentsConf?.checkDisk;
        mFirstCheckShortageDisk = false;
        if (warns)
            UIWindowDialogCommon.BaseOpen(TextId.LowStorage, _ => LobbyGetPresentHeart());
        else
            LobbyGetPresentHeart();
    }

    private static void LobbyGetPresentHeart()
    {
        LogManager.SendOnce("A598_UnlimitedHeartChk");
        if (WebManager.Instance.mRSLogin is not { mailData: { id: > 0 } present }
            || Store.Stages.GetBestStageNormal() < GameTableManager.Instance.ContentsConf?.presentStartLevel
            || Store.Hearts.IsUseHeartPeriod())
        {
            LobbyCrashGameContinuePopup();
            return;
        }

        if (Store.Mails.GetMailFindIndex(present.id).id == 0)
            Store.Mails.AddMail(present);
        var lobby = Lobby;
        bool isSent = WebManager.Instance.RequestMailOpen([present], reply =>
        {
            if (!lobby.Gone())
                ShowPresent(reply);
        });
        if (!isSent)
            LobbyCrashGameContinuePopup();
    }

    private static void ShowPresent(RSCallBackData reply)
    {
        var popup = reply is { success: true, body: RSMailOpenPacketBody { rewardItems: [_, ..] items } }
            ? RewardPopups.Show(new() { mRewards = [.. items] })
            : null;
        After(popup, LobbyCrashGameContinuePopup);
    }

    private static void LobbyCrashGameContinuePopup()
    {
        LogManager.SendOnce("A599_ContinueChk");
        if (CrashPuzzleDataManager.Instance.LoadJsonCrashStageManager())
            Lobby?.ShowCrashStageContinePopup();
    }

    /// <summary>Goes on when the window is hidden, or at once without one.</summary>
    private static void After(UIBaseWindow? window, Action next)
    {
        if (window is null)
            next();
        else
            window.SetInActiveCallBack(next);
    }
}
