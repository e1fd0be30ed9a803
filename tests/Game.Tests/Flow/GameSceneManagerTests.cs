using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Time;
using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Flow;

public sealed class GameSceneManagerTests : GameTest
{
    private const string Production = """{"mConnectDomainType": "Production", "mFpsLog": false}""";

    private sealed class Network : INetwork
    {
        public bool IsReachable => true;
    }

    /// <summary>Writes down what the manager asks of it.</summary>
    private sealed class TestScene(int type, List<string> asked) : GameScene((GameSceneType)type)
    {
        public override IEnumerator<Wait> EnterScene(StageData? stageData)
        {
            asked.Add($"enter {SceneType}");
            yield return Wait.For(base.EnterScene(stageData));
            asked.Add($"entered {SceneType}");
        }

        public override IEnumerator<Wait> ExitScene()
        {
            asked.Add($"exit {SceneType}");
            yield return Wait.For(base.ExitScene());
            asked.Add($"left {SceneType}");
        }

        public override bool OnMessage(IMessage? msg)
        {
            asked.Add(msg!.GetType().Name);
            if (msg is AttendRewardMsg { index: 1 })
                new AttendRewardMsg(2).Post();
            return msg is SignInCallback;
        }

        public override bool Update()
        {
            asked.Add("update");
            return base.Update();
        }
    }

    private readonly List<string> asked = [];

    public GameSceneManagerTests()
    {
        PlatformServices.Instance.Network = new Network();
        Define("LoginScene", """<scene><group name="login"/></scene>""");
    }

    private static string[] Reports => [.. Log.Entries.Select(e => e.Text).Where(static text => text.StartsWith("Event ")).Select(static text => text[6..])];

    /// <summary>The game with a scene of the test's own, which has just been entered.</summary>
    private GameSceneManager LaunchTestScene()
    {
        var game = Launch();
        Until(() => game.GetCurSceneType() == GameSceneType.LoginScene);
        game.AddScene(new TestScene(11, asked));
        game.AddScene(new TestScene(12, asked));
        game.ChangeScene((GameSceneType)11, null, false);
        Until(() => asked.Contains("entered 11"));
        asked.Clear();
        return game;
    }

    [Fact]
    public void A_new_player_is_reported_step_by_step_up_to_the_login()
    {
        BuiltIn["game_conf"] = Production;
        var game = Launch();
        Until(() => Reports.Contains("A39_LoadingScene0"));
        Assert.Equal(GameSceneType.LoginScene, game.GetCurSceneType());
        Assert.Equal(
        [
            "Ad AdState=\"sdkInitialized\"",
            "A00_Start", "A10_CheckOnline", "A12_PushInit", "A13_AttributionInit", "A14_csvLoad", "A15_FontLoad", " A16_LocalSaveInit",
            "A17_AccountManagerInit", "A38_LoginScene", "A39_LoadingScene0",
        ], Reports);
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_first_scene_leads_to_the_login()
    {
        UseContent();
        OpenAssets();
        SceneWorld.Scenes.LoadNow("FirstScene");
        Until(() => SceneWorld.Find("login") is not null);
        Assert.NotNull(UIManager.Instance.UIMainCamera);
        Assert.True(SceneWorld.Find("UIRoot/Top")!.Shown);
        Assert.Empty(Problems);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_manager_made_on_demand_starts_nothing()
    {
        var made = GameSceneManager.Instance;
        Frames(5);
        Assert.False(made.Node.Active);
        Assert.Null(made.Configuration);
        Assert.Equal(GameSceneType.None, made.GetCurSceneType());
    }

    [Fact]
    public void Without_a_manager_messages_are_lost_and_make_none()
    {
        Assert.False(new ChangePlayStateMsg(PlayStateType.Pause).Send());
        new ChangePlayStateMsg(PlayStateType.Pause).Post();
        Assert.Null(SceneWorld.Find("_GameSceneManager"));
    }

    [Fact]
    public void One_scene_is_left_before_the_next_is_entered()
    {
        var game = LaunchTestScene();
        game.ChangeScene((GameSceneType)11, null, false);
        game.ChangeScene((GameSceneType)13, null, false);
        Assert.Empty(asked);

        game.ChangeScene((GameSceneType)12, null, false);
        Assert.Equal(["exit 11"], asked);
        Until(() => asked.Contains("entered 12"));
        Assert.Equal(["exit 11", "left 11", "enter 12", "entered 12"], asked.Where(a => a != "update"));

        asked.Clear();
        game.ChangeScene((GameSceneType)12, null, true);
        Until(() => asked.Contains("entered 12"));
        Assert.Equal(["exit 12", "left 12", "enter 12", "entered 12"], asked.Where(a => a != "update"));
    }

    [Fact]
    public void Of_two_scenes_asked_for_at_once_only_the_later_is_entered()
    {
        var game = LaunchTestScene();
        game.ChangeScene((GameSceneType)12, null, false);
        game.ChangeScene(GameSceneType.LoginScene, null, false);
        Until(() => game.GetCurSceneType() == GameSceneType.LoginScene);
        Seconds(1);
        Assert.Equal(GameSceneType.LoginScene, game.GetCurSceneType());
        Assert.DoesNotContain("enter 12", asked);
    }

    [Fact]
    public void Posted_messages_wait_until_the_scene_has_loaded()
    {
        var game = LaunchTestScene();
        game.ChangeScene((GameSceneType)12, null, false);
        Until(() => asked.Contains("enter 12"));
        asked.Clear();
        new AttendRewardMsg(1).Post();
        new ShopBuyMsg(1).Post();
        Until(() => asked.Contains("update"));
        Assert.Equal(["AttendRewardMsg", "ShopBuyMsg", "AttendRewardMsg", "update"], asked.Where(a => !a.StartsWith("enter")));
    }

    [Fact]
    public void A_sender_learns_the_verdict()
    {
        LaunchTestScene();
        Assert.True(new SignInCallback().Send());
        Assert.True(new StageStartMsg().Send());
        Assert.False(new ShopBuyMsg(-1).Send());
    }

    [Fact]
    public void Play_that_has_ended_stays_ended_until_its_scene_is_entered_again()
    {
        var game = LaunchTestScene();
        var scene = new TestScene(14, asked);
        game.AddScene(scene);
        game.ChangeScene((GameSceneType)14, null, false);
        Until(() => asked.Contains("entered 14"));
        Assert.True(new ChangePlayStateMsg(PlayStateType.End).Send());
        Assert.True(new ChangePlayStateMsg(PlayStateType.Pause).Send());
        Assert.Equal(PlayStateType.End, scene.PlayState);
        asked.Clear();
        game.ChangeScene((GameSceneType)14, null, true);
        Until(() => asked.Contains("entered 14"));
        Assert.Equal(PlayStateType.Idle, scene.PlayState);
    }

    [Fact]
    public void Another_scene_comes_behind_a_covered_screen()
    {
        UseContent();
        var game = LaunchTestScene();
        game.ChangeTargetScene((GameSceneType)12, () => asked.Add("covered"));
        Seconds(0.4);
        Assert.DoesNotContain("covered", asked);
        Until(() => asked.Contains("entered 12"));
        Assert.Equal(["covered", "exit 11"], asked.Where(a => a != "update").Take(2));
    }

    [Theory]
    [InlineData(GameSceneType.LoginScene, "C02_startcrash_report Scene=\"LoginScene\"")]
    [InlineData(GameSceneType.LobbyScene, "C01_crash_report Scene=\"LobbyScene\"")]
    public void An_end_that_nobody_asked_for_is_reported(GameSceneType scene, string report)
    {
        BuiltIn["game_conf"] = Production;
        var game = Launch();
        Until(() => SceneWorld.Find("login") is not null);
        game.ChangeScene(scene, null, false);
        Until(() => game.GetCurSceneType() == scene);
        int before = Reports.Length;

        SceneWorld.Pause(true);
        SceneWorld.Quit();
        Assert.Equal(before, Reports.Length);
        SceneWorld.Pause(false);
        SceneWorld.Quit();
        Assert.Equal(report, Reports[^1]);

        GameSceneManager.QuitGame();
        SceneWorld.Quit();
        Assert.Equal(before + 1, Reports.Length);
        Assert.True(HostSettings.Instance.Quits);
        Assert.False(GameSceneManager.IsPlaying());
    }
}
