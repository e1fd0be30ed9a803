using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Social.Guilds;

/// <summary>The way into the guild window. It asks the server every time, because nothing else tells of an approval, an expulsion or a dissolution.</summary>
public static class GuildEntry
{
    private static GuildManager Guilds => GuildManager.Instance;

    public static void Open()
    {
        if (!Guilds.IsGuildContentOpen())
            UIWindowToast.Show(TextId.Unavailable);
        else if (!WebManager.IsConnectServer() || !GameAccountManager.IsLogging())
            UINetworkErrorPopup.OpenNoConnection();
        else
            WebManager.Instance.RequestOwnGuild(OnOwnGuild);
    }

    private static void OnOwnGuild(RSCallBackData answer)
    {
        // Another server may refuse this question. The window then shows what the run knows.
        if (answer.code == RSCallBackData.NoReply || RequestErrors.IsAccountError(answer.code))
            return;

        // Members get recommendations too, for the moment when they leave.
        if (!WebManager.Instance.RequestGuildRecommend(static _ => OpenWindow()))
            OpenWindow();
    }

    /// <summary>The hearts that members give come by mail, and a player who waits for them plays no stage that would end in the lobby.</summary>
    private static void OpenWindow() => UIManager.Instance.OpenModalWindow<UIWindowGuild>()?.SetCloseCallBack(SocialNews.Fetch);
}
