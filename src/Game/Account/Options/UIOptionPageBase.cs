using Brambello.Engine.Scenes;
using Brambello.Game.Lobby;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Options;

/// <summary>One page of the options.</summary>
public abstract class UIOptionPageBase : Component
{
    public virtual void ShowPage(UIOptionPopup option, bool isShow)
    {
        Node.Active = isShow;
        if (isShow)
            Refresh();
    }

    /// <summary>True when the back key has done something on the page, so that the window stays.</summary>
    public virtual bool OnKeyEscapeExcute() => false;

    protected abstract void Refresh();

    /// <summary>Goes on once there is a session, which the server needs for what follows; else tells the player why not.</summary>
    protected void WithSession(Action next) => GameAccountManager.Instance.RequestLoginSession(indicator: true, code =>
    {
        if (Destroyed)
            return;

        if (code == AuthErrorCode.SUCCESS)
            next();
        else if (GameAccountManager.IsLogout())
            LobbyShortcuts.IsLoginSceenMove();
        else
            UINetworkErrorPopup.OpenNoConnection();
    });
}
