using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Guilds;

/// <summary>Serves what any player may ask about guilds: finding, looking at, joining and leaving one.</summary>
internal sealed class GuildService(GameServer server)
{
    private GuildRegister Guilds => server.Guilds;

    private Memberships Members => server.Members;

    public void Serve()
    {
        server.Router.On<RQGuildRecommendPacketBody, RSGuildRecommendPacketBody>((_, _) => new() { departmentData = [.. Guilds.Recommended().Select(Public)] });
        server.Router.On<RQGuildFindPacketBody, RSGuildFindPacketBody>(Find);
        server.Router.On<RQGuildGetInfoPacketBody, RSGuildGetInfoPacketBody>(Describe);
        server.Router.On<RQGuildRequestPacketBody, RSGuildRequestPacketBody>(Apply);
        server.Router.OnCommand<RQGuildCancelPacketBody, RSGuildCancelPacketBody>(Cancel);
        server.Router.On<RQGuildInviteInfoPacketBody, RSGuildInviteInfoPacketBody>(ReadInvitation);
        server.Router.OnCommand<RQGuildWithdrawPacketBody, RSGuildWithdrawPacketBody>(Leave);
        server.Accounts.Withdrawing += Members.Forget;
    }

    private RSGuildFindPacketBody Find(Caller caller, RQGuildFindPacketBody request) =>
        new() { departmentData = Guilds.Find(Guilds.IdOfName(request.name)) is { } guild ? Public(guild) : null };

    private RSGuildGetInfoPacketBody Describe(Caller caller, RQGuildGetInfoPacketBody request)
    {
        long id = request.id != 0 ? request.id : Members.Find(caller.Account)?.Guild ?? 0;
        if (id == 0)
            return new();

        if (Guilds.Find(id) is not null)
            server.Computers.CatchUpIn(id);
        var guild = Guilds.Get(id);
        bool isMember = Members.GuildOf(caller.Account) == id, isLeader = guild.leader == caller.Account;
        return new()
        {
            departmentData = isMember ? guild : Public(guild),
            management = isLeader,
            members = Members.Describe(id).FindAll(member => isLeader || member.userKey == caller.Account || member.state == (short)GuildJoinState.JOINED),
        };
    }

    /// <summary>The stage that counts is the uploaded one, not the request's.</summary>
    private RSGuildRequestPacketBody Apply(Caller caller, RQGuildRequestPacketBody request)
    {
        Members.Apply(caller.Account, request.id);
        return new() { success = true };
    }

    /// <summary>One who was refused meanwhile has what they ask for. One who was approved is a member, and has to leave.</summary>
    private void Cancel(long account, RQGuildCancelPacketBody request)
    {
        Members.DropApplicant(request.id, account);
        Members.CheckFree(account);
    }

    /// <summary>One who was expelled meanwhile has what they ask for.</summary>
    private void Leave(long account, RQGuildWithdrawPacketBody request)
    {
        if (Members.Find(account) is not null)
            Members.Leave(account);
    }

    private RSGuildInviteInfoPacketBody ReadInvitation(Caller caller, RQGuildInviteInfoPacketBody request)
    {
        if (server.Mailbox.Find(caller.Account, request.mailId) is not { } mail || !Invitations.Is(mail))
            throw new Refusal(ResponseError.GUILD_UNAVAILABLE);

        server.Mailbox.Remove(caller.Account, mail.id);
        if (mail.expire <= server.Now)
            throw new Refusal(ResponseError.MAIL_EXPIRED) { KeepsChanges = true };
        var guild = Guilds.Find(mail.gm) ?? throw new Refusal(ResponseError.GUILD_UNAVAILABLE) { KeepsChanges = true };
        return new() { name = server.Accounts.Find(mail.sender)?.Name ?? guild.leaderName, departmentData = Public(guild) };
    }

    /// <summary>The notice belongs to the chat, which only members read.</summary>
    private static GuildData Public(GuildData guild)
    {
        guild.notice = "";
        return guild;
    }
}
