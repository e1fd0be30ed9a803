using Brambello.Game.Account;
using Brambello.Game.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Social.Guilds;

/// <summary>The way into the guild window. It asks the server every time, because nothing else tells of an approval, an expulsion or a dissolution.</summary>
public static class GuildEntry
{
    private const int Unavailable = 1200061;
    private const long OwnGuild = 0;

    private static GuildManager Guilds => GuildManager.Instance;

    public static void Open()
    {
        if (!Guilds.IsGuildContentOpen()) UIWindowToast.Show(Unavailable);
        else if (!WebManager.IsConnectServer() || !GameAccountManager.IsLogging()) UINetworkErrorPopup.OpenNoConnection();
        else WebManager.Instance.RequestGuildGetInfo(OwnGuild, OnOwnGuild);
    }

    private static void OnOwnGuild(RSCallBackData answer)
    {
        if (answer is not { success: true, body: RSGuildGetInfoPacketBody info }) return;
        Remember(info);

        // Members get recommendations too, for the moment when they leave.
        if (!WebManager.Instance.RequestGuildRecommend(static _ => OpenWindow())) OpenWindow();
    }

    /// <summary>The player's own record tells the state. The guild's join type would make an applicant of every approved member.</summary>
    private static void Remember(RSGuildGetInfoPacketBody info)
    {
        long key = GameAccountManager.Instance.GetUserKey();
        if (info.departmentData.id <= 0 || info.members.Find(member => member.userKey == key) is not { } own)
        {
            Guilds.ClearMyGuildData();
            return;
        }
        Guilds.SetMyGuildData(info.departmentData, (GuildJoinState)own.state);
        Guilds.SetMyGuildMemberDatas(info.members);
    }

    /// <summary>The hearts that members give come by mail, and a player who waits for them plays no stage that would end in the lobby.</summary>
    private static void OpenWindow() => UIManager.Instance.OpenModalWindow<UIWindowGuild>()?.SetCloseCallBack(SocialNews.Fetch);
}
