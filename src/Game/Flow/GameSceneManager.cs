using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Account.Ads;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Net;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tools;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Flow;

/// <summary>
/// Starts the game: reads its configuration, wakes the managers, and from then on plays one scene after another.
/// Every game message passes through it.
/// </summary>
public sealed partial class GameSceneManager : MonoSingleton<GameSceneManager>
{
    /// <summary>An object of this name was made because somebody asked for the manager in a run without a first scene.</summary>
    private const string MadeOnDemand = "_" + nameof(GameSceneManager);

    private readonly Queue<IMessage> mMessageQue = new();
    private readonly Dictionary<GameSceneType, GameScene> mSceneMap = [];
    private bool mIsPause, mIsUserQuit;
    private GameScene? mCurScene, mNextScene;
    private FpsLogger? mFpsLogger;

    public GameConfiguration? Configuration
    {
        get => Run.Get<GameConfiguration>();
        internal set => Run.Set(value);
    }

    /// <summary>The windows that are being made in advance for the present scene.</summary>
    internal Routine? Preloading { get; set; }

    /// <summary>How far the present scene's play has come; null before the first scene.</summary>
    public PlayStateType? PlayState => mCurScene?.PlayState;

    public GameSceneType GetCurSceneType() => mCurScene?.SceneType ?? GameSceneType.None;

    /// <summary>The first scene of a type stays.</summary>
    public void AddScene(GameScene scene) => mSceneMap.TryAdd(scene.SceneType, scene);

    /// <summary>Leaves the present scene and enters another. The exit has begun when this returns.</summary>
    public void ChangeScene(GameSceneType sceneType, StageData? stageData, bool force)
    {
        if (!mSceneMap.TryGetValue(sceneType, out var scene))
            return;
        if (sceneType != GetCurSceneType() || force)
            Start(ChangeSceneRoutine(scene, stageData));
    }

    /// <summary>Changes the scene behind a covered screen; a stage that is being played ends first.</summary>
    public void ChangeTargetScene(GameSceneType targetScene, Action? callback)
    {
        if (mCurScene is StageScene stage)
        {
            // The stage is being left for that scene already, and another fade would cover that one for good.
            if (mNextScene?.SceneType == targetScene)
                return;

            stage.CallbackOnExit = callback;
            stage.TargetSceneOnExitGame = targetScene;
            stage.ExitGame();
            return;
        }

        UIFade.FadeOut(FadeState.ALPHA, () =>
        {
            callback?.Invoke();
            ChangeScene(targetScene, stageData: null, force: false);
        }, duration: 0.5f, startDelay: 0);
    }

    public void ChangePatchScene() => ChangeTargetScene(GameSceneType.PatchScene, callback: null);

    /// <summary>Back to the lobby from a stage. A stage that was opened directly has none behind it: the game ends.</summary>
    public void GamePlayEnd()
    {
        if (mCurScene is StageScene stage)
            stage.ExitGame();
        else if (PuzzleKickStart.IsInstance())
            QuitGame();
    }

    public static void QuitGame()
    {
        if (IsInstance())
            Instance.mIsUserQuit = true;
        HostSettings.Instance.Quits = true;
    }

    /// <summary>False once the player has asked to quit.</summary>
    public static bool IsPlaying() => !IsInstance() || !Instance.mIsUserQuit;

    protected override void OnCreate()
    {
        if (Node.Name == MadeOnDemand)
        {
            Node.Active = false;
            return;
        }

        Configuration = GameConfiguration.Load();
        Configuration?.Initialize();
        InitializeManager();
        if (Configuration is { FPSLog: true })
        {
            mFpsLogger = new(Configuration);
            SceneWorld.Overlay.Pass.Add(overlay => mFpsLogger.Draw(overlay, SceneWorld.Screen));
        }

        foreach (var scene in (GameScene[])[new StartScene(), new LoginScene(), new PatchScene(), new LobbyScene(), new StageScene()])
            AddScene(scene);
        ChangeScene(GameSceneType.StartScene, stageData: null, force: false);
    }

    protected override void OnFrame()
    {
        mFpsLogger?.Update(SceneWorld.Clock.Delta);
        if (mCurScene is not { IsLoading: false } scene)
            return;

        while (mMessageQue.TryDequeue(out var msg))
            OnMessage(msg);
        scene.Update();
    }

    protected override void OnPause(bool paused)
    {
        mIsPause = paused;
        if (paused)
            mCurScene?.PauseGame();
    }

    /// <summary>An end that nobody asked for is reported as a crash.</summary>
    protected override void OnQuit()
    {
        if (mIsPause || mIsUserQuit)
            return;

        var scene = GetCurSceneType();
        bool starting = scene is GameSceneType.StartScene or GameSceneType.LoginScene or GameSceneType.PatchScene;
        LogManager.Send(starting ? "C02_startcrash_report" : "C01_crash_report", new() { ["Scene"] = new LogData(TypeCode.String, scene.ToString()) });
    }

    private static void InitializeManager()
    {
        _ = Instance; // from here on others find this one
        SystemManager.Instance.Initialize();
        ResourcesManager.Instance.Initialize();
        AssetBundleManager.Instance.Initialize();
        GameTableManager.Instance.Initialize();
        UIManager.Instance.Initialize();
        UIManager.Instance.CreateTopWidgetUI = UIWindowTopWidget.CreateTopWidgetUI;
        SoundManager.Instance.Initialize();
        VibrationManager.Instance.Initialize();
        MoviePlayerManager.Instance.Initialize();
        LocailManager.Instance.Initialize();
        WebManager.Instance.Initialize();
        PuzzleStageManager.Instance.Initialize();
        EffectManager.Instance.Initialize();
        LogManager.Instance.Initialize();
        TutorialManager.Instance.Initialize();
        AdManager.Instance.Initialize();
    }

    private IEnumerator<Wait> ChangeSceneRoutine(GameScene next, StageData? stageData)
    {
        mNextScene = next;
        if (mCurScene is not null)
            yield return Wait.For(mCurScene.ExitScene());
        if (mNextScene != next)
            yield break; // somebody asked for another one meanwhile
        mCurScene = next;
        TimeManager.Instance.FollowsServerDays = next is LobbyScene or StageScene;
        if (next is LobbyScene)
            CachingManager.Instance.Events.CheckSoon();
        yield return Wait.For(next.EnterScene(stageData));
    }
}
