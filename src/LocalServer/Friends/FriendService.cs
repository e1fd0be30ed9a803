using System.Globalization;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Friends;

/// <summary>Serves the requests about friends and their hearts, and a player's card.</summary>
internal sealed class FriendService(GameServer server)
{
    private const int MostDeleted = 500;

    private Friendships Friendships => server.Friendships;

    public void Serve()
    {
        server.Router.On<RQFriendAllPacketBody, RSFriendAllPacketBody>(List);
        server.Router.On<RQFriendRecommendPacketBody, RSFriendRecommendPacketBody>(
            (caller, _) => new() { friends = Friendships.RecommendedTo(caller.Account) });
        server.Router.On<RQFriendFindPacketBody, RSFriendFindPacketBody>(Find);
        server.Router.OnCommand<RQFriendRequestPacketBody, RSFriendRequestPacketBody>(
            (account, request) => Friendships.Ask(account, ToKey(request.friendKey)));
        server.Router.OnCommand<RQBFriendApprovePacketBody, RSBFriendApprovePacketBody>(Answer);
        server.Router.OnCommand<RQBFriendDeletePacketBody, RSBFriendDeletePacketBody>(Delete);
        server.Router.OnCommand<RQBFriendHeartSendPacketBody, RSBFriendHeartSendPacketBody>(
            (account, request) => server.Hearts.Send(account, ToKey(request.friendKey)));
        server.Router.OnCommand<RQFriendHeartReceivePacketBody, RSFriendHeartReceivePacketBody>(
            (account, request) => server.Hearts.Claim(account, ToKey(request.friendKey)));
        server.Router.On<RQFriendInfo, RSFriendInfo>(Card);
        server.Accounts.Withdrawing += Friendships.Forget;
    }

    private RSFriendAllPacketBody List(Caller caller, RQFriendAllPacketBody request)
    {
        server.Computers.SendHeartsTo(caller.Account);
        long dayStart = server.Hearts.DayStart(caller.Account);
        var friends = Friendships.Of(caller.Account);
        foreach (var friend in friends.Where(friend => friend.received < dayStart))
            friend.received = 0;
        return new()
        {
            friends = friends,
            requests = Friendships.AskedBy(caller.Account),
            receives = Friendships.Asking(caller.Account),
            hsRefresh = dayStart + TimeSpan.SecondsPerDay,
            hsCnt = (short)server.Hearts.SendsToday(caller.Account),
        };
    }

    private RSFriendFindPacketBody Find(Caller caller, RQFriendFindPacketBody request)
    {
        var found = server.Accounts.Get(server.Accounts.KeyOfName(request.name));
        return new() { friendKey = found.Key, name = found.Name, buddy = found.Avatar, lastStage = found.Stage, lastTime = found.LastTime };
    }

    private void Answer(long account, RQBFriendApprovePacketBody request)
    {
        if (request.approve == 1)
            Friendships.Accept(account, ToKey(request.friendKey));
        else
            Friendships.Decline(account, ToKey(request.friendKey));
    }

    /// <summary>One who has ended the friendship first doesn't hold up the others.</summary>
    private void Delete(long account, RQBFriendDeletePacketBody request)
    {
        int deleted = request.friends.Take(MostDeleted).Count(key => Friendships.End(account, ToKey(key)));
        if (deleted == 0)
            throw new Refusal(ResponseError.NO_FRIEND_REQUEST);
    }

    private RSFriendInfo Card(Caller caller, RQFriendInfo request)
    {
        var player = server.Accounts.Get(ToKey(request.friendKey));
        var guild = server.Guilds.Find(server.Members.GuildOf(player.Key));

        return new()
        {
            memo = guild?.memo ?? "",
            deptName = guild?.name ?? "",
            deptLeader = guild?.leader ?? 0,
            badge = guild?.badge ?? 0,
            crank = server.Trophies.Of(player.Key, server.Season).Rank,
            point = server.Raids.PlayerRanking.TotalOf(player.Key),
            spoint = server.Raids.PlayerRanking.Of(player.Key, server.Season).Points,
            lastStage = player.Stage,
            lastTime = player.LastTime,
        };
    }

    private static long ToKey(string digits) =>
        long.TryParse(digits, CultureInfo.InvariantCulture, out long key) ? key : throw new Refusal(ResponseError.USER_NOT_FOUND);
}
