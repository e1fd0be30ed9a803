using Brambello.Engine.Time;
using Brambello.Game.Core.Messages;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Scenes;

/// <summary>Where the player signs in.</summary>
public sealed class LoginScene() : GameScene(GameSceneType.LoginScene)
{
    protected override IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.For(base.LoadSceneBegin());
        if (StageData is null) yield break;
        yield return Wait.For(LoadScene(StageData.sceneName));
        yield return Wait.Frame;
    }

    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        return base.ExitScene();
    }

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;
}
