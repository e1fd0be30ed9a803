using System.Collections;
using Brambello.Engine.Platform;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Flow;

/// <summary>
/// One of the game's five scenes. Entering loads it in two steps and then makes its windows in advance; leaving frees what nobody
/// uses any more. Its routines run on the scene manager.
/// </summary>
public abstract class GameScene(GameSceneType sceneType) : FsmState
{
    public GameSceneType SceneType { get; } = sceneType;

    /// <summary>True from the start of entering until the base of <see cref="LoadSceneComplete"/> is over; no frame reaches the scene meanwhile.</summary>
    public bool IsLoading { get; private set; }

    public StageData? StageData { get; private set; }

    public PlayStateType PlayState { get; set; }

    private static GameSceneManager Manager => GameSceneManager.Instance;

    public virtual IEnumerator<Wait> EnterScene(StageData? stageData)
    {
        OnEnter();
        UIUtils.SetClickLock(false); // whoever locked it may have gone with the last scene
        IsLoading = true;
        PlayState = PlayStateType.Idle;
        StageData = stageData;
        yield return Wait.For(LoadSceneBegin());
        if (!IsEnter)
            yield break; // a logout doesn't wait for scenes to load
        yield return Wait.For(LoadSceneComplete());
        yield return Wait.For(Preload());
    }

    public virtual IEnumerator<Wait> ExitScene()
    {
        StageData = null;
        OnExit();
        yield return Wait.For(UnloadUnusedAssets());
    }

    public override bool OnExit()
    {
        UIEvent.Invoke<EventSceneExit>();
        return base.OnExit();
    }

    protected virtual IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.Frame;
    }

    /// <summary>The scene counts as loaded once this base has run, even while an override goes on.</summary>
    protected virtual IEnumerator<Wait> LoadSceneComplete()
    {
        yield return Wait.Frame;
        TimeManager.Instance.ResetTimeScale();
        IsLoading = false;
    }

    /// <summary>The windows to make in advance.</summary>
    protected virtual List<iUITemplate>? GetPreloadTables() => null;

    /// <summary>The game doesn't use it yet.</summary>
    public virtual void RetryGame() { }

    public virtual void ExitGame() { }

    public virtual void PauseGame() { }

    /// <summary>Returns true when the scene has taken the message; no handler gets it then.</summary>
    public virtual bool OnMessage(IMessage? msg) => false;

    public override bool Update()
    {
        if (Manager.SceneWorld.Input.Back)
            UIEvent.Invoke<EventEscape>();
        return true;
    }

    public IEnumerator<Wait> UnloadUnusedAssets() => ResourcesManager.UnloadUnusedSceneAssets();

    public Routine StartRoutine(IEnumerator<Wait> routine) => Manager.Start(routine);

    public void StopRoutine(Routine? routine)
    {
        if (GameSceneManager.IsInstance())
            Manager.Stop(routine);
    }

    /// <summary>Uncovers the screen if whoever led here covered it.</summary>
    protected static void Uncover()
    {
        if (UIFade.IsFadeStateEnd(Fade.Out))
            UIFade.FadeIn(duration: 0.1f, delayStart: 0, delayTillEnd: 0);
    }

    /// <summary>Puts the engine scene that this one was entered with in the place of the present one.</summary>
    protected IEnumerator<Wait> LoadScene()
    {
        if (StageData is null)
            yield break;
        yield return Wait.For(LoadScene(StageData.sceneName));
        yield return Wait.Frame;
    }

    /// <summary>Loads an engine scene; the name "none" keeps the present one.</summary>
    private static IEnumerator<Wait> LoadScene(string sceneName)
    {
        if (!sceneName.Equals("none", StringComparison.OrdinalIgnoreCase))
        {
            var load = Manager.SceneWorld.Scenes.Load(sceneName);
            while (!load.IsDone)
                yield return Wait.Frame;
        }

        yield return Wait.Frame;
    }

    /// <summary>Plays a load that does one frame's work with each step.</summary>
    protected static IEnumerator<Wait> EachFrame(IEnumerable steps)
    {
        foreach (object? _ in steps)
            yield return Wait.Frame;
    }

    private IEnumerator<Wait> Preload()
    {
        // The player may have left while the last steps of loading still went on.
        if (!IsEnter || PlatformServices.Instance.Device.IsLowSpecification || GetPreloadTables() is not { Count: > 0 } list)
            yield break;

        StopRoutine(Manager.Preloading);
        Manager.Preloading = StartRoutine(CorPreload(list));
        yield return Wait.For(Manager.Preloading);
    }

    /// <summary>Makes one window a frame.</summary>
    private static IEnumerator<Wait> CorPreload(List<iUITemplate> list)
    {
        yield return Wait.Frame;
        foreach (var row in list)
        {
            UIManager.Instance.PreLoading(row);
            yield return Wait.Frame;
        }
    }
}
