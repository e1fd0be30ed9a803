using Brambello.Game.Net;
using static Brambello.Game.Social.Guilds.GuildReplies;

namespace Brambello.Game.Social.Guilds;

/// <summary>The requests about guilds. Each returns whether it was accepted for sending; <see cref="GuildReplies"/> applies what comes back.</summary>
public static class GuildRequests
{
    extension(WebManager web)
    {
        public bool RequestGuildCreate(string name, string memo, int joinType, int joinLv, int badge, int language, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildCreatePacketBody, RSGuildCreatePacketBody>("api/department/create",
                new() { name = name, joinType = (short)joinType, joinLv = joinLv, badge = badge, memo = memo, language = (short)language },
                callback, OnResponseGuildCreate);

        public bool RequestGuildRecommend(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildRecommendPacketBody, RSGuildRecommendPacketBody>("api/department/recommend", new(), callback, OnResponseGuildRecommend);

        public bool RequestGuildFind(string name, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildFindPacketBody, RSGuildFindPacketBody>("api/department/find", new() { name = name }, callback,
                static (_, reply) => reply.ToBody());

        /// <param name="guildId">0 asks for the player's own guild.</param>
        public bool RequestGuildGetInfo(long guildId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildGetInfoPacketBody, RSGuildGetInfoPacketBody>("api/department/getinfo", new() { id = guildId }, callback,
                static (_, reply) => reply.ToBody());

        /// <summary>Fetches the guild that the player has just asked to join, and stores it as the player's own.</summary>
        public bool RequestGuildInfo(long guildId) =>
            web.SendPacket<RQGuildGetInfoPacketBody, RSGuildGetInfoPacketBody>("api/department/getinfo", new() { id = guildId }, OnJoinedGuildInfo,
                OnResponseOwnGuild);

        /// <summary>Fetches the player's own guild and stores it. By its path this is no repeat of a look at another guild.</summary>
        public bool RequestOwnGuild(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildGetInfoPacketBody, RSGuildGetInfoPacketBody>("api/department/own", new(), callback, OnResponseOwnGuild);

        /// <summary>Asks to join.</summary>
        public bool RequestGuildRequest(long guildId, int finalStage, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildRequestPacketBody, RSGuildRequestPacketBody>("api/department/request",
                new() { id = guildId, finalStage = (short)finalStage }, callback, OnResponseGuildRequest);

        /// <summary>Takes a request to join back.</summary>
        public bool GuildCancelWebService(long guildId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildCancelPacketBody, RSGuildCancelPacketBody>("api/department/cancel", new() { id = guildId }, callback, OnResponseGuildCancel);

        public bool RequestGuildApprove(long guildId, long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildApprovePacketBody, RSGuildApprovePacketBody>("api/department/approve",
                new() { id = guildId, departmentUserKey = userKey }, callback, OnResponseGuildApprove);

        public bool RequestGuildRefuse(long guildId, long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildRefusePacketBody, RSGuildRefusePacketBody>("api/department/refuse",
                new() { id = guildId, departmentUserKey = userKey }, callback, OnResponseGuildRefuse);

        public bool RequestGuildInvite(long guildId, long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildInvitePacketBody, RSGuildInvitePacketBody>("api/department/invite",
                new() { id = guildId, inviteuserKey = userKey }, callback, static (_, reply) => Refused(reply));

        /// <summary>Reads an invitation, which uses its mail up.</summary>
        public bool RequestGuildInviteInfo(long mailId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildInviteInfoPacketBody, RSGuildInviteInfoPacketBody>("api/department/inviteinfo",
                new() { mailId = mailId }, callback, OnResponseGuildInviteInfo);

        public bool RequestGuildJoinChange(long guildId, int joinType, int joinLv, string memo, int badge, int language, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildJoinChangePacketBody, RSGuildJoinChangePacketBody>("api/department/joinchange",
                new() { id = guildId, joinType = (short)joinType, joinLv = joinLv, memo = memo, badge = badge, language = (short)language },
                callback, OnResponseGuildJoinChange);

        public bool RequestGuildNameChange(long guildId, string name, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildNameChangePacketBody, RSGuildNameChangePacketBody>("api/department/namechange",
                new() { id = guildId, name = name }, callback, OnResponseGuildNameChange);

        public bool RequestGuildNoticeChange(long guildId, string notice, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildNoticeChangePacketBody, RSGuildNoticeChangePacketBody>("api/department/noticechange",
                new() { id = guildId, notice = notice }, callback, OnResponseGuildNoticeChange);

        /// <summary>Hands the lead over to a member.</summary>
        public bool RequestGuildDelegation(long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildDelegationPacketBody, RSGuildDelegationPacketBody>("api/department/delegation",
                new() { departmentUserKey = userKey }, ClearingMarks(callback), OnResponseGuildDelegation);

        /// <summary>Expels members.</summary>
        public bool RequestGuildFired(long guildId, IEnumerable<long> userKeys, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildFiredPacketBody, RSGuildFiredPacketBody>("api/department/fired",
                new() { id = guildId, fireusers = [.. userKeys] }, ClearingMarks(callback), OnResponseGuildFired);

        /// <summary>Leaves the guild.</summary>
        public bool RequestGuildWithdraw(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildWithdrawPacketBody, RSGuildWithdrawPacketBody>("api/department/withdraw", new(), callback, OnResponseGuildLeft);

        /// <summary>Dissolves the guild.</summary>
        public bool RequestGuildDefuse(long guildId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildDefusePacketBody, RSGuildDefusePacketBody>("api/department/defuse", new() { id = guildId }, callback, OnResponseGuildLeft);

        public bool RequestGuildChatAll(long guildId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildChatAllPacketBody, RSGuildChatAllPacketBody>("api/department/boardall",
                new() { id = guildId }, callback, OnResponseGuildChatAll);

        public bool RequestGuildChatSend(long guildId, string text, GuildChatType type, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildChatSendPacketBody, RSGuildChatSendPacketBody>("api/department/boardsend",
                new() { id = guildId, msg = text, type = (short)type }, callback, OnResponseGuildChatSend);

        /// <summary>Answers the request for a heart that a member made at a time.</summary>
        public bool RequestGuildHeartHelp(long guildId, long userKey, long time, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQGuildHeartHelpPacketBody, RSGuildHeartHelpPacketBody>("api/department/hearthelp",
                new() { id = guildId, helpuserKey = userKey, helptime = time }, callback, OnResponseGuildHeartHelp);
    }
}
