using Brambello.Engine.Hosting;
using Brambello.Game.Lobby;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Stage;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Tests.Lobby;

public sealed class LobbyTests : StageWindowTest
{
    private int stages;

    public LobbyTests()
    {
        Define<UIWindowDialogCommon>();
        DefineReal<UIWindowFade>();
        DefineReal<UIWindowStageReady>();
        DefineReal<UIWindowLobby>();
        Level(Rows, reds: 10);
        Files["config_BE.csv"] = $"index,keyword,value\n1,mainStageRange,\"{{{FirstStage},{FirstStage + 2}}}\"";
        Files["stage_schedule.csv"] = "index,openStage,openTime\n";
    }

    private UIWindowLobby Open()
    {
        var lobby = Windows.OpenModalWindow<UIWindowLobby>()!;
        lobby.SetChangeSceneEvent(() => stages++, null);
        return lobby;
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(FirstStage, 2)]
    [InlineData(FirstStage + 2, 3)]
    public void Its_button_leads_to_the_next_stage_and_at_last_stays_there(int won, int next)
    {
        EnterWithWindows();
        Store.Stages.SetFinalStage(won);
        var lobby = Open();
        Assert.Equal($"{next}", lobby.mStageLabelGroup!.Text);
        Click(lobby, "btn_stage");
        Store.Stages.GetLastSelectStage(out var mode, out short stage);
        Assert.Equal((StageModeType.Normal, FirstStage + next - 1), (mode, stage));
        Shown<UIWindowStageReady>();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_interrupted_stage_goes_on_or_is_forgotten(bool goesOn)
    {
        EnterWithWindows();
        Settle();
        Session.OnStageEnd();
        Session.OnExitScene();
        Run.Set(new CrashPuzzleDataManager());
        int hearts = Hearts;

        Store.Stages.SetFinalStage(FirstStage);
        Open();
        LobbyEntry.Instance.LobbyEnterShowUI();
        Seconds(0.3);

        // Who closes the day's windows with the back key, one after the other, may not have read it.
        var question = Shown<UIWindowDialogCommon>();
        Windows.OnKeyEscapeExcute(null);
        Seconds(1);
        Assert.True(question.Node.Active);
        if (goesOn)
            question.OnConfirmClick();
        else
            question.OnClose();

        Seconds(1);
        Assert.Equal((goesOn ? 1 : 0, goesOn, hearts), (stages, CrashPuzzleDataManager.Instance.IsCrashContinueStatus(), Hearts));
    }

    /// <summary>Another device can take the account while the question stands, which leads back to the login.</summary>
    [Fact]
    public void The_question_whether_a_stage_goes_on_comes_again_until_it_is_answered()
    {
        EnterWithWindows();
        Settle();
        Session.OnStageEnd();
        Session.OnExitScene();
        Run.Set(new CrashPuzzleDataManager());
        Store.Stages.SetFinalStage(FirstStage);
        for (int visit = 0; visit < 2; visit++)
        {
            Open();
            LobbyEntry.Instance.LobbyEnterShowUI();
            Seconds(0.3);
            Shown<UIWindowDialogCommon>();
            Windows.RemoveUISubTopLayer();
        }
    }

    [Fact]
    public void Before_its_notices_are_open_the_lobby_offers_nothing()
    {
        Settings["noticeLobbyOpen"] = "10003";
        EnterWithWindows();
        Open();
        LobbyEntry.Instance.LobbyEnterShowUI();
        Seconds(0.3);
        Assert.Null(Windows.FindUIWindow<UIWindowDialogCommon>(active: true));
    }
}
