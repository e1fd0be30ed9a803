using System.Diagnostics.CodeAnalysis;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Friends;

/// <summary>
/// What the screens need on top of the friend lists in the player's state: their order, what is new in them, who was asked already,
/// and who is recommended. Only the server changes a friendship; the changes here follow its good replies.
/// </summary>
public sealed class FriendManager : Singleton<FriendManager>
{
    private const int MostRecommended = 20, DefaultFriendMax = 10, DefaultFriendMaxSns = 5;

    private readonly HashSet<long> mListRequestFriend = [], mListRequestFacebookFriend = [];

    public static int FriendCntMax => GameTableManager.Instance.ContentsConf?.friendMax ?? DefaultFriendMax;

    public static int FriendCntMaxSns => GameTableManager.Instance.ContentsConf?.friendMaxSns ?? DefaultFriendMaxSns;

    /// <summary>Whether the server has sent the lists today.</summary>
    public bool mIsRecvFirstInfo { get; set; }

    public FriendMarks Marks { get; private set; } = new();

    public SocialNetworkFriends Network { get; private set; } = new();

    /// <summary>The recommendations that are offered now.</summary>
    public List<FriendData> mListRecommend { get; private set; } = [];

    public List<FriendData> mListFriend => Lists.friends;

    public List<FriendData> mListInvite => Lists.receives;

    public List<FriendData> mListRecommendAll => CachingManager.Instance.GameCache.friendRecommendCache.recommends;

    public int mFriendCnt => mListFriend.Count;

    public int mFriendCntGame => mListFriend.Count(static friend => friend.facebook == 0);

    public int mFriendCntSns => mListFriend.Count(static friend => friend.facebook > 0);

    public bool IsAddableFriend => mFriendCntGame < FriendCntMax;

    public bool IsAddableSNSFriend => mFriendCntSns < FriendCntMaxSns;

    private static FriendCache Lists => CachingManager.Instance.GameCache.friendCache;

    /// <summary>Forgets everything, for another player may log in.</summary>
    public void Initialize()
    {
        mIsRecvFirstInfo = false;
        Marks = new();
        Network = new();
        mListRecommend = [];
        mListRequestFriend.Clear();
        mListRequestFacebookFriend.Clear();
    }

    /// <summary>Is called before a reply replaces the lists, so that the next wrapping can tell what is new.</summary>
    public void RememberLists() => Marks.Remember(Lists, CachingManager.Instance.Friends.GetUserFriendTime(), wereFetched: mIsRecvFirstInfo);

    /// <summary>Makes the stored lists ready to be shown.</summary>
    public void FriendAllDataWrapping()
    {
        mListRequestFriend.Clear();
        mListRequestFacebookFriend.Clear();
        foreach (var asked in Lists.requests)
        {
            SetRequestedFriend(asked.friendKey);
            if (asked.facebook > 0)
                SetRequestedFacebookFriend(asked.facebook);
        }

        Marks.MarkWhatIsNew(Lists);
        mListRecommendAll.RemoveAll(player => Marks.IsNewFriend(player.friendKey));
        CapInvitations();
        SortFriends();
        RandomRecommends();
        UIEvent.Invoke<EventFriendBadge>();
    }

    /// <summary>New friends come first, then those with a heart to claim, then those who can still get one.</summary>
    public void SortFriends() => Lists.friends =
    [
        .. mListFriend
            .OrderByDescending(friend => Marks.IsNewFriend(friend.friendKey))
            .ThenByDescending(static friend => HeartDay.IsValidHeart(friend.received))
            .ThenBy(static friend => HeartDay.IsValidHeart(friend.sent)),
    ];

    /// <summary>The player has seen the friends, who now stand in their everyday order.</summary>
    public void RemoveNewFriendAll()
    {
        Marks.RemoveNewFriendAll();
        SortFriends();
    }

    public bool IsMyFriend(long key) => GetFriendListItem(key, out _);

    public bool IsMyFacebookFriend(long userId) => mListFriend.Exists(friend => friend.facebook == userId);

    public bool IsInvited(long key) => mListInvite.Exists(inviter => inviter.friendKey == key);

    public bool IsRequestedFriend(long key) => mListRequestFriend.Contains(key);

    public bool IsRequestedFacebookFriend(long id) => mListRequestFacebookFriend.Contains(id);

    public bool GetFriendListItem(long key, [NotNullWhen(true)] out FriendData? friend)
    {
        friend = mListFriend.Find(listed => listed.friendKey == key);
        return friend is not null;
    }

    public void SetRequestedFriend(long key) => mListRequestFriend.Add(key);

    public void SetRequestedFacebookFriend(long id) => mListRequestFacebookFriend.Add(id);

    public void SetAddFriend(FriendData friend)
    {
        // A list that came in the meantime may hold the friend already.
        if (!IsMyFriend(friend.friendKey))
            mListFriend.Add(friend);
    }

    public void SetDeleteFriend(IReadOnlyCollection<long> keys) => mListFriend.RemoveAll(friend => keys.Contains(friend.friendKey));

    public void SetRemoveInviteFriend(long key)
    {
        mListInvite.RemoveAll(inviter => inviter.friendKey == key);
        Marks.RemoveNewInvite(key);
        UIEvent.Invoke<EventFriendBadge>();
    }

    /// <summary>Picks the offered players from all that the server recommended: people, then computer players.</summary>
    public void RandomRecommends()
    {
        var candidates = mListRecommendAll.FindAll(player => !IsRequestedFriend(player.friendKey));
        candidates.ShuffleRandom();
        mListRecommend = [.. candidates.OrderBy(static player => player.friendKey < ComputerPlayerTable.KeyLimit).Take(MostRecommended)];
        CheckRecommends();
    }

    public void CheckRecommends() => mListRecommend.RemoveAll(player => IsMyFriend(player.friendKey) || IsRequestedFriend(player.friendKey));

    /// <summary>The player is not offered again until the server recommends anew.</summary>
    public void RemoveRecommend(long key)
    {
        if (mListRecommend.Find(player => player.friendKey == key) is { } offered)
        {
            mListRecommend.Remove(offered);
            mListRecommendAll.Remove(offered);
        }

        CheckRecommends();
    }

    public bool IsSendedToFriend(long key) => GetFriendListItem(key, out var friend) && HeartDay.IsValidHeart(friend.sent);

    public bool IsCanClaimFromFriend(long key) => GetFriendListItem(key, out var friend) && HeartDay.IsValidHeart(friend.received);

    public bool IsCanSendAll() => mListFriend.Exists(static friend => !HeartDay.IsValidHeart(friend.sent));

    public void SetHeartSend(long key, bool sort)
    {
        if (GetFriendListItem(key, out var friend))
            friend.sent = TimeManager.Instance.GetCurrentServerTimeLong;
        if (sort)
            SortFriends();
    }

    public void SetSendedAllHeart()
    {
        foreach (var friend in mListFriend)
            friend.sent = TimeManager.Instance.GetCurrentServerTimeLong;
        SortFriends();
    }

    public void SetClaimedHeart(long key)
    {
        if (GetFriendListItem(key, out var friend))
            friend.received = 0;
        Marks.RemoveNewHeartFriend(key);
    }

    private void CapInvitations()
    {
        if (GameTableManager.Instance.ContentsConf is not { friendInviteReceiveMax: var most } || mListInvite.Count <= most)
            return;

        foreach (var dropped in mListInvite.Skip(most))
            Marks.RemoveNewInvite(dropped.friendKey);
        mListInvite.RemoveRange(most, mListInvite.Count - most);
    }
}
