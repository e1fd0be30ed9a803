using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Account.Options;
using Brambello.Game.Daily.Attendance;
using Brambello.Game.State;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Animals;
using Brambello.Game.WorldMap.Steps;
using Brambello.Game.WorldMap.Themes;

namespace Brambello.Game.Tests.WorldMap;

/// <summary>The real themes, built through the lobby's buttons.</summary>
public sealed class NavigatorTests : WholeGameTest
{
    private const int Farm = 310000, Savannah = 320000, Gold = 10;
    private const string Ready = "tap mNaviReady\nwait 0.8\n", Action = "tap mNaviActionGroupObject\n";

    public NavigatorTests() : base("FirstScene") => Play(ToLobby);

    private static CachingManager Store => CachingManager.Instance;
    private static WorldMapManager Map => WorldMapManager.Instance;
    private static int Navi => Store.Worlds.GetCurrentWorldData()!.world.navi;
    private static List<WorldNaviTable> StepsOf(int theme) => GameTableManager.Instance.GetWorldNaviList(theme);

    private UIWindowLobbyNavi Navigator => SceneWorld.Find<UIWindowLobbyNavi>()!;

    private static Node Part(string path) => WorldScene.Planet!.ChildAt(0).Find(path)!;

    private static bool IsOpen<T>() where T : UIBaseWindow => UIManager.Instance.FindUIWindow<T>(active: true) is not null;

    [Fact]
    public void A_ground_comes_out_of_its_clouds_and_the_next_step_waits_for_its_stage()
    {
        Assert.Equal((true, false), (Part("meadow/CloudAni").Shown, Part("meadow/Ground").Shown));
        Assert.True(Navigator.mBadgeGroup[0]!.Shown);

        Play(Ready + Action + "wait 1.3");
        Assert.Equal((false, false, true), (Part("meadow/CloudAni").Shown, Part("meadow/Ground").Shown, IsOpen<UIWindowDirectingBlock>()));
        Assert.Equal(313002, GamePlayFile.Read()!.worldCache.worlds[Farm].world.navi);
        Play("wait 0.3");
        Assert.Equal((true, true), (Part("meadow/Ground").Shown, IsOpen<UIWindowDirectingBlock>()));
        Play("wait 1.5");
        Assert.Equal((false, false), (Part("meadow/GroundAni").Shown, IsOpen<UIWindowDirectingBlock>()));

        Assert.False(Navigator.mBadgeGroup[0]!.Shown);
        Play(Ready + "until UILackStagePopup");
        Assert.False(Part("meadow_VFX").Shown);
    }

    [Fact]
    public void A_decoration_is_previewed_then_rises_and_its_reward_floats_over_it()
    {
        Play("built 313002\n" + Ready);
        var previews = Part("meadow_VFX").GetAllBelow<ModelRenderer>();
        Assert.NotEmpty(previews);
        Assert.All(previews, model => Assert.True(model.Node.IsBelow(Part("meadow_VFX/house"))));

        Play(Action + "wait 0.1");
        Assert.Equal((true, false, false), (Part("meadow/house").Shown, Part("meadow/house/Toys").Shown, Part("meadow_VFX").Shown));
        Play("wait 0.8");
        var reward = SceneWorld.Find<WorldStepReward>()!;
        Assert.Equal((0, true), (Part("meadow/house").LocalPosition.Y, Part("meadow/house/Toys").Shown));
        Assert.Equal(GameTableManager.Instance.GetStepList(Farm)[0].camPosition, reward.Node.Position);
        Assert.NotNull(reward.mAcquireUITexture!.Texture);
        Play("wait 2");
        Assert.True(reward.Destroyed);
    }

    [Fact]
    public void Dragging_the_world_ends_an_animals_preview_and_the_glide_to_it_does_not()
    {
        Play("built 313003\n" + Ready + "until previewActor 0.1\ndrag 300,700 600,700\ngone previewActor 1\nuntil mNaviReady 0.1\nwait 2");
        Assert.Empty(Map.GetAllActor());

        Play(Ready + Action + "until cow 0.1\ngone previewActor 0.1");
    }

    [Theory]
    [InlineData(Farm)]
    [InlineData(Savannah)]
    [InlineData(330000)]
    [InlineData(340000)]
    [InlineData(350000)]
    public void A_theme_is_built_to_its_end_and_has_its_show(int theme)
    {
        var steps = StepsOf(theme);
        Play($"built {steps[0].index}");
        // The tutorial's press waits for no stage.
        for (int press = 0; press < 2 * (steps.Count - 1); press++)
        {
            Play("gone UIWindowDirectingBlock\nwait 0.8");
            Navigator.TutorialButtonClick();
        }

        Assert.Equal((steps[^1].index, true), (Navi, UIUtils.GetClickLock()));
        Assert.Equal(GameTableManager.Instance.GetWorldActorList(theme)!.Count, Map.GetAllActor().Count);
        Assert.All(GameTableManager.Instance.GetGroundList(theme), ground => Assert.True(Part($"{ground.path}/Ground").Shown));

        Play("until UIThemeComplete\nuntil show_lens 0.1\nwait 0.2");
        var lastStep = GameTableManager.Instance.GetStepList(theme)[^1].camPosition;
        Assert.InRange(Vector3.Distance(SceneWorld.Find("tour")!.Position, lastStep), 0, 3);
        Play("wait 5.8\nkey Escape\nwait 1.5\nuntil UIThemeComplete 0.1");
        Assert.All(GameTableManager.Instance.GetStepList(theme), deco => Assert.True(Part($"{deco.pathGround}{deco.pathDeco}/Toys").Shown));
        Play("until btn_close 1\nwait 0.5\ntap btn_close\ngone UIThemeComplete\ngone show_lens 0.1\nwait 1.5\ntap btn_stage\nuntil UIWindowStageReady");
        Assert.False(Navigator.mNaviReady!.Shown);
    }

    [Fact]
    public void The_show_begins_also_while_another_fade_runs()
    {
        Play($"built {StepsOf(Farm)[^2].index}\n" + Ready + Action + "wait 1.5");
        UIFade.FadeInOut(FadeState.ALPHA, null, duration: 1, startDelay: 0, delayTillEnd: 0);
        Play("until UIThemeComplete 1");
        Assert.False(UIUtils.GetClickLock());
    }

    [Theory]
    [InlineData(0, 0.5)]
    [InlineData(29, 0.2)]
    [InlineData(29, 1.2)]
    [InlineData(29, 2)]
    public void A_logout_in_the_middle_of_a_step_leaves_no_lock_and_loses_nothing(int taken, double seconds)
    {
        int step = StepsOf(Farm)[taken].index;
        Play($"built {step}\n" + Ready + Action + FormattableString.Invariant($"wait {seconds}"));
        UIOptionPopup.SendLoginScene();

        Play("until mLoginButton\nwait 3");
        Assert.False(UIUtils.GetClickLock() || IsOpen<UIWindowDirectingBlock>() || IsOpen<UIThemeComplete>());
        Assert.Equal(step + 1, GamePlayFile.Read()!.worldCache.worlds[Farm].world.navi);
    }

    [Theory]
    [InlineData("wait 0.1")]
    [InlineData("wait 4")]
    [InlineData("until btn_close\nwait 0.5\ntap btn_close\nwait 0.1")]
    public void A_logout_during_the_show_leaves_no_lock_and_keeps_the_finished_theme(string untilLogout)
    {
        var steps = StepsOf(Farm);
        Play($"built {steps[^2].index}\n{Ready}{Action}until UIThemeComplete\n{untilLogout}");
        UIOptionPopup.SendLoginScene();

        Play($"until mLoginButton\ngone UIWindowFade\n{ToLobby}\ngone UIThemeComplete 0\ngone show_lens 0\nuntil cow 0");
        // The day's attendance holds the clicks while it stamps its reward.
        Play("until UIWindowAttendance 0\nwait 4");
        Assert.Equal((steps[^1].index, false), (Navi, UIUtils.GetClickLock()));
        for (int presses = 0; presses < 3 && IsOpen<UIWindowAttendance>(); presses++)
            Play("key Escape\nwait 1");
        Play("tap btn_stage\nuntil UIWindowStageReady");
    }

    [Fact]
    public void Auto_play_takes_every_step_that_the_stages_allow()
    {
        Store.Stages.SetFinalStage(10002);
        Navigator.mAuto = true;
        Play("tap mNaviReady\nuntil UILackStagePopup 20\nwait 3");
        Assert.Equal(313004, Navi);
    }

    [Fact]
    public void The_next_theme_is_bought_after_paging_and_the_buttons_lead_to_and_fro()
    {
        Play($"built {StepsOf(Farm)[^1].index}\ntap mIcon\nuntil UIWorldBuyPopup\nwait 0.5");
        var popup = UIManager.Instance.FindUIWindow<UIWorldBuyPopup>(active: true)!;
        Assert.Equal((true, false), (popup.mThemeLimitCondition!.mUnLock!.Shown, popup.mStageLimitCondition!.mUnLock!.Shown));
        Assert.False(popup.mButtonGroup[1]!.Shown);

        Store.Stages.SetFinalStage(10030);
        popup.SetInfo(Farm, UIWorldWidget.ChangeTheme);
        Play("tap btn_next\ntap mButtonGroup\nuntil UIWindowShop\nwait 0.5\nkey Escape\ngone UIWindowShop");
        Assert.False(Store.Worlds.IsHaveWorld(Savannah));

        Store.Items.AddItem(Gold, 10_000);
        Play("tap mButtonGroup\nuntil waterhole\ngone UILoadThemeFade\ngone UIWorldBuyPopup 0.1\nuntil mNaviReady 0.1\ngone mPointer 0.1");
        Assert.Equal((323001, 0), (Navi, Map.GetAllActor().Count));

        Play("tap mIcon\nuntil cow\ngone UILoadThemeFade\ngone waterhole 0.1\ngone mNaviReady 0.1\nuntil mPointer 0.1");
    }

    [Fact]
    public void Care_that_can_be_given_goes_first_and_the_button_leads_to_who_waits_longest()
    {
        var conf = GameTableManager.Instance.ContentsConf!;
        Play("built 313010");
        var (ill, hungry, sleeper) = (Map.GetActor(312001)!, Map.GetActor(312002)!, Map.GetActor(312004)!);
        foreach (int item in (int[])[conf.animalCure, conf.animalFood])
            Store.Items.AddItem(item, -Store.Items.GetItemCount(item));
        Assert.False(Navigator.mDebuffButton!.Shown);

        hungry.ChangeState(ActorState.HUNGRY);
        ill.ChangeState(ActorState.PAIN);
        Assert.Equal((DebuffNaviType.CURE, "x0"), (Map.GetDebuffNaviType(), Navigator.mHealingItemCount!.Text));
        sleeper.ChangeState(ActorState.SLEEP);
        Assert.Equal((DebuffNaviType.WAKE, false), (Map.GetDebuffNaviType(), Navigator.mHealingItemCount.Node.Shown));
        Store.Items.AddItem(conf.animalFood, 1);
        Assert.Equal(DebuffNaviType.FOOD, Map.GetDebuffNaviType());
        Store.Items.AddItem(conf.animalCure, 1);
        Assert.Equal(DebuffNaviType.CURE, Map.GetDebuffNaviType());

        hungry.ChangeState(ActorState.SLEEP);
        hungry.mStatus!.mRecoveryTime = sleeper.mStatus!.mRecoveryTime + 1;
        Assert.Same(hungry.GetGraphicObject(), Map.GetDebuffTargetPos(DebuffNaviType.WAKE));
    }
}
