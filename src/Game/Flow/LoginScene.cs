using Brambello.Engine.Time;
using Brambello.Game.Account;
using Brambello.Game.Account.Login;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Flow;

/// <summary>The scene of the login. Entering it logs out whoever was logged in.</summary>
public sealed class LoginScene() : GameScene(GameSceneType.LoginScene)
{
    internal const int Music = 110000000;

    public static void ShowLogin()
    {
        SoundManager.Instance.PlaySound(Music);
        UIManager.Instance.OpenModalWindow<UIWindowLogin>();
        UIWindowSplash.End();
    }

    public override IEnumerator<Wait> EnterScene(StageData? stageData)
    {
        TimeManager.Instance.StopActorStatusUpdateSchedule();
        GameAccountManager.Instance.OnLogout(signOut: false, stopRetry: true, callback: null);
        return base.EnterScene(stageData);
    }

    protected override IEnumerator<Wait> LoadSceneBegin()
    {
        yield return Wait.For(base.LoadSceneBegin());
        yield return Wait.For(LoadScene());
    }

    protected override IEnumerator<Wait> LoadSceneComplete()
    {
        Uncover();
        LogManager.SendOnce("A39_LoadingScene0");
        yield return Wait.For(base.LoadSceneComplete());
        if (!IsEnter)
            yield break;
        UIWindowLoading.End(); // still there after a logout on the way to the lobby
        ShowLogin();
    }

    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        return base.ExitScene();
    }

    public override bool OnMessage(IMessage? msg) => msg is SignInCallback;
}
