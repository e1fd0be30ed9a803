using Brambello.Game.Net;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Social.Guilds.Management;
using Brambello.Game.Social.Guilds.Settings;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds;

/// <summary>
/// Brings the guild windows up to date after a refusal. Nothing is pushed, so it is often the first sign of what somebody else has done.
/// </summary>
internal static class GuildSync
{
    private static GuildManager Guilds => GuildManager.Instance;

    /// <summary>Fetches the player's own guild. Without the guild window nobody sees it, and the next opening asks anyway.</summary>
    public static void FetchOwn()
    {
        if (Find<UIWindowGuild>() is not null)
            WebManager.Instance.RequestOwnGuild(OnOwnGuild);
    }

    /// <summary>Fetches a guild that the player could not join.</summary>
    public static void FetchListed(long guildId) => WebManager.Instance.RequestGuildGetInfo(guildId, answer =>
    {
        if (answer is { success: true, body: RSGuildGetInfoPacketBody info })
            Guilds.UpdateRecommendGuildData(info.departmentData);
        else if (answer.code == (int)ResponseError.GUILD_UNAVAILABLE)
            Guilds.RemoveRecommendGuildData(guildId);
        UIEvent.Invoke<EventGuildRefresh>();
    });

    private static void OnOwnGuild(RSCallBackData answer)
    {
        if (!answer.success)
            return;
        CloseOutdatedWindows();
        UIEvent.Invoke<EventGuildRefresh>();
    }

    private static void CloseOutdatedWindows()
    {
        if (Guilds.MyGuildID != 0)
            Find<UIGuildCreatePopup>()?.Close();
        if (!Guilds.IsGuildJoined())
            Find<UIGuildChatPopup>()?.Close();
        if (Guilds.IsMyGuildLeader())
            return;

        Find<UIGuildNameChangePopup>()?.Close();
        Find<UIGuildSettingPopup>()?.Close();
        Find<UIGuildManagementPopup>()?.Close();
        Find<UIGuildInvitePopup>()?.Close();
    }

    private static T? Find<T>() where T : UIBaseWindow => UIManager.Instance.FindUIWindow<T>(active: true);
}
