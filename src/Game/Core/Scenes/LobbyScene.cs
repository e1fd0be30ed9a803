/*
 * Loads the scene that StageData names once the base class's own begin steps are done, and names
 * the lobby's interface templates for preloading.
 */
using Brambello.Engine.Time;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Scenes;

/// <summary>The place between stages.</summary>
public sealed class LobbyScene() : GameScene(GameSceneType.LobbyScene)
{
    protected override IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.For(base.LoadSceneBegin());
        // Without stage data the routine ends here: the base steps have run, but no scene is
        // loaded.
        if (StageData is null) yield break;
        yield return Wait.For(LoadScene(StageData.sceneName));
        yield return Wait.Frame;
    }

    protected override List<iUITemplate>? GetPreloadTables() => GameTableManager.Instance.GetUIPreLoadingData(PreLoadType.Lobby);

    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        return base.ExitScene();
    }

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;
}
