using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Mails;
using Brambello.Game.Ui;

namespace Brambello.Game.Social;

/// <summary>The server pushes nothing, so the dots on the lobby's friends and mail buttons have to be asked for.</summary>
public static class SocialNews
{
    /// <summary>The replies light the dots. Without a server, or before the lobby shows those buttons, nothing happens.</summary>
    public static void Fetch()
    {
        if (!UIUtils.IsNoticeLobbyOpen() || !WebManager.IsConnectServer() || !GameAccountManager.IsLogging())
            return;
        WebManager.Instance.RequestFriendAll(callback: null);
        WebManager.Instance.RequestMailNews();
    }
}
