using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Guilds;

/// <summary>Serves the founding of a guild, and all that only its leader may do. A price is only named: the device pays it.</summary>
internal sealed class LeaderService(GameServer server)
{
    private const int MostExpelled = 500;

    private GuildRegister Guilds => server.Guilds;

    private Memberships Members => server.Members;

    public void Serve()
    {
        server.Router.On<RQGuildCreatePacketBody, RSGuildCreatePacketBody>(Found);
        server.Router.On<RQGuildApprovePacketBody, RSGuildApprovePacketBody>(Approve);
        server.Router.On<RQGuildRefusePacketBody, RSGuildRefusePacketBody>(Refuse);
        server.Router.OnCommand<RQGuildInvitePacketBody, RSGuildInvitePacketBody>(Invite);
        server.Router.OnCommand<RQGuildJoinChangePacketBody, RSGuildJoinChangePacketBody>(ChangeSettings);
        server.Router.On<RQGuildNameChangePacketBody, RSGuildNameChangePacketBody>(Rename);
        server.Router.On<RQGuildNoticeChangePacketBody, RSGuildNoticeChangePacketBody>(ChangeNotice);
        server.Router.On<RQGuildDelegationPacketBody, RSGuildDelegationPacketBody>(HandOver);
        server.Router.OnCommand<RQGuildFiredPacketBody, RSGuildFiredPacketBody>(Expel);
        server.Router.On<RQGuildDefusePacketBody, RSGuildDefusePacketBody>(Dissolve);
    }

    private RSGuildCreatePacketBody Found(Caller caller, RQGuildCreatePacketBody request)
    {
        long id = Guilds.Found(caller.Account, request.name, new(request.memo, request.badge, request.joinLv, request.joinType, request.language));
        int[]? cost = server.Content.ContentsConf.teamMakeCost;
        return new() { departmentId = id, gold = Change(GoodsType.Gold, cost), diamond = Change(GoodsType.Diamond, cost) };
    }

    private RSGuildApprovePacketBody Approve(Caller caller, RQGuildApprovePacketBody request)
    {
        var guild = Guilds.Get(Members.RequireLeader(caller.Account, request.id));
        Members.Approve(guild.id, request.departmentUserKey);
        return new() { joinType = guild.joinType, joinLv = guild.joinLv };
    }

    private RSGuildRefusePacketBody Refuse(Caller caller, RQGuildRefusePacketBody request)
    {
        Members.DropApplicant(Members.RequireLeader(caller.Account, request.id), request.departmentUserKey);
        return new() { id = request.id };
    }

    private void Invite(long account, RQGuildInvitePacketBody request) =>
        server.Invitations.Send(Members.RequireLeader(account, request.id), account, request.inviteuserKey);

    private void ChangeSettings(long account, RQGuildJoinChangePacketBody request) =>
        Guilds.Set(Members.RequireLeader(account, request.id), new(request.memo, request.badge, request.joinLv, request.joinType, request.language));

    private RSGuildNameChangePacketBody Rename(Caller caller, RQGuildNameChangePacketBody request)
    {
        string name = Guilds.Rename(Members.RequireLeader(caller.Account, request.id), request.name);
        int[]? cost = server.Content.ContentsConf.teamNameChangeCost;
        return new() { changeName = name, gold = Change(GoodsType.Gold, cost), diamond = Change(GoodsType.Diamond, cost) };
    }

    private RSGuildNoticeChangePacketBody ChangeNotice(Caller caller, RQGuildNoticeChangePacketBody request) =>
        new() { notice = Guilds.SetNotice(Members.RequireLeader(caller.Account, request.id), request.notice) };

    private RSGuildDelegationPacketBody HandOver(Caller caller, RQGuildDelegationPacketBody request)
    {
        long guild = Members.RequireLeader(caller.Account);
        if (Members.GuildOf(request.departmentUserKey) != guild)
            throw new Refusal(ResponseError.USER_NOT_FOUND);
        Guilds.SetLeader(guild, request.departmentUserKey);
        return new() { success = true };
    }

    private void Expel(long account, RQGuildFiredPacketBody request)
    {
        long guild = Members.RequireLeader(account, request.id);
        if (request.fireusers.Contains(account))
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        foreach (long member in request.fireusers.Take(MostExpelled))
            Members.DropMember(guild, member);
    }

    private RSGuildDefusePacketBody Dissolve(Caller caller, RQGuildDefusePacketBody request)
    {
        Members.RequireLeader(caller.Account, request.id);
        Members.Leave(caller.Account);
        return new() { success = true };
    }

    private static long Change(GoodsType goods, int[]? cost) => cost is [var item, var amount] && item == (int)goods ? -amount : 0;
}
