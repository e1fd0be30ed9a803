/*
 * Logs the player out and, once that calls back, leads to the login by a way that suits the
 * current scene.
 */
using Brambello.Game.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Account;

/// <summary>The player's settings.</summary>
public sealed class UIOptionPopup : UIBaseWindow
{
    /// <summary>Logs out and goes to the login, from wherever the player is.</summary>
    public static void SendLoginScene() =>
        GameAccountManager.Instance.OnLogout(signOut: true, stopRetry: true, static () =>
        {
            var game = GameSceneManager.Instance;
            // A stage is left by a direct change of scene; elsewhere the screen fades and
            // ShowLogin is handed to the fade.
            if (game.GetCurSceneType() == GameSceneType.StageScene) game.ChangeTargetScene(GameSceneType.LoginScene, null);
            else UIFade.FadeInOut(FadeState.ALPHA, ShowLogin, 0.8f, 0, 0.5f);
        });

    private static void ShowLogin()
    {
        var game = GameSceneManager.Instance;
        // In the login scene itself the login is only shown again, without loading the scene anew.
        if (game.GetCurSceneType() == GameSceneType.LoginScene) LoginScene.ShowLogin();
        else game.ChangeScene(GameSceneType.LoginScene, new StageData { sceneName = "LoginScene" }, false);
    }
}
