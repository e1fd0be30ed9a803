using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Tools;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Flow;

/// <summary>The whole game with its own content, from one of its scenes on, played by scripts without a window.</summary>
public abstract class WholeGameTest : IDisposable
{
    /// <summary>From the login to the lobby.</summary>
    protected const string ToLobby = """
        until mLoginButton
        tap mLoginButton
        until btn_stage
        wait 1
        """;

    /// <summary>From the lobby into the next stage, until it is played.</summary>
    protected const string ToStage = """
        tap btn_stage
        until mStartButtons
        wait 0.5
        tap mStartButtons
        until btn_pause
        until UIMissionAlarmPopup
        gone UIMissionAlarmPopup
        wait 0.5
        """;

    /// <summary>From the stage back to the lobby.</summary>
    protected const string GiveUp = """
        tap btn_pause
        until btn_quit
        wait 0.5
        tap btn_quit
        until btn_stage
        wait 1
        """;

    private readonly Run run = new Run().Enter();
    private readonly Archive resources;

    /// <param name="ads">An ad network in place of the desktop's, which has no ads.</param>
    protected WholeGameTest(string scene, IAds? ads = null)
    {
        Run.Set<TimeProvider>(Clock);
        Run.Set(new RandomSource(seed: 1));
        Run.Set(new FileRoots { Persistent = Folder + "/data", AppData = Folder + "/app" });
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Language, "en");
        LocalPrefs.SetStringFromKey(DesktopLocale.Keys.Country, "US");
        SceneWorld = new();
        SceneWorld.Assets.OpenBuiltIn(resources = Archive.Open(Run.Of<FileRoots>().BuiltIn));
        TemplateElements.AddTo(SceneWorld.Builder);
        TutorialManager.Instance.IsOff = true;
        if (ads is not null)
            PlatformServices.Instance.Ads = ads;
        SceneWorld.Scenes.LoadNow(scene);
    }

    protected SceneWorld SceneWorld { get; }

    /// <summary>The clock of the device and its server. It begins on the same date in every test, and moves on with the frames.</summary>
    protected ShiftedClock Clock { get; } = new(new SetClock());

    protected string Folder { get; } = Directory.CreateTempSubdirectory("brambello").FullName;

    /// <summary>Without a server the login asks a new player twice; the test then goes on offline by itself.</summary>
    protected bool ChoosesOfflinePlay { get; set; } = true;

    /// <summary>The scenes that were entered so far.</summary>
    protected List<string> Scenes { get; } = [];

    protected static GameSceneManager Game => GameSceneManager.Instance;

    protected void Play(string script)
    {
        var player = new ScriptPlayer(SceneWorld) { Shoot = _ => { }, Say = _ => { } };
        foreach (var _ in player.Play(Script.Parse(script, GameSteps.All)))
            Frame();
    }

    protected void Frame()
    {
        BackgroundWork.Instance.Finish();
        Clock.Jump(TimeSpan.FromSeconds(ScriptPlayer.Frame));
        SceneWorld.Frame(ScriptPlayer.Frame);
        if (ChoosesOfflinePlay && Game.GetCurSceneType() == GameSceneType.LoginScene)
            UIManager.Instance.FindUIWindow<UICommonPopupTwoButton>(active: true, static question => !question.mIsClose)?.OnNoClick();
        string scene = Game.GetCurSceneType().ToString();
        if (Scenes.Count == 0 || Scenes[^1] != scene)
            Scenes.Add(scene);
    }

    public virtual void Dispose()
    {
        run.Dispose();
        resources.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
