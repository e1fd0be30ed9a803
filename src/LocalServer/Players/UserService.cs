using Brambello.Game.Account.Options;
using Brambello.Game.Net;
using Brambello.LocalServer.Computers;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Players;

/// <summary>Serves the requests about a player's own account: name, time zone, inquiries and its end.</summary>
internal sealed class UserService(GameServer server)
{
    private const int LongestName = 24;

    private Accounts Accounts => server.Accounts;

    public void Serve()
    {
        server.Router.On<RQBUserNameChangePacketBody, RSUserNameChangePacketBody>(ChangeName);
        server.Router.On<RQUserTimeZonePacketBody, RSUserTimeZonePacketBody>(ChangeZone);
        server.Router.On<RQUserWithDrawPacket, RSUserWithDrawPacket>(Withdraw);
        server.Router.On<RQCustomerSatisfactionBody, RSCustomerSatisfactionBody>(TakeInquiry);
        server.Router.OnBare<RQCustomerSatisfactionGuestBody, RSCustomerSatisfactionGuestBody>(TakeGuestInquiry);
        server.Router.On<RQUserFindPacketBody, RSUserFindPacketBody>(Find);
        server.Router.On<RQBPushAgree, RSBPushAgree>(NoteConsent);
    }

    /// <summary>The device pays, and its next upload brings the result.</summary>
    private RSUserNameChangePacketBody ChangeName(Caller caller, RQBUserNameChangePacketBody request)
    {
        string name = request.name.Trim();
        long owner = Accounts.KeyOfName(name);
        bool isTaken = owner != 0 && owner != caller.Account;
        if (name.Length is 0 or > LongestName || !NameRules.ShowsWhole(name) || (isTaken && !ComputerPlayers.Is(owner)))
            throw new Refusal(ResponseError.UNAVAILABLE_NICKNAME);

        // A computer player leaves its name to a person, and gets a number behind it: its friends are to know it again.
        if (isTaken)
            Accounts.SetName(owner, Accounts.FreeName(Accounts.Get(owner).Name));
        Accounts.SetName(caller.Account, name);
        server.Store.Run("UPDATE accounts SET name_changes = min(name_changes + 1, ?2) WHERE key = ?1", caller.Account, short.MaxValue);
        return new() { name = name, nameCnt = Accounts.Get(caller.Account).NameChanges };
    }

    /// <summary>The id comes back exactly as it was sent: the game sends its own again until the two are the same.</summary>
    private RSUserTimeZonePacketBody ChangeZone(Caller caller, RQUserTimeZonePacketBody request)
    {
        Accounts.SetZone(caller.Account, request.timeZone);
        return new() { timeZone = request.timeZone, timeGap = Accounts.GapOf(request.timeZone) };
    }

    private RSUserWithDrawPacket Withdraw(Caller caller, RQUserWithDrawPacket request)
    {
        Accounts.Withdraw(caller);
        return new();
    }

    private RSCustomerSatisfactionBody TakeInquiry(Caller caller, RQCustomerSatisfactionBody inquiry)
    {
        server.Logs.Keep(caller.Account, inquiry);
        return new();
    }

    /// <summary>A device without an account gets the one that its first login would bring. Its id is its password, so that is not kept.</summary>
    private RSCustomerSatisfactionGuestBody TakeGuestInquiry(Caller caller, RQCustomerSatisfactionGuestBody inquiry)
    {
        long account = Accounts.KeyOf(caller, inquiry.udid);
        if (account == 0)
            account = Accounts.Create(Secret.HashOf(inquiry.udid) ?? throw new Refusal(ResponseError.WRONG_DEVICE_ID), claimed: "");
        inquiry.udid = "";
        server.Logs.Keep(account, inquiry);
        return new();
    }

    private RSUserFindPacketBody Find(Caller caller, RQUserFindPacketBody request)
    {
        var found = Accounts.Get(Accounts.KeyOfName(request.name));
        return new() { friendKey = found.Key, name = found.Name, buddy = found.Avatar, lastStage = found.Stage, lastTime = found.LastTime };
    }

    private RSBPushAgree NoteConsent(Caller caller, RQBPushAgree consent)
    {
        server.Logs.Keep(caller.Account, consent);
        return new();
    }
}
