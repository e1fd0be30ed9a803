/*
 * Loads the scene that StageData names after the base steps. When loading completes, it starts the
 * login music and ends the splash window.
 */
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Scenes;

/// <summary>Where the player signs in.</summary>
public sealed class LoginScene() : GameScene(GameSceneType.LoginScene)
{
    private const int Music = 110000000;

    protected override IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.For(base.LoadSceneBegin());
        if (StageData is null) yield break;
        yield return Wait.For(LoadScene(StageData.sceneName));
        yield return Wait.Frame;
    }

    protected override IEnumerator<Wait> LoadSceneComplete()
    {
        yield return Wait.For(base.LoadSceneComplete());
        // Comes only after the base completion has finished, so the splash window stays up until
        // then.
        ShowLogin();
    }

    /// <summary>
    /// Being static, it touches no scene state and can be called without a LoginScene at hand.
    /// </summary>
    public static void ShowLogin()
    {
        SoundManager.Instance.PlaySound(Music);
        UIWindowSplash.End();
    }

    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        return base.ExitScene();
    }

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;
}
