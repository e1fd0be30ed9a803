using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Text;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Options;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Lobby;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Tests.Flow;

/// <summary>The way through the five scenes.</summary>
public sealed class SceneTests() : WholeGameTest("FirstScene")
{
    [Fact]
    public void The_road_leads_through_all_scenes_and_back_to_the_lobby()
    {
        Play($"{ToLobby}\n{ToStage}\n{GiveUp}\n{ToStage}\n{GiveUp}");
        Assert.Equal(["StartScene", "LoginScene", "PatchScene", "LobbyScene", "StageScene", "LobbyScene", "StageScene", "LobbyScene"], Scenes);
        Assert.DoesNotContain(Log.Entries, static e => e.Level == LogLevel.Error);
    }

    [Fact]
    public void Wherever_the_game_rests_its_frames_allocate_nothing()
    {
        foreach (string way in (string[])["until mLoginButton", ToLobby, ToStage, "tap btn_pause\nuntil btn_quit"])
        {
            Play($"{way}\nwait 5");
            Assert.Equal(0, Allocation.Of(() => SceneWorld.Frame(1 / 60.0)));
        }
    }

    [Fact]
    public void A_patch_that_fails_is_told_and_tried_again_until_it_works()
    {
        string sounds = CopyPackage() + "/assetbundles/sounds", aside = Folder + "/sounds";
        File.Move(sounds, aside);
        Play("until mLoginButton\ntap mLoginButton\nuntil UINetworkErrorPopup");
        Assert.Equal(GameTableManager.GetText(100000076), SceneWorld.Find("UINetworkErrorPopup/mDescription")!.Get<Label>()!.Text);
        Play("wait 0.5\nkey Escape");
        while (Log.Entries.Count(static e => e.Text.Contains("sounds")) < 2)
            Frame();
        Play("until UINetworkErrorPopup\nwait 0.5");
        File.Move(aside, sounds);
        Play("key Escape\nuntil btn_stage");

        Assert.False(UIWindowLoading.IsEnded());
        while (!UIWindowLoading.IsEnded())
        {
            Assert.Equal(GameSceneType.LobbyScene, Game.GetCurSceneType());
            Frame();
        }

        Assert.True(UIFade.FeadIsPlaying());
    }

    [Fact]
    public void A_logout_during_play_ends_the_stage_first()
    {
        Play($"{ToLobby}\n{ToStage}");
        var told = GameSceneType.None;
        Game.ChangeTargetScene(GameSceneType.LoginScene, () => told = Game.GetCurSceneType());
        while (told == GameSceneType.None)
            Frame();
        Game.ChangeTargetScene(GameSceneType.LoginScene, null); // a second one changes nothing
        Play("until mLoginButton\nwait 0.5");
        Assert.Equal(GameSceneType.StageScene, told);
        Assert.Equal("LobbyScene", SceneWorld.Scenes.Current);
        Play($"{ToLobby}\n{ToStage}\n{GiveUp}");
        Assert.Equal(GameSceneType.LobbyScene, Game.GetCurSceneType());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    [InlineData(0.8)]
    public void A_logout_while_a_stage_loads_leaves_nothing_of_it(double after)
    {
        Play($"{ToLobby}\ntap btn_stage\nuntil mStartButtons\nwait 0.5\ntap mStartButtons\nuntil UIWindowSceneLoading\nwait {after}");
        Game.ChangeTargetScene(GameSceneType.LoginScene, null);
        Play($"until mLoginButton\nwait 0.5\n{ToLobby}\n{ToStage}");
        Assert.DoesNotContain(Log.Entries, static e => e.Level == LogLevel.Error);
    }

    [Fact]
    public void A_logout_counts_also_in_the_frame_in_which_a_stage_has_loaded()
    {
        Play($"{ToLobby}\ntap btn_stage\nuntil mStartButtons\nwait 0.5\ntap mStartButtons\nuntil UIWindowSceneLoading");
        new ChangeSceneMsg(GameSceneType.LoginScene).Post(); // it waits for that frame
        Play("until mLoginButton");
    }

    /// <summary>The patch goes on behind the login, and nothing that covers the screen stays.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(1)]
    public void A_logout_on_the_way_to_the_lobby_leads_to_the_login(double after)
    {
        Play($"until mLoginButton\ntap mLoginButton\nuntil UIWindowLoading\nwait {after}");
        UIOptionPopup.SendLoginScene();
        Play($"gone UIWindowLogin\nuntil UIWindowLogin\ngone UIWindowFade\n{ToLobby}\ngone UIWindowLoading\ngone UIWindowFade\n{ToStage}");
        Assert.DoesNotContain(Log.Entries, static e => e.Level == LogLevel.Error);
    }

    [Fact]
    public void Another_language_brings_its_texts_and_fonts_through_a_new_patch()
    {
        Play(ToLobby);
        var label = SceneWorld.Find("stage_word")!.Get<Label>()!;
        string english = label.Text;
        Assert.Equal("baloo-extrabold", label.Font?.Name);

        LocailManager.Instance.ChangeLanguage(LanguageType.Korean, isSetPrefs: true);
        GameTableManager.Instance.LoadReourceLocailTable();
        LocailManager.Instance.LoadFont(false);
        Game.ChangePatchScene();
        Play("until mPatchSlider\nuntil btn_stage\nwait 0.5");
        label = SceneWorld.Find("stage_word")!.Get<Label>()!;
        Assert.Equal((GameTableManager.GetText(2080000), "jua"), (label.Text, label.Font?.Name));
        Assert.NotEqual(english, label.Text);
        Assert.Equal("jua", Run.Of<Fonts>()[FontRole.Title].Name);
    }

    [Fact]
    public void The_servers_day_begins_in_the_lobby()
    {
        int days = 0;
        Play("until mLoginButton");
        TimeManager.Instance.AddTimeEvent<EventServerTimeDayChange>(_ => days++);
        TimeManager.Instance.SetRealServerTime(1_709_500_000, isSetDayExpire: false);
        Play("tap mLoginButton\nuntil mPatchSlider");
        Assert.Equal(0, days);
        Play("until btn_stage\nwait 0.5");
        Assert.Equal(1, days);
    }

    /// <summary>The run gets a package of its own, so that a test can take files away.</summary>
    private string CopyPackage()
    {
        var roots = Run.Of<FileRoots>();
        foreach (string kind in (string[])["assetbundles", "videoclips"])
        {
            Directory.CreateDirectory($"{Folder}/{kind}");
            foreach (string file in Directory.EnumerateFiles($"{roots.PackageAssets}/{kind}"))
            {
                File.Copy(file, $"{Folder}/{kind}/{Path.GetFileName(file)}");
            }
        }

        Run.Set(new FileRoots { Persistent = roots.Persistent, AppData = roots.AppData, PackageAssets = Folder });
        return Folder;
    }
}
