using Brambello.Game.Account;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds;

/// <summary>Applies the replies about guilds to the device. Most replies only confirm, so the request's own values are applied.</summary>
internal static class GuildReplies
{
    public const int StageTooLow = 11011007, NoLongerMember = 2210046;

    private static CachingManager Store => CachingManager.Instance;

    private static GuildManager Guilds => GuildManager.Instance;

    public static RSCallBackData OnResponseGuildCreate(RQGuildCreatePacketBody request, RSPacket<RSGuildCreatePacketBody> reply)
    {
        if (reply.IsError())
            return Refused(reply);

        var founder = new GuildMemberData
        {
            userKey = GameAccountManager.Instance.GetUserKey(),
            name = Store.Player.GetUserName(),
            departmentId = reply.body.departmentId,
            state = (short)GuildJoinState.JOINED,
            finalStage = Store.Stages.GetBestClearStageNormal(),
            time = Store.Attendance.GetLastGamePlayTime(),
        };
        var guild = new GuildData
        {
            id = founder.departmentId,
            name = request.name,
            memo = request.memo,
            badge = request.badge,
            joinLv = request.joinLv,
            joinType = request.joinType,
            language = request.language,
            memberCnt = 1,
            leader = founder.userKey,
            leaderName = founder.name,
        };

        Guilds.ClearMyGuildData();
        Guilds.SetMyGuildData(guild, GuildJoinState.JOINED);
        Guilds.AddMyGuildMemberData(founder);
        CountJoining();
        Pay(reply.body.gold, reply.body.diamond);

        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildRecommend(RQGuildRecommendPacketBody request, RSPacket<RSGuildRecommendPacketBody> reply)
    {
        if (reply is { code: 0, body.departmentData: { } guilds })
            Guilds.SetRecommendGuildDatas(guilds);
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildRequest(RQGuildRequestPacketBody request, RSPacket<RSGuildRequestPacketBody> reply)
    {
        if (reply.code == (int)ResponseError.ALREADY_IN_GUILD)
            return Refused(reply);

        if (reply.IsError())
        {
            // The leader may have raised the guild's stage since it was listed.
            if (reply.code == (int)ResponseError.NOT_ALLOWED_ACCESS)
                UIWindowToast.Show(StageTooLow);
            GuildSync.FetchListed(request.id);
            return Explained(reply);
        }

        WebManager.Instance.RequestGuildInfo(request.id);
        Guilds.RemoveRecommendGuildData(request.id);
        UIEvent.Invoke<EventGuildRefresh>();
        return reply.ToBody();
    }

    public static void OnJoinedGuildInfo(RSCallBackData answer)
    {
        if (!answer.success)
            return;

        if (Guilds.IsGuildJoined())
            CountJoining();
        UIEvent.Invoke<EventGuildRefresh>();
    }

    /// <summary>The player's own record tells the state. The guild's join type would make an applicant of every approved member.</summary>
    public static RSCallBackData OnResponseOwnGuild(RQGuildGetInfoPacketBody request, RSPacket<RSGuildGetInfoPacketBody> reply)
    {
        if (reply.IsError())
            return reply.ToCode();

        var info = reply.body;
        long key = GameAccountManager.Instance.GetUserKey();
        if (info.departmentData.id > 0 && info.members.Find(member => member.userKey == key) is { } own)
        {
            Guilds.SetMyGuildData(info.departmentData, (GuildJoinState)own.state);
            Guilds.SetMyGuildMemberDatas(info.members);
        }
        else
        {
            // What is known may also be the guild of another account that has played in this run.
            if (Guilds.IsGuildJoined() && Guilds.IsCheckMyGuildMember(key))
                UIWindowToast.Show(NoLongerMember);
            Guilds.ClearMyGuildData();
        }

        return reply.ToBody();
    }

    public static RSCallBackData OnResponseGuildCancel(RQGuildCancelPacketBody request, RSPacket<RSGuildCancelPacketBody> reply) =>
        reply.code == 0 ? OnResponseGuildLeft(request, reply) : Refused(reply);

    public static RSCallBackData OnResponseGuildApprove(RQGuildApprovePacketBody request, RSPacket<RSGuildApprovePacketBody> reply)
    {
        if (reply.code != 0)
            return Refused(reply);

        Guilds.ChangeMyGuildMemberState(request.departmentUserKey, GuildJoinState.JOINED);
        Guilds.GetMyGuildData().memberCnt = (short)Guilds.GetMyGuildMemberCount();
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildRefuse(RQGuildRefusePacketBody request, RSPacket<RSGuildRefusePacketBody> reply)
    {
        if (reply.code != 0)
            return Refused(reply);
        Guilds.RemoveMyGuildMemberData(request.departmentUserKey);
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildInviteInfo(RQGuildInviteInfoPacketBody request, RSPacket<RSGuildInviteInfoPacketBody> reply)
    {
        WebManager.Instance.RemoveMail(request.mailId);
        return reply.IsError() ? Explained(reply) : reply.ToBody();
    }

    public static RSCallBackData OnResponseGuildJoinChange(RQGuildJoinChangePacketBody request, RSPacket<RSGuildJoinChangePacketBody> reply)
    {
        if (reply.IsError())
            return Refused(reply);

        ChangeMyGuild(guild =>
        {
            guild.joinType = request.joinType;
            guild.joinLv = request.joinLv;
            guild.memo = request.memo;
            guild.badge = request.badge;
            guild.language = request.language;
        });
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildNameChange(RQGuildNameChangePacketBody request, RSPacket<RSGuildNameChangePacketBody> reply)
    {
        if (reply.IsError())
            return Refused(reply);

        ChangeMyGuild(guild => guild.name = request.name);
        Pay(reply.body.gold, reply.body.diamond);
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildNoticeChange(RQGuildNoticeChangePacketBody request, RSPacket<RSGuildNoticeChangePacketBody> reply)
    {
        if (reply.code != 0)
            return Refused(reply);
        ChangeMyGuild(guild => guild.notice = request.notice);
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildDelegation(RQGuildDelegationPacketBody request, RSPacket<RSGuildDelegationPacketBody> reply)
    {
        if (reply.IsError())
            return Refused(reply);

        if (Guilds.GetMyGuildMemberData(request.departmentUserKey) is { } heir)
        {
            ChangeMyGuild(guild => (guild.leader, guild.leaderName) = (heir.userKey, heir.name));
        }

        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildFired(RQGuildFiredPacketBody request, RSPacket<RSGuildFiredPacketBody> reply)
    {
        if (reply.IsError())
            return Refused(reply);

        foreach (long key in request.fireusers)
            Guilds.RemoveMyGuildMemberData(key);
        ChangeMyGuild(guild => guild.memberCnt -= (short)request.fireusers.Count);
        return Refreshed(reply);
    }

    /// <summary>The leader's ticks go however the request ends, also when no reply comes.</summary>
    public static Action<RSCallBackData> ClearingMarks(Action<RSCallBackData>? callback) => answer =>
    {
        Guilds.ClearMyGuildMarkingMember();
        callback?.Invoke(answer);
    };

    public static RSCallBackData OnResponseGuildLeft<TReply>(PacketBody request, RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        // Somebody has joined meanwhile, or the former leader has handed over to this player.
        if (reply.code == (int)ResponseError.NOT_ALLOWED_ACCESS)
            return Refused(reply, TextId.HasOtherMembers);
        if (reply.code != 0)
            return Refused(reply);
        Guilds.ClearMyGuildData();
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildChatAll(RQGuildChatAllPacketBody request, RSPacket<RSGuildChatAllPacketBody> reply)
    {
        if (reply.IsError())
            return Refused(reply);

        Guilds.mHeartHelpCoolTime = reply.body.heartCoolTime;
        Guilds.SetGuildChatData(reply.body.msg, reply.body.heartMsg);
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildChatSend(RQGuildChatSendPacketBody request, RSPacket<RSGuildChatSendPacketBody> reply)
    {
        if (reply.IsError())
            return RefusedInChat(request.id, reply);
        Guilds.SetGuildChatData(reply.body.msg, reply.body.heartMsg);
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildHeartHelp(RQGuildHeartHelpPacketBody request, RSPacket<RSGuildHeartHelpPacketBody> reply)
    {
        if (reply.code != 0)
            return RefusedInChat(request.id, reply);
        Guilds.ChangeGuildChatHeartHelp(request.helpuserKey, request.helptime);
        return reply.ToCode();
    }

    /// <summary>Tells the player why the request was refused, if it was.</summary>
    public static RSCallBackData Explained<TReply>(RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        if (reply.code != 0)
            ServerErrors.WebErrPopup(reply.code, callback: null, isSystemMsg: false);
        return reply.ToCode();
    }

    /// <summary>Tells the player why the request was refused, and fetches the guild: it must have changed since the windows offered that request.</summary>
    /// <param name="notAllowed">The toast for a player who may no longer do this.</param>
    public static RSCallBackData Refused<TReply>(RSPacket<TReply> reply, int notAllowed = TextId.Unavailable) where TReply : PacketBody, new()
    {
        if (reply.code == 0)
            return reply.ToCode();

        if (reply.code == (int)ResponseError.NOT_ALLOWED_ACCESS)
            UIWindowToast.Show(notAllowed);
        if (reply.code != (int)ResponseError.UNAVAILABLE_NICKNAME)
            GuildSync.FetchOwn();
        return Explained(reply);
    }

    /// <summary>The line may be gone or answered already, so the chat is fetched. That is refused to a player who was expelled.</summary>
    private static RSCallBackData RefusedInChat<TReply>(long guildId, RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        if (reply.code == (int)ResponseError.NOT_ALLOWED_ACCESS)
            UIWindowToast.Show(TextId.Unavailable);
        WebManager.Instance.RequestGuildChatAll(guildId, static _ => UIEvent.Invoke<EventGuildChatRefresh>());
        return Explained(reply);
    }

    private static RSCallBackData Refreshed<TReply>(RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        UIEvent.Invoke<EventGuildRefresh>();
        return reply.ToCode();
    }

    private static void ChangeMyGuild(Action<GuildData> change)
    {
        var guild = Guilds.GetMyGuildData();
        change(guild);
        Guilds.SetMyGuildData(guild, GuildJoinState.JOINED);
    }

    private static void CountJoining() => QuestManager.Instance.UpdateQuest(QuestSubType.JoinDepratment, count: 1, condition: 0);

    private static void Pay(long goldChange, long diamondChange)
    {
        Store.Items.AddItem((int)GoodsType.Gold, goldChange);
        Store.Items.AddItem((int)GoodsType.Diamond, diamondChange);
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        UIEvent.Invoke<EventGoodsChange>();
    }
}
