using Brambello.Engine.Time;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core.Messages;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Skills;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Flow;

/// <summary>The scene in which a stage is played. Only <see cref="ExitGame"/> leaves it.</summary>
public sealed class StageScene() : GameScene(GameSceneType.StageScene)
{
    /// <summary>Longer than any fade that may still uncover the screen.</summary>
    private const double FadeRest = 1;

    /// <summary>The scene that the next exit leads to; none stands for the lobby.</summary>
    public GameSceneType TargetSceneOnExitGame { get; set; }

    /// <summary>Runs once, when the next exit has covered the screen.</summary>
    public Action? CallbackOnExit { get; set; }

    public override IEnumerator<Wait> EnterScene(StageData? stageData)
    {
        UIWindowSceneLoading.Show();
        EffectManager.Instance.Clear();
        return base.EnterScene(stageData);
    }

    protected override IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.Frame;
        yield return Wait.For(base.LoadSceneBegin());
        yield return Wait.For(EffectManager.Instance.PreLoadingEffectInStage());
        yield return Wait.For(LoadScene());
        // A fade that is asked for while another one plays is dropped, and the stage would never begin.
        if (UIFade.FeadIsPlaying())
            yield return FadeRest;
    }

    protected override IEnumerator<Wait> LoadSceneComplete()
    {
        yield return Wait.For(base.LoadSceneComplete());
        yield return Wait.Frame;
        // A logout may be covering the screen already, and this fade would take the place of that one.
        if (TargetSceneOnExitGame == GameSceneType.None || !UIFade.IsBusy)
            UIFade.FadeInOut(FadeState.ALPHA, () => UIWindowSceneLoading.End(BeginStage), duration: 0.4f, startDelay: 0, delayTillEnd: 0.5f);
    }

    protected override List<iUITemplate>? GetPreloadTables() => GameTableManager.Instance.GetUIPreLoadingData(PreLoadType.Stage);

    public override void ExitGame() => UIFade.FadeOut(FadeState.SCALE, Leave, duration: 0.8f, startDelay: 0);

    public override IEnumerator<Wait> ExitScene()
    {
        if (UIManager.Instance.FindUIWindow<UIWindowSceneLoading>(active: true) is not null)
            UIWindowSceneLoading.End(destoryAction: null);
        UIManager.Instance.RemoveUISubTopLayer();
        PuzzleStageManager.Instance.OnExitScene();
        return base.ExitScene();
    }

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;

    private void BeginStage()
    {
        PuzzleStageManager.Instance.OnEnterScene();
        StartRoutine(UnloadUnusedAssets());
    }

    private void Leave()
    {
        PuzzleStageManager.Instance.OnStageEnd();
        SkillManager.Instance.ClearSkill();
        var callback = CallbackOnExit;
        CallbackOnExit = null;
        callback?.Invoke();
        var target = TargetSceneOnExitGame == GameSceneType.None ? GameSceneType.LobbyScene : TargetSceneOnExitGame;
        TargetSceneOnExitGame = GameSceneType.None;
        // The lobby's music, which plays after a stage, goes on there.
        if (target != GameSceneType.LobbyScene)
            SoundManager.Instance.StopBgmSound();
        GameSceneManager.Instance.ChangeScene(target, new StageData { sceneName = "LobbyScene" }, force: false);
    }
}
