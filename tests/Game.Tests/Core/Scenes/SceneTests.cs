/*
 * Plays the game from FirstScene on by feeding short scripts to a ScriptPlayer, one world frame
 * for each step it yields. The constructor builds a temporary package folder of links, opens the
 * built-in archive and loads the first scene. Play and Frame drive the world and note each change
 * of the game's scene in scenes. Tests then look at that list, the log, the widgets and the
 * managers of the current run.
 */
using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Text;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Scenes;
using Brambello.Game.Lobby;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Core.Scenes;

/// <summary>The whole game with its own content, from its start on, played by scripts without a window.</summary>
public sealed class SceneTests : IDisposable
{
    /// <summary>
    /// Ends without a line break, so joined scripts need one put between them.
    /// </summary>
    private const string ToLobby = """
        until mLoginButton
        tap mLoginButton
        until btn_stage
        wait 1
        """;

    private const string ToStage = """
        tap btn_stage
        until btn_home
        wait 1.5
        """;

    private readonly Run run = new Run().Enter();
    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;
    private readonly Archive resources;
    private readonly World world;
    private readonly List<string> scenes = [];

    public SceneTests()
    {
        Link("assetbundles");
        Link("videoclips");
        // Must come before the archive is opened, which takes its path from these roots.
        Run.Set(new FileRoots { Persistent = folder + "/data", PackageAssets = folder });
        world = new();
        world.Assets.OpenBuiltIn(resources = Archive.Open(Run.Of<FileRoots>().BuiltIn));
        TemplateElements.AddTo(world.Builder);
        world.Scenes.LoadNow("FirstScene");
    }

    private static GameSceneManager Game => GameSceneManager.Instance;

    /// <summary>The package's files, so that a test can take some away.</summary>
    private void Link(string kind)
    {
        // Links cost no copying, and moving one away leaves the real content file untouched.
        Directory.CreateDirectory($"{folder}/{kind}");
        foreach (string file in Directory.EnumerateFiles($"{AppContext.BaseDirectory}/content/{kind}"))
            File.CreateSymbolicLink($"{folder}/{kind}/{Path.GetFileName(file)}", file);
    }

    private void Play(string script)
    {
        var player = new ScriptPlayer(world) { Shoot = _ => { }, Say = _ => { } };
        // The script only advances as it is enumerated, so each step needs its frame before the
        // next is asked for.
        foreach (var _ in player.Play(Script.Parse(script))) Frame();
    }

    private void Frame()
    {
        world.Frame(ScriptPlayer.Frame);
        string scene = Game.GetCurSceneType().ToString();
        // Notes a scene only when it differs from the last, so a long stay gives one entry and a
        // return gives a new one.
        if (scenes.Count == 0 || scenes[^1] != scene) scenes.Add(scene);
    }

    [Fact]
    public void The_road_leads_through_all_scenes_and_back_to_the_lobby()
    {
        Play($"{ToLobby}\n{ToStage}\ntap btn_home\nuntil btn_stage\nwait 1\n{ToStage}\nkey Escape\nuntil btn_stage");
        Assert.Equal(["StartScene", "LoginScene", "PatchScene", "LobbyScene", "StageScene", "LobbyScene", "StageScene", "LobbyScene"], scenes);
        // Errors that begin with levels/ are let through; any other fails the test.
        Assert.DoesNotContain(Log.Entries, static e => e.Level == LogLevel.Error && !e.Text.StartsWith("levels/"));
    }

    [Fact]
    public void A_patch_that_fails_is_told_and_tried_again_until_it_works()
    {
        // Taking one bundle away makes the patch fail until it is put back.
        File.Move(folder + "/assetbundles/sounds", folder + "/sounds");
        Play("until mLoginButton\ntap mLoginButton\nuntil UINetworkErrorPopup");
        Assert.Equal(GameTableManager.GetText(100000076), world.Find("UINetworkErrorPopup/mDescription")!.Get<Label>()!.Text);
        // Escape on the popup starts another try. The second log entry about the missing file
        // proves that it really ran and failed again.
        Play("wait 0.5\nkey Escape");
        while (Log.Entries.Count(static e => e.Text.Contains("/sounds")) < 2) Frame();
        Play("until UINetworkErrorPopup\nwait 0.5");
        File.Move(folder + "/sounds", folder + "/assetbundles/sounds");
        Play("key Escape\nuntil btn_stage");

        // The lobby is already the current scene while the loading window still covers it, and a
        // fade is playing once that window ends.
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
        // Starts as None, so the later check also proves that the callback ran. It must run while
        // the stage is still the current scene.
        var told = GameSceneType.None;
        Game.ChangeTargetScene(GameSceneType.LoginScene, () => told = Game.GetCurSceneType());
        Play("until mLoginButton\nwait 0.5");
        Assert.Equal(GameSceneType.StageScene, told);
        Assert.Equal("LobbyScene", world.Scenes.Current);
        // Going the whole way again shows that the logout left nothing behind that blocks a new
        // login or stage.
        Play(ToLobby + "\n" + ToStage + "\ntap btn_home\nuntil btn_stage");
        Assert.Equal(GameSceneType.LobbyScene, Game.GetCurSceneType());
    }

    [Fact]
    public void Another_language_brings_its_texts_and_fonts_through_a_new_patch()
    {
        Play(ToLobby);
        var label = world.Find("mStageLabelGroup")!.Get<Label>()!;
        Assert.Equal(("Stage 1", "baloo-extrabold"), (label.Text, label.Font?.Name));

        // Language, texts and font are changed before the patch scene is entered again.
        LocailManager.Instance.ChangeLanguage(LanguageType.Korean, isSetPrefs: true);
        GameTableManager.Instance.LoadReourceLocailTable();
        LocailManager.Instance.LoadFont(false);
        Game.ChangePatchScene();
        Play("until mPatchSlider\nuntil btn_stage\nwait 0.5");
        // Looked up anew, because the lobby has been left and entered again since.
        label = world.Find("mStageLabelGroup")!.Get<Label>()!;
        Assert.Equal(("스테이지 1", "jua"), (label.Text, label.Font?.Name));
        Assert.Equal("jua", Run.Of<Fonts>()[FontRole.Title].Name);
    }

    [Fact]
    public void The_servers_day_begins_in_the_lobby()
    {
        int days = 0;
        Play("until mLoginButton");
        TimeManager.Instance.AddTimeEvent<EventServerTimeDayChange>(_ => days++);
        // Set before the login, yet the day event must wait: none by the patch scene, exactly one
        // in the lobby.
        TimeManager.Instance.SetRealServerTime(1_709_500_000, isSetDayExpire: false);
        Play("tap mLoginButton\nuntil mPatchSlider");
        Assert.Equal(0, days);
        Play("until btn_stage\nwait 0.5");
        Assert.Equal(1, days);
    }

    public void Dispose()
    {
        // The run ends before the archive and folder it uses go. Deleting the folder removes the
        // links, not the files they lead to.
        run.Dispose();
        resources.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
