using Brambello.Game.Core.Time;
using Brambello.Game.Social.Friends;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;

namespace Brambello.Game.State;

/// <summary>The player's friends as the server last told them, and the hearts that went to them today.</summary>
public sealed class FriendLists(CachingManager store)
{
    private UserTabData User => store.GameCache.userCache.user;

    private List<FriendData> Friends => store.GameCache.friendCache.friends;

    /// <summary>Takes over the server's lists. A reward that was taken here stays taken, even if the server doesn't know of it yet.</summary>
    public void SetFriendCache(FriendCache? cache, long hsRefresh, int hsCnt, long snsFriendRwd)
    {
        if (cache is null)
            return;

        store.GameCache.friendCache = cache;
        User.hsRefresh = hsRefresh;
        User.hsCnt = (short)hsCnt;
        if (User.snsFriendRwd < 1)
            User.snsFriendRwd = snsFriendRwd;
        User.friendTime = TimeManager.Instance.GetCurrentServerTimeLong;
        SetFriendCount();
        CheckFriendHeartRefresh();
    }

    /// <summary>In spite of its name, <c>snsFriendCnt</c> counts the friends without an id in the social network.</summary>
    public void SetFriendCount()
    {
        User.friendCnt = (short)Friends.Count;
        User.snsFriendCnt = (short)Friends.Count(static friend => friend is { facebook: 0 });
    }

    public void SetFriendRecommendCache(FriendRecommendCache? cache)
    {
        if (cache is null)
            return;
        cache.time = TimeManager.Instance.GetCurrentServerTimeLong;
        store.GameCache.friendRecommendCache = cache;
    }

    public void AddHeartSendCount() => User.hsCnt++;

    public short GetHeartSendCount() => User.hsCnt;

    /// <summary>When the lists came.</summary>
    public long GetUserFriendTime() => User.friendTime;

    /// <summary>The reward for friends from a social network was taken just now.</summary>
    public void SetSnsFriendRewarded() => User.snsFriendRwd = TimeManager.Instance.GetCurrentServerTimeLong;

    /// <summary>On a new day every friend can get a heart again.</summary>
    public void CheckFriendHeartRefresh()
    {
        var clock = TimeManager.Instance;
        if (!clock.IsDayExpireOverLocalTime(User.hsRefresh))
            return;

        User.hsCnt = 0;
        User.hsRefresh = clock.DayExprieLong;
        foreach (var friend in Friends)
            friend?.sent = 0;
        FriendManager.Instance.mIsRecvFirstInfo = false;
    }
}
