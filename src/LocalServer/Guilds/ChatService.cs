using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Guilds;

/// <summary>Serves a guild's chat to its members. Nothing is pushed: the others' lines come with the next reply.</summary>
internal sealed class ChatService(GameServer server)
{
    /// <summary>Seconds that a game's reckoning of the server's time may be ahead.</summary>
    private const int ClockLeeway = 2;

    private const string HeartRequest = "heart-request";

    private GuildChat Chat => server.Chat;

    public void Serve()
    {
        server.Router.On<RQGuildChatAllPacketBody, RSGuildChatAllPacketBody>(Read);
        server.Router.On<RQGuildChatSendPacketBody, RSGuildChatSendPacketBody>(Send);
        server.Router.OnCommand<RQGuildHeartHelpPacketBody, RSGuildHeartHelpPacketBody>(Help);
        server.Accounts.Withdrawing += Chat.Forget;
    }

    private RSGuildChatAllPacketBody Read(Caller caller, RQGuildChatAllPacketBody request)
    {
        long guild = server.Members.RequireMember(caller.Account, request.id);
        server.Computers.CatchUpIn(guild);
        var lines = Chat.Read(guild, caller.Account).ToLookup(GuildChat.IsAboutHearts);
        long askedAt = server.Claims.LastTime(caller.Account, HeartRequest);
        return new()
        {
            id = guild,
            msg = [.. lines[false]],
            heartMsg = [.. lines[true]],
            heartCoolTime = askedAt == 0 ? 0 : askedAt + server.Content.ContentsConf.teamHeartCoolTime,
        };
    }

    private RSGuildChatSendPacketBody Send(Caller caller, RQGuildChatSendPacketBody request)
    {
        long guild = server.Members.RequireMember(caller.Account, request.id);
        var type = (GuildChatType)request.type;
        if (type is not (GuildChatType.MESSAGE or GuildChatType.HEART))
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);

        if (type == GuildChatType.MESSAGE)
            Chat.Say(guild, caller.Account, request.msg, server.Now);
        var chat = Read(caller, new() { id = guild });

        // The game adds its own request for a heart to the lines of this reply.
        if (type == GuildChatType.HEART)
            AskForHeart(guild, caller.Account);
        return new() { id = guild, msg = chat.msg, heartMsg = chat.heartMsg };
    }

    /// <summary>The cool-down is the account's, so neither a restart of the game nor a change of guilds ends it.</summary>
    private void AskForHeart(long guild, long account)
    {
        int coolDown = server.Content.ContentsConf.teamHeartCoolTime - ClockLeeway;
        if (!server.Claims.TakeEvery(account, HeartRequest, coolDown))
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        Chat.AskForHeart(guild, account, server.Now);
    }

    private void Help(long account, RQGuildHeartHelpPacketBody request) =>
        Chat.Help(server.Members.RequireMember(account, request.id), account, request.helpuserKey, request.helptime, server.Now);
}
