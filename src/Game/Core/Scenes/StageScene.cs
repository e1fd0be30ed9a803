using Brambello.Engine.Time;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Scenes;

/// <summary>A stage is played. Only <see cref="ExitGame"/> leaves it.</summary>
public sealed class StageScene() : GameScene(GameSceneType.StageScene)
{
    /// <summary>Where the next exit leads; the lobby when it is none.</summary>
    public GameSceneType TargetSceneOnExitGame { get; set; }

    /// <summary>Runs once, when the next exit has covered the screen.</summary>
    public Action? CallbackOnExit { get; set; }

    protected override List<iUITemplate>? GetPreloadTables() => GameTableManager.Instance.GetUIPreLoadingData(PreLoadType.Stage);

    public override void ExitGame() => UIFade.FadeOut(FadeState.SCALE, Leave, 0.8f, 0);

    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        return base.ExitScene();
    }

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;

    private void Leave()
    {
        var callback = CallbackOnExit;
        CallbackOnExit = null;
        callback?.Invoke();
        var target = TargetSceneOnExitGame == GameSceneType.None ? GameSceneType.LobbyScene : TargetSceneOnExitGame;
        TargetSceneOnExitGame = GameSceneType.None;
        GameSceneManager.Instance.ChangeScene(target, new StageData { sceneName = "LobbyScene" }, false);
    }
}
