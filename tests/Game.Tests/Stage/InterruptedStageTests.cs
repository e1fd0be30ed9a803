using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Results;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Stage;

/// <summary>The whole game is killed in a stage, and started again.</summary>
public sealed class InterruptedStageTests : OnlineTest
{
    /// <summary>7 January 2026, while the streak runs.</summary>
    private const long Wednesday = 1_767_780_000;

    private const string ToLobby = "until mLoginButton\ntap mLoginButton\nuntil btn_stage\nwait 1\n";
    private const string ToReadyWindow = "tap btn_stage\nuntil mStartButtons\nwait 0.5\n";

    private readonly TestGame game;

    public InterruptedStageTests()
    {
        Clock.Now = Wednesday;
        game = NewGame();
        Restart();
        game.Play(ToLobby);
    }

    private static int Specials => PuzzleStageManager.Instance.CurrentPhaseBoard!.CenterLayer!.Count(static tile => tile is SpecialBlock);

    [Fact]
    public void The_special_of_a_streak_comes_once_though_the_game_ended_before_or_after_it_stood_there()
    {
        game.Play("won 3\n" + ToReadyWindow + "tap mStartButtons\nuntil UIWindowStageScreen\nsolve\nuntil UIWindowGameResultNormal 60\nwait 3");
        Shown<UIWindowGameResultNormal>()!.OnNext();
        game.Play("until mStartButtons\nwait 0.5\ntap mStartButtons\nuntil UIStageEventBoosterPopup\nwait 0.2");
        Assert.Equal(0, Specials);

        foreach (string wait in (string[])["wait 1", "wait 3"])
        {
            GoOnAfterRestart();
            game.Play(wait);
            Assert.Equal(1, Specials);
        }
    }

    [Fact]
    public void An_ads_special_comes_though_the_game_ended_while_the_boards_were_shown()
    {
        game.Play("won 28\n" + ToReadyWindow + "tap btn_ad_booster\ntap mStartButtons\nuntil btn_collect\nwait 0.5\ntap btn_collect");
        game.Play("until UIMissionAlarmPopup\ngone UIMissionAlarmPopup\nwait 0.5");
        Assert.Equal(0, Specials);

        GoOnAfterRestart();
        game.Play("wait 4");
        Assert.Equal(1, Specials);
    }

    private void GoOnAfterRestart()
    {
        Restart();
        game.Play(ToLobby);
        for (int presses = 0; presses < 10 && UIManager.Instance.GetTopUI() is not UIWindowDialogCommon; presses++)
            game.Play("key Escape\nwait 2");
        game.Play("tap mButtonText\nuntil UIWindowStageScreen\nwait 0.5");
    }

    private void Restart()
    {
        game.StartWholeGame(seed: 1);
        TutorialManager.Instance.IsOff = true;
    }
}
