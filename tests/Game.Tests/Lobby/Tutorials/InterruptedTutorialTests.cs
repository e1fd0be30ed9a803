using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Stage;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.Lobby.Tutorials;

/// <summary>A new player's game is killed in the middle of a tutorial, and started again.</summary>
public sealed class InterruptedTutorialTests : OnlineTest
{
    private const string LogIn = "until mLoginButton\ntap mLoginButton\n";
    private const string Spot = "until btn_spot\nwait 1\ntap btn_spot\n";
    private const string ToFirstPage = "until mStartButtons\nwait 0.5\ntap mStartButtons\nuntil btn_got_it\nwait 0.4\n";

    private readonly TestGame game;

    public InterruptedTutorialTests()
    {
        game = NewGame();
        game.StartWholeGame(seed: 1);
        SkipStory();
    }

    private static int Navi => Store.Worlds.GetCurrentWorldData()!.world.navi;

    [Fact]
    public void Before_the_ground_is_opened_the_welcome_begins_anew()
    {
        game.Play(Spot + "wait 0.1");
        game.StartWholeGame(seed: 1);

        SkipStory();
        game.Play(Spot + Spot + Spot + ToFirstPage);
        Assert.Equal(313002, Navi);
    }

    [Fact]
    public void While_the_ground_opens_it_is_kept_and_the_first_stage_can_be_started()
    {
        game.Play(Spot + Spot + "wait 0.5");
        game.StartWholeGame(seed: 1);

        game.Play(LogIn + "until btn_stage\nwait 2");
        Assert.Equal((313002, false), (Navi, TutorialManager.Instance.IsTutorialPlay()));
        game.Play("tap btn_stage\n" + ToFirstPage);
    }

    [Fact]
    public void A_page_that_was_not_confirmed_comes_again_and_then_frees_the_board()
    {
        game.Play(Spot + Spot + Spot + ToFirstPage);
        game.StartWholeGame(seed: 1);

        game.Play(LogIn + "until btn_stage\nwait 2\ntap btn_stage\n" + ToFirstPage + "tap btn_got_it\nwait 1");
        Assert.True(PuzzleStageManager.Instance.CurrentlyHandleInput);
    }

    private void SkipStory() => game.Play(LogIn + "until UIWindowStoryLobby\ngone UIWindowFade\nkey Escape\ngone UIWindowStoryLobby");
}
