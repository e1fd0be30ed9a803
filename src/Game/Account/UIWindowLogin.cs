/*
 * Shows the version and the server's domain, and lets one tap start the login, whose callback
 * leads on to the patch scene.
 */
using Brambello.Engine.Hosting;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Logs;
using Brambello.Game.Flow;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account;

/// <summary>The way into the game.</summary>
public sealed class UIWindowLogin : UIBaseWindow
{
    public Label? mVersionLabel;

    private bool mLoginButtonLock;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mLoginButtonLock = false;
        // Without a configuration the brackets stay empty, as in "1.0 ()".
        mVersionLabel.SetText($"{AppInfo.Instance.Version} ({GameSceneManager.Instance.Configuration?.GetServerInfoDomainType()})");
        LogManager.SendOnce("A40_LoginView");
    }

    [Operation]
    public void OnAccountLoginClick()
    {
        if (mLoginButtonLock) return;
        LogManager.SendOnce("A41_LoginTab");
        // Set before the login starts, so further taps do nothing while it runs. The callback
        // doesn't release it; only SetInfo does.
        mLoginButtonLock = true;
        GameAccountManager.Instance.OnAccountLogin(_ => OnChangeNextScene());
    }

    private static void OnChangeNextScene()
    {
        UIEvent.Invoke<EventLocalMode>();
        GameSceneManager.Instance.ChangePatchScene();
    }
}
