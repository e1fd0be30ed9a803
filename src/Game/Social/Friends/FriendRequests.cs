/*
 * Adds the friend requests to WebManager. Each method fills a packet and names a handler that
 * turns the reply into the RSCallBackData for the caller's callback. Handlers that change local
 * state do so only after the server has agreed, so a refused request leaves the cached lists,
 * heart count and items as they were. The full list reply also feeds the marks for new friends,
 * hearts and invitations, which depends on the old lists being remembered before they are
 * replaced.
 */
using System.Globalization;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Friends;

/// <summary>The requests about friends. Each returns whether it was accepted for sending.</summary>
public static class FriendRequests
{
    private static CachingManager Store => CachingManager.Instance;

    extension(WebManager web)
    {
        public bool RequestFriendAll(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQFriendAllPacketBody, RSFriendAllPacketBody>("api/friend/all", new(), callback, OnResponseFriendAll);

        public bool RequestFriendRecommend(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQFriendRecommendPacketBody, RSFriendRecommendPacketBody>("api/friend/recommend", new(), callback, OnResponseFriendRecommend);

        // A search result is handed to the callback in the body and is not stored.
        public bool RequestFriendFind(string nickname, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQFriendFindPacketBody, RSFriendFindPacketBody>("api/friend/find", new() { name = nickname }, callback,
                static (_, reply) => new(reply.code == 0, reply.code, body: reply.body));

        /// <summary>Asks a player, who is named by one of the two ids; the other is 0.</summary>
        public bool RequestFriendRequest(long userKey, long socialId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQFriendRequestPacketBody, RSFriendRequestPacketBody>("api/friend/request",
                new() { friendKey = Digits(userKey), facebook = Digits(socialId) }, callback, static (_, reply) => reply.TakeSyncId());

        public bool RequestFriendApprove(long userKey, bool accept, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQBFriendApprovePacketBody, RSBFriendApprovePacketBody>("api/friend/approve",
                new() { friendKey = Digits(userKey), approve = (short)(accept ? 1 : 0) }, callback, Recount);

        public bool RequestFriendDelete(IEnumerable<long> userKeys, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQBFriendDeletePacketBody, RSBFriendDeletePacketBody>("api/friend/delete",
                new() { friends = [.. userKeys.Select(Digits)] }, callback, Recount);

        /// <param name="userKey">0 sends to all friends.</param>
        public bool RequestFriendHeartSend(long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQBFriendHeartSendPacketBody, RSBFriendHeartSendPacketBody>("api/friend/heart/send",
                new() { friendKey = Digits(userKey) }, callback, OnResponseFriendHeartSend);

        // The packet carries the heart total expected after the claim, while the player's own
        // total changes in OnResponseFriendHeartReceive.
        public bool RequestFriendHeartReceive(long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQFriendHeartReceivePacketBody, RSFriendHeartReceivePacketBody>("api/friend/heart/receive",
                new() { friendKey = Digits(userKey), heart = HeartsAfterClaim() }, callback, OnResponseFriendHeartReceive);

        public bool RequestFriendInfo(long userKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQFriendInfo, RSFriendInfo>("api/friend/info/popup", new() { friendKey = Digits(userKey) }, callback,
                static (_, reply) => reply.ToBody());
    }

    /// <summary>
    /// Keys travel as text, so the invariant culture keeps them independent of the device's
    /// language. 0 becomes "0", which the packets use for "not named" or "all friends".
    /// </summary>
    private static string Digits(long key) => key.ToString(CultureInfo.InvariantCulture);

    private static HeartTabData HeartsAfterClaim()
    {
        var hearts = Store.Hearts.GetCopyHeartData();
        // With a heartMax of 5, 4 hearts become 5 and 5 stay 5. Without loaded settings there is
        // no upper limit.
        hearts.heart = Math.Min(hearts.heart + 1, GameTableManager.Instance.ContentsConf?.heartMax ?? int.MaxValue);
        return hearts;
    }

    /// <summary>
    /// Drops null entries, since code that walks the lists, such as FriendMarks.MarkWhatIsNew,
    /// reads friendKey without a check.
    /// </summary>
    private static List<FriendData> Present(List<FriendData> players) => players.FindAll(static player => player is not null);

    private static RSCallBackData OnResponseFriendAll(RQFriendAllPacketBody request, RSPacket<RSFriendAllPacketBody> reply)
    {
        if (reply.code != 0)
            return reply.ToCode();

        if (reply.body is { } all)
        {
            // Must come before SetFriendCache: afterwards the old lists would be gone and nothing
            // could be recognised as new. The wrapping below works on the new lists and so comes
            // last.
            FriendManager.Instance.RememberLists();
            Store.Friends.SetFriendCache(new() { friends = Present(all.friends), requests = Present(all.requests), receives = Present(all.receives) },
                all.hsRefresh, all.hsCnt, all.snsFriendRwd);
            FriendManager.Instance.FriendAllDataWrapping();
        }

        // Set for a successful reply without a body too; only an error code leaves it untouched.
        FriendManager.Instance.mIsRecvFirstInfo = true;
        return reply.TakeSyncId();
    }

    private static RSCallBackData OnResponseFriendRecommend(RQFriendRecommendPacketBody request, RSPacket<RSFriendRecommendPacketBody> reply)
    {
        if (reply.IsError())
            return reply.ToCode();

        Store.Friends.SetFriendRecommendCache(new() { recommends = Present(reply.body.friends) });
        // Runs after the new recommendations are stored, so that it draws on them and not on the
        // previous ones.
        FriendManager.Instance.RandomRecommends();
        return reply.TakeSyncId();
    }

    /// <summary>
    /// Serves both approving and deleting, as both change the number of friends. Taking the base
    /// PacketBody lets one method fit the two request types.
    /// </summary>
    private static RSCallBackData Recount<TReply>(PacketBody request, RSPacket<TReply> reply) where TReply : PacketBody, new()
    {
        if (reply.code == 0)
            Store.Friends.SetFriendCount();
        return reply.TakeSyncId();
    }

    private static RSCallBackData OnResponseFriendHeartSend(RQBFriendHeartSendPacketBody request, RSPacket<RSBFriendHeartSendPacketBody> reply)
    {
        // This feeds the count that HeartDay.GetEnoughSendHeartCount compares with the day's
        // limit, so a failed send does not use it up.
        if (reply.code == 0)
            Store.Friends.AddHeartSendCount();
        return reply.TakeSyncId();
    }

    private static RSCallBackData OnResponseFriendHeartReceive(RQFriendHeartReceivePacketBody request, RSPacket<RSFriendHeartReceivePacketBody> reply)
    {
        if (reply.code != 0)
            return reply.ToCode();

        // Adds the same single heart that HeartsAfterClaim announced. The store is marked as
        // changed before the event goes out.
        Store.Items.AddItem((int)GoodsType.Heart, 1);
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        return reply.TakeSyncId();
    }
}
