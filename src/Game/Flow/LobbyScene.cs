using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Account.Ads;
using Brambello.Game.Account.Options;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby;
using Brambello.Game.Net;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Social;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;
using Brambello.Game.WorldMap;

namespace Brambello.Game.Flow;

/// <summary>The place between stages: the world, and the lobby window above it.</summary>
public sealed class LobbyScene() : GameScene(GameSceneType.LobbyScene)
{
    private const int Music = 10;
    private const double AdTime = 1;

    private static CachingManager Store => CachingManager.Instance;

    public override IEnumerator<Wait> EnterScene(StageData? stageData)
    {
        EffectManager.Instance.Clear();
        return base.EnterScene(stageData);
    }

    protected override IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.For(base.LoadSceneBegin());
        yield return Wait.For(LoadScene());
    }

    protected override IEnumerator<Wait> LoadSceneComplete()
    {
        yield return Wait.For(base.LoadSceneComplete());
        yield return Wait.Frame;
        if (!IsEnter)
            yield break;

        GameTableManager.Instance.ShopAllBadgeRefrsh();
        yield return Wait.For(LobbyUIShow());
        yield return Wait.For(WebManager.IsConnectServer() && GameAccountManager.IsLogging() ? Upload() : SaveHere());
        if (IsEnter && AdManager.Instance.CheckShowInterstitial(isLobby: true, callback: null, placementsName: null))
            yield return AdTime;
    }

    public override IEnumerator<Wait> ExitScene()
    {
        WorldMapManager.Instance.ClearWorldObjct();
        SoundManager.Instance.StopBgmSound();
        SoundManager.Instance.StopThemeSound();
        UIManager.Instance.RemoveUISubTopLayer();
        AdManager.Instance.DestroyInterstitialAd();
        return base.ExitScene();
    }

    protected override List<iUITemplate>? GetPreloadTables() => GameTableManager.Instance.GetUIPreLoadingData(PreLoadType.Lobby);

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;

    private IEnumerator<Wait> LobbyUIShow()
    {
        PreLoadingLastSelectStageData();
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.BeginnerPackage.SettingBeginnerPackage();
        // The last stage may have opened the missions, and today's visit counts for them too.
        Store.Attendance.SetLastAttend();
        UIManager.Instance.OpenModalWindow<UIWindowLobby>()?.SetChangeSceneEvent(ChangeStageScneneCallback, ChangeLoginScneneCallback);
        yield return Wait.For(WorldMapManager.Instance.ShowWorld());
        yield return Wait.Until(static () => !UIFade.IsBusy);
        if (!IsEnter)
            yield break;

        SoundManager.Instance.PlaySound(Music);
        if (UIWindowLoading.IsEnded())
        {
            UIFade.FadeIn(duration: 0.7f, delayStart: 0, delayTillEnd: 0);
            LobbyEntry.Instance.LobbyEnterShowUI();
            yield break;
        }

        UIFade.FadeInOut(FadeState.ALPHA, () =>
        {
            UIWindowLoading.End();
            if (IsEnter)
                LobbyEntry.Instance.LobbyEnterShowUI();
            StartRoutine(UnloadUnusedAssets());
        }, duration: 0.3f, startDelay: 0, delayTillEnd: 0);
    }

    /// <summary>Reads the levels of the next stage once, so that the code for it is compiled when the stage begins.</summary>
    private static void PreLoadingLastSelectStageData()
    {
        if (GameTableManager.Instance.GetStageTable(StageModeType.Normal, Store.Stages.GetBestStageNormal()) is not { } stage)
            return;
        if (GameTableManager.GetNullableData<StageMapTable>(stage.stage)?.mapId is not { } levels)
            return;
        foreach (int level in levels)
            LevelFile.Load(level);
    }

    private static IEnumerator<Wait> Upload()
    {
        yield return Wait.For(Store.Sync.RequestWriteCacheWithUpload());
        if (!Store.Player.IsEqualServerTimeZone())
            WebManager.Instance.RequestUserTimeZone(Store.Player.GetTimeZone(), callback: null);
        SocialNews.Fetch();
        yield return Wait.Frame;
    }

    /// <summary>Keeps the state on this device alone, and tries to find the server again.</summary>
    private static IEnumerator<Wait> SaveHere()
    {
        Store.WriteGameCaching(changeId: false);
        yield return Wait.Frame;
        if (WebManager.IsConnectServer())
        {
            yield return Wait.Frame;
            Store.Sync.RequestUploadLogs(callback: null);
            yield return Wait.Frame;
        }

        GameAccountManager.Instance.RequestLoginSession(indicator: false, _ =>
        {
            if (!GameAccountManager.IsLogout())
                return;

            GameAccountManager.Instance.RequestOfflineOut(static leaves =>
            {
                if (leaves)
                    UIOptionPopup.SendLoginScene();
            });
        });
        yield return Wait.Frame;
    }

    private static void ChangeStageScneneCallback()
    {
        Store.Stages.GetLastSelectStage(out var mode, out short index);
        (PuzzleStageManager.Instance.LastSelectedStage, PuzzleStageManager.Instance.LastStageType) = (index, mode);
        GameSceneManager.Instance.ChangeScene(GameSceneType.StageScene, new StageData { index = index, mode = mode, sceneName = "StageScene" }, force: false);
        UIFade.FadeIn(duration: 0.3f, delayStart: 0, delayTillEnd: 0);
    }

    private static void ChangeLoginScneneCallback() =>
        GameSceneManager.Instance.ChangeScene(GameSceneType.LoginScene, new StageData { sceneName = "LoginScene" }, force: false);
}
