using System.Globalization;
using Brambello.Game.Account;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Net;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Players;

/// <summary>Serves the requests with which a logged-in player finds, links and leaves accounts.</summary>
internal sealed class AccountService(GameServer server)
{
    public void Serve()
    {
        server.Router.OnBare<RQFindLoginPacket, RSFindLoginPacketBody>(Find);
        server.Router.On<RQBAccountLinkPacket, RSBAccountLinkPacketBody>(Link);
        server.Router.On<RQBAccountUnlinkPacket, RSBAccountUnlinkPacketBody>(Unlink);
        server.Router.On<RQAccountAllPacketBody, RSAccountAllPacketBody>(ListIdentities);
        server.Router.On<RQAccountLogOutPacket, RSAccountLogOutPacket>(LogOut);
    }

    /// <summary>One query, and only after a login: else it would be the way to try out secrets.</summary>
    private RSFindLoginPacketBody Find(Caller caller, RQFindLoginPacket request)
    {
        if (caller.Session is not { } session || request.finds is not [var query])
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);

        var type = (LoginType)query.loginType;
        long key = type == LoginType.DeviceID ? server.Accounts.KeyOfDevice(Secret.HashOf(query.uid)) : server.Identities.AccountOf(type, query.uid);
        var found = new AccountFindResData { loginType = query.loginType, uid = type == LoginType.DeviceID ? "" : query.uid };
        if (key == session.Account)
        {
            found.loginType = (short)session.Type;
            found.uid = session.Uid;
        }

        if (server.Accounts.Find(key) is { } account)
        {
            var state = server.States.Find(key);
            found.result = 1;
            found.lv = account.Level;
            found.name = account.Name;
            found.gold = state?.gold.gold ?? 0;
            found.dia = state?.diamond.diamond ?? 0;
        }

        return new() { accounts = [found] };
    }

    private RSBAccountLinkPacketBody Link(Caller caller, RQBAccountLinkPacket request)
    {
        var owner = server.Accounts.Get(server.Identities.Link(caller.Account, (LoginType)request.link, request.uid));
        return new() { lv = owner.Key == caller.Account ? RSBAccountLinkPacketBody.Linked : owner.Level, name = owner.Name };
    }

    /// <summary>Only the account's own device may: any other would lock itself out.</summary>
    private RSBAccountUnlinkPacketBody Unlink(Caller caller, RQBAccountUnlinkPacket request)
    {
        if (server.Accounts.KeyOfDevice(caller.Session!.Device) != caller.Account)
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        server.Identities.UnlinkAll(caller.Account);
        return new() { loginType = (short)LoginType.DeviceID, uid = caller.Account.ToString(CultureInfo.InvariantCulture) };
    }

    /// <summary>The identities' user ids stay empty: the server has only their hashes.</summary>
    private RSAccountAllPacketBody ListIdentities(Caller caller, RQAccountAllPacketBody request)
    {
        short level = server.Accounts.Get(caller.Account).Level;
        var guest = new AccountData { loginType = (short)LoginType.DeviceID, uid = caller.Account.ToString(CultureInfo.InvariantCulture), lv = level };
        var linked = server.Identities.TypesOf(caller.Account).Select(type => new AccountData { loginType = (short)type, lv = level });
        return new() { accounts = [guest, .. linked] };
    }

    private static RSAccountLogOutPacket LogOut(Caller caller, RQAccountLogOutPacket request)
    {
        caller.Session = null;
        return new();
    }
}
