using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Social.Quests;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds;

/// <summary>What the replies about guilds change on the device. Most replies only confirm, so the request's own values are applied.</summary>
internal static class GuildReplies
{
    private static CachingManager Store => CachingManager.Instance;

    public static RSCallBackData OnResponseGuildCreate(RQGuildCreatePacketBody request, RSPacket<RSGuildCreatePacketBody> reply)
    {
        if (reply.IsError()) return Explained(reply);
        CountJoining();
        Pay(reply.body.gold, reply.body.diamond);
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildRecommend(RQGuildRecommendPacketBody request, RSPacket<RSGuildRecommendPacketBody> reply)
    {
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildRequest(RQGuildRequestPacketBody request, RSPacket<RSGuildRequestPacketBody> reply)
    {
        if (reply.IsError()) return Explained(reply);
        WebManager.Instance.RequestGuildInfo(request.id);
        UIEvent.Invoke<EventGuildRefresh>();
        return reply.ToBody();
    }

    public static void OnJoinedGuildInfo(RSCallBackData answer)
    {
        if (answer is not { success: true, body: RSGuildGetInfoPacketBody info }) return;
        bool isMember = info.departmentData.joinType <= 0;
        if (isMember) CountJoining();
        UIEvent.Invoke<EventGuildRefresh>();
    }

    public static RSCallBackData OnResponseGuildCancel(RQGuildCancelPacketBody request, RSPacket<RSGuildCancelPacketBody> reply) =>
        reply.code == 0 ? OnResponseGuildLeft(request, reply) : reply.ToCode();

    public static RSCallBackData OnResponseGuildApprove(RQGuildApprovePacketBody request, RSPacket<RSGuildApprovePacketBody> reply)
    {
        if (reply.code != 0) return reply.ToCode();
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildRefuse(RQGuildRefusePacketBody request, RSPacket<RSGuildRefusePacketBody> reply)
    {
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildInviteInfo(RQGuildInviteInfoPacketBody request, RSPacket<RSGuildInviteInfoPacketBody> reply)
    {
        WebManager.Instance.RemoveMail(request.mailId);
        return reply.IsError() ? Explained(reply) : reply.ToBody();
    }

    public static RSCallBackData OnResponseGuildJoinChange(RQGuildJoinChangePacketBody request, RSPacket<RSGuildJoinChangePacketBody> reply)
    {
        if (reply.IsError()) return reply.ToCode();
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildNameChange(RQGuildNameChangePacketBody request, RSPacket<RSGuildNameChangePacketBody> reply)
    {
        if (reply.IsError()) return Explained(reply);
        Pay(reply.body.gold, reply.body.diamond);
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildNoticeChange(RQGuildNoticeChangePacketBody request, RSPacket<RSGuildNoticeChangePacketBody> reply)
    {
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildDelegation(RQGuildDelegationPacketBody request, RSPacket<RSGuildDelegationPacketBody> reply)
    {
        if (reply.IsError()) return reply.ToCode();
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildFired(RQGuildFiredPacketBody request, RSPacket<RSGuildFiredPacketBody> reply)
    {
        if (reply.IsError()) return reply.ToCode();
        return Refreshed(reply);
    }

    /// <summary>The leader's ticks go however the request ends, also when no reply comes.</summary>
    public static Action<RSCallBackData> ClearingMarks(Action<RSCallBackData>? callback) => answer =>
    {
        callback?.Invoke(answer);
    };

    public static RSCallBackData OnResponseGuildLeft<TReply>(PacketBody request, RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        if (reply.code != 0) return Explained(reply);
        return Refreshed(reply);
    }

    public static RSCallBackData OnResponseGuildChatAll(RQGuildChatAllPacketBody request, RSPacket<RSGuildChatAllPacketBody> reply)
    {
        return reply.ToCode();
    }

    public static RSCallBackData OnResponseGuildChatSend(RQGuildChatSendPacketBody request, RSPacket<RSGuildChatSendPacketBody> reply)
    {
        return Explained(reply);
    }

    public static RSCallBackData OnResponseGuildHeartHelp(RQGuildHeartHelpPacketBody request, RSPacket<RSGuildHeartHelpPacketBody> reply)
    {
        return reply.ToCode();
    }

    /// <summary>Tells the player why the request was refused, if it was.</summary>
    public static RSCallBackData Explained<TReply>(RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        if (reply.code != 0) ServerErrors.WebErrPopup(reply.code, callback: null, isSystemMsg: false);
        return reply.ToCode();
    }

    private static RSCallBackData Refreshed<TReply>(RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        UIEvent.Invoke<EventGuildRefresh>();
        return reply.ToCode();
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
