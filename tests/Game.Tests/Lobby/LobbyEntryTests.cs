using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Lobby;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Lobby;

/// <summary>The popups on entering the lobby, for a player who is past the first stages.</summary>
public sealed class LobbyEntryTests : WholeGameTest
{
    public LobbyEntryTests() : base("FirstScene")
    {
        Play(ToLobby);
        Store.Stages.SetFinalStage(10003);
        GameAccountManager.Instance.mLoginSession = true;
        LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_CHALLENGEMODE_START, 1);
    }

    private static CachingManager Store => CachingManager.Instance;

    private string Message => SceneWorld.Find("mDescription")!.Get<Label>()!.Text;

    private void Enter()
    {
        LobbyEntry.Instance.LobbyEnterShowUI();
        Play("wait 0.7");
    }

    [Fact]
    public void They_come_one_after_the_other()
    {
        Store.Attendance.SetGiftInfo(time: 0, item: 9010, count: 2);
        Enter();
        foreach (string window in (string[])["UIRewardSinglePopUp", "UIWindowAttendance", "UIBoardWindow"])
        {
            Play($"until {window} 0\ngone UIWindowDialogCommon 0");
            SceneWorld.Find(window)!.Get<UIBaseWindow>()!.Close();
            Play("wait 0.4");
        }

        Assert.Equal(GameTableManager.GetText(1020009), Message);
        Assert.Equal(0, Store.Attendance.GetAttendCache().giftCount);
    }

    [Fact]
    public void The_notice_board_stays_away_with_the_attendance_and_what_is_told_once_does_not_return()
    {
        Store.Attendance.SetLoginRewardLastAttend();
        GameTableManager.Instance.ContentsConf!.checkDisk = int.MaxValue;
        Enter();
        var dialog = SceneWorld.Find<UIWindowDialogCommon>()!;
        Assert.Equal((GameTableManager.GetText(1020009), true), (Message, dialog.mCheer[0]!.Active));
        dialog.OnConfirmClick();
        Play("wait 0.6");
        Assert.Equal((GameTableManager.GetText(100001102), false), (Message, dialog.mCheer[0]!.Active));
        Play("key Escape\nwait 0.4");

        Enter();
        Assert.IsType<UIWindowLobby>(UIManager.Instance.GetTopUI());
    }
}
