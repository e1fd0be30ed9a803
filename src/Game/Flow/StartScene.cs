using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Game.Flow;

/// <summary>The first scene: reads what the game needs before anybody can log in, and goes on to the login.</summary>
public sealed class StartScene : GameScene
{
    public StartScene() : base(GameSceneType.StartScene)
    {
        if (!GamePlayFile.IsExistCache())
            LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_NEW_USER, true);
        LogManager.SendOnce("A00_Start");
        LogManager.SendOnce(WebManager.IsConnectInternet() ? "A10_CheckOnline" : "A11_CheckOffline");
        PushManager.Instance.Initialize();
        LogManager.SendOnce("A12_PushInit");
        AttributionManager.Instance.Initialize();
        LogManager.SendOnce("A13_AttributionInit");
    }

    protected override IEnumerator<Wait> LoadSceneComplete()
    {
        yield return Wait.For(base.LoadSceneComplete());
        yield return Wait.For(StartRoutine(EachFrame(GameTableManager.Instance.LoadResourcesTables())));
        LogManager.SendOnce("A14_csvLoad");
        LocailManager.Instance.LoadResourceFont();
        LogManager.SendOnce("A15_FontLoad");
        CachingManager.Instance.Initialize();
        LogManager.SendOnce(" A16_LocalSaveInit"); // reports know it by this name, blank included
        GameAccountManager.Instance.Initialize();
        LogManager.SendOnce("A17_AccountManagerInit");
        TimeManager.Instance.StartTime();
        PauseSound(true);
        ChangeLoginScene();
    }

    private static void ChangeLoginScene()
    {
        PauseSound(false);
        GameSceneManager.Instance.ChangeScene(GameSceneType.LoginScene, new StageData { sceneName = "LoginScene" }, force: false);
        LogManager.SendOnce("A38_LoginScene");
    }

    private static void PauseSound(bool pause)
    {
        SoundManager.Instance.PauseBGMSound(pause);
        SoundManager.Instance.PauseTHEMESound(pause);
    }
}
