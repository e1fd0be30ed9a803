using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Options;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Stories;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Lobby.Tutorials;

/// <summary>The game's own tutorials, played in the whole game.</summary>
public sealed class TutorialTests() : WholeGameTest("FirstScene")
{
    private const int FirstSteps = 650100;
    private const string ToStory = "until mLoginButton\ntap mLoginButton\nuntil UIWindowStoryLobby\ngone UIWindowFade";
    private const string GotIt = "until btn_got_it\nwait 0.4\ntap btn_got_it\nwait 0.5";

    private static TutorialManager Tutorials => TutorialManager.Instance;

    private static CachingManager Store => CachingManager.Instance;

    private static PuzzleStageManager Session => PuzzleStageManager.Instance;

    private static float LobbyAlpha => UIManager.Instance.FindUIWindow<UIWindowLobby>(active: true)!.mPanel!.Alpha;

    private string Page => SceneWorld.Find("mPage/mDesc")!.Get<Label>()!.Text;

    private string Line => SceneWorld.Find("mLabelArray")!.Get<Label>()!.Text;

    private static int[] PagesOf(int stage) =>
        [.. from row in GameTableManager.Instance.GetStageStartTutorials() where row.tutorialStart == stage select row.index];

    private void BeginStory()
    {
        Tutorials.IsOff = false;
        Play(ToStory);
    }

    /// <summary>Plays until the stage's first page stands.</summary>
    private void BeginStage(int stage)
    {
        Play(ToLobby);
        Store.Stages.SetFinalStage(stage - 1);
        UIEvent.Invoke<EventLobbyRefresh>();
        Tutorials.IsOff = false;
        Play($"{ToStage}\nuntil btn_got_it");
    }

    [Fact]
    public void A_new_player_is_led_to_the_first_ground_through_the_first_stage_and_home_again()
    {
        BeginStory();
        for (int taps = 0; taps < 40 && SceneWorld.Find("btn_story") is not null; taps++)
            Play("tap btn_story\nwait 0.5");
        Assert.Equal(1, LobbyAlpha);

        Play("until btn_spot\ntap btn_spot\nuntil btn_spot\nwait 1\ntap btn_spot\nuntil btn_spot\nwait 0.3");
        Assert.Equal(313002, Store.Worlds.GetCurrentWorldData()!.world.navi);
        Assert.Equal(SceneWorld.Find("btn_stage")!.Position, SceneWorld.Find("btn_spot")!.Position);

        Play($"tap btn_spot\nuntil mStartButtons\nwait 0.5\ntap mStartButtons\n{GotIt}");
        Assert.True(Tutorials.IsCompleteStep(FirstSteps));
        Session.SkillAddTurn(60, null);
        Play("solve\nuntil btn_spot 120\ntap btn_spot\nuntil btn_stage\nwait 2");
        Assert.Equal((false, false), (Tutorials.IsTutorialPlay(), UIUtils.GetClickLock()));
        Assert.DoesNotContain(Log.Entries, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Narration_goes_on_by_itself_and_speech_waits_for_a_tap()
    {
        BeginStory();
        Assert.Equal(0, LobbyAlpha);
        Play("until mEndSymbol 20\nwait 5");
        Assert.Equal(GameTableManager.GetText(1310003), Line);
        Assert.Equal([true, false], SceneWorld.Find("scene")!.GetAllBelow<StoryCharacterBase>().Select(static figure => figure.Node.LocalScale.X == 960));

        Play("tap btn_story\ngone mEndSymbol 0\ntap btn_story\nuntil mEndSymbol 0");
        Assert.Equal(GameTableManager.GetText(1310004), Line);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(13)]
    public void All_of_it_can_be_skipped_at_any_moment_and_does_not_come_again(double after)
    {
        BeginStory();
        Play($"wait {after}\nkey Escape\nkey Escape\ngone UIWindowStoryLobby 1\ntap btn_skip\ngone TutorialStep1");
        Assert.Equal(1, LobbyAlpha);
        Play($"{ToStage}\n{GotIt}\n{GiveUp}\ngone TutorialStep1 0\n{ToStage}\ngone TutorialInGame 0");
    }

    [Fact]
    public void A_logout_in_the_middle_of_the_story_leaves_no_lock_and_the_story_begins_anew()
    {
        BeginStory();
        UIOptionPopup.SendLoginScene();
        Play($"until mLoginButton\ngone UIWindowFade\n{ToStory}");
        Assert.False(Tutorials.IsCompleteStep(FirstSteps));
    }

    [Fact]
    public void The_pages_of_a_stage_follow_each_other_while_board_and_clock_wait()
    {
        BeginStage(10015);
        int seconds = Session.CurrentLimit;
        foreach (int page in PagesOf(10015))
        {
            Play("wait 3");
            Assert.Equal((GameTableManager.GetText(page), false, seconds), (Page, Session.CurrentlyHandleInput, Session.CurrentLimit));
            Play(GotIt);
        }

        Play("wait 2");
        Assert.True(Session.CurrentlyHandleInput && Session.CurrentLimit < seconds);
        Assert.Equal([true, true], PagesOf(10015).Select(Tutorials.IsCompleteStep));
    }

    [Fact]
    public void Stopping_a_tutorial_gives_back_the_pieces_that_it_locked_and_shows_no_further_page()
    {
        BeginStage(10015);
        var window = UIManager.Instance.FindUIWindow<TutorialInGame>(active: true)!;
        var pieces = Session.CurrentPhaseBoard!.CenterLayer!.OfType<Tile>().ToList();
        window.mInputTileArray = [new(pieces[0].mX, pieces[0].mY)];
        window.TileInputOn(isPerformMove: false);
        Assert.Equal([pieces[0]], pieces.Where(static piece => piece.Node.Layer == Layers.PuzzleBlock));

        Tutorials.TutorialStepStop();
        Play("wait 1\ngone TutorialInGame 0");
        Assert.All(pieces, static piece => Assert.Equal(Layers.PuzzleBlock, piece.Node.Layer));
        Assert.Equal([true, false], PagesOf(10015).Select(Tutorials.IsCompleteStep));
    }

    [Fact]
    public void The_help_shows_the_reached_pages_from_the_newest_on_and_locks_the_others()
    {
        BeginStage(10003);
        Play($"{GotIt}\ntap btn_pause\nwait 0.5\ntap btn_help\nwait 0.5");
        Assert.Equal(GameTableManager.GetText(PagesOf(10003)[0]), Page);
        Play("tap mScroll/1\ntap mScroll/3");
        Assert.Equal(GameTableManager.GetText(PagesOf(10002)[0]), Page);
        Assert.NotNull(SceneWorld.Find("mTexturex")!.Get<TextureView>()!.Texture);
    }

    [Fact]
    public void Every_page_has_its_picture_and_its_icon()
    {
        Play(ToLobby);
        var page = SceneWorld.Builder.Build("tutorial_page")!.Get<TutorialPage>()!;
        Assert.All(GameTableManager.Instance.GetStageStartTutorials(), row =>
        {
            var step = GameTableManager.GetNullableData<TutorialStepTable>(Assert.Single(row.step!))!.Value;
            page.Show(GameTableManager.GetNullableData<TutorialPageTable>(step.dialogue)!.Value);
            Assert.Equal((nameof(TutorialInGame), TutorialStepType.StroyPopup), (row.className, (TutorialStepType)step.type));
            Assert.NotNull(page.mTexturex!.Texture);
            Assert.NotNull(SceneWorld.Assets.Sprite(row.iconimg));
            Assert.NotNull(GameTableManager.Instance.GetStageTable(StageModeType.Normal, row.tutorialStart));
        });
    }
}
