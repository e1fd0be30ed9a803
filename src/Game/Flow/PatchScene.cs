using Brambello.Engine.Time;
using Brambello.Game.Account.Ads;
using Brambello.Game.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Flow;

/// <summary>Brings the content up to date and loads what the game needs of it. The loading window stays until the lobby stands.</summary>
public sealed class PatchScene() : GameScene(GameSceneType.PatchScene)
{
    /// <summary>A logout does not stop a patch. Whoever logs in again meanwhile waits for its end: two would disturb each other.</summary>
    private bool mIsPatching;

    private static AssetBundleManager Bundles => AssetBundleManager.Instance;

    public override IEnumerator<Wait> EnterScene(StageData? stageData)
    {
        Uncover();
        UIWindowLoading.Show();
        yield return Wait.For(base.EnterScene(stageData));
        TimeManager.Instance.StopActorStatusUpdateSchedule();
    }

    protected override IEnumerator<Wait> LoadSceneComplete()
    {
        bool goesOn = mIsPatching;
        if (!goesOn)
            Bundles.Release(unload: true);
        UIEvent.Invoke<EventLangueChange>();
        yield return Wait.For(base.LoadSceneComplete());
        SoundManager.Instance.PlaySound(LoginScene.Music);
        if (!goesOn)
            StartRoutine(PatchChecksumProcess());
    }

    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        yield return Wait.For(base.ExitScene());
        CachingManager.Instance.ExpireDataInitialize();
        TimeManager.Instance.StartActorStatusUpdateSchedule();
    }

    private IEnumerator<Wait> PatchChecksumProcess()
    {
        mIsPatching = true;
        yield return Wait.For(Bundles.PatchChecksumProcess());
        LogManager.SendOnce("A51_Download");
        StartRoutine(Bundles.BundleVolume == 0 ? PatchPreloadProcess() : PatchDownloadProcess());
    }

    private IEnumerator<Wait> PatchDownloadProcess()
    {
        yield return Wait.Frame;
        Bundles.LoadingProgressGroupShow(isDownloading: true);
        bool hasArchives = true;
        yield return Wait.For(Bundles.PatchAssetDownloadProcess(_ => hasArchives = false));
        if (hasArchives)
            yield return Wait.For(Bundles.PatchVideoDownloadProcess(onFallback: null));
        StartRoutine(PatchPreloadProcess());
    }

    private IEnumerator<Wait> PatchPreloadProcess()
    {
        yield return Wait.Frame;
        LogManager.SendOnce("A52_LoadingStart");
        int? error = null;
        yield return Wait.For(Bundles.PatchAssetPreloadProcess(onComplete: null, code => error = code));
        if (error is not null)
        {
            mIsPatching = false;
            PatchDownloadError(error.Value, () => StartRoutine(PatchChecksumProcess()));
            yield break;
        }

        StartRoutine(PatchCompleteRoutine());
        LogManager.SendOnce("A53_LoadingEnd");
    }

    /// <summary>The error's number is also the id of the text that explains it.</summary>
    private static void PatchDownloadError(int error, Action confirmCallBack) =>
        UINetworkErrorPopup.Open(TextId.ConnectionTrouble, error, TextId.TryAgain, confirmCallBack, -1);

    private IEnumerator<Wait> PatchCompleteRoutine()
    {
        yield return Wait.Frame;
        yield return Wait.For(StartRoutine(EachFrame(GameTableManager.Instance.LoadBundleTables())));
        LocailManager.Instance.LoadFont(isFontChangeEvent: true);
        CachingManager.Instance.Actors.ActorWrappingData();
        AdManager.Instance.SetMaxCount();
        mIsPatching = false;
        if (IsEnter)
            ChangeLobbyScene();
    }

    private static void ChangeLobbyScene() =>
        GameSceneManager.Instance.ChangeScene(GameSceneType.LobbyScene, new StageData { sceneName = "LobbyScene" }, force: false);
}
