using Brambello.Game.State.Sections;

namespace Brambello.Game.Social.Friends;

/// <summary>Which friends, hearts and invitations the player has not seen yet. This is kept only for the run.</summary>
public sealed class FriendMarks
{
    private readonly HashSet<long> mListNewFriend = [], mListNewHeartFriend = [], mListNewInvite = [];
    private EarlierLists? earlier;

    /// <summary>Keeps the lists that are about to be replaced.</summary>
    /// <param name="time">When they were stored.</param>
    /// <param name="wereFetched">Whether they came from the server today in this run, and not out of the save file.</param>
    public void Remember(FriendCache lists, long time, bool wereFetched) => earlier = new(lists, time, wereFetched);

    /// <summary>Compares with the remembered lists, once.</summary>
    public void MarkWhatIsNew(FriendCache lists)
    {
        if (earlier is not var (before, time, wereFetched))
            return;

        earlier = null;
        foreach (var friend in lists.friends)
        {
            var known = before.friends.Find(old => old.friendKey == friend.friendKey);
            bool isNew = wereFetched ? known is null : friend.time > time;
            bool heartIsNew = wereFetched ? known is not null && known.received != friend.received : friend.received > time;
            if (isNew)
                SetNewFriend(friend.friendKey);
            if (heartIsNew && HeartDay.IsValidHeart(friend.received))
                SetNewHeartFriend(friend.friendKey);
        }

        foreach (var inviter in lists.receives)
        {
            bool isNew = wereFetched ? !before.receives.Exists(old => old.friendKey == inviter.friendKey) : inviter.time > time;
            if (isNew)
                SetNewInvite(inviter.friendKey);
        }
    }

    public bool IsNewFriend(long key) => mListNewFriend.Contains(key);

    public bool IsNewHeartFriend(long key) => mListNewHeartFriend.Contains(key);

    public bool IsNewInvite(long key) => mListNewInvite.Contains(key);

    public bool IsExistNewFriend() => mListNewFriend.Count > 0;

    public bool IsExistNewInvite() => mListNewInvite.Count > 0;

    public void SetNewFriend(long key) => mListNewFriend.Add(key);

    public void SetNewHeartFriend(long key) => mListNewHeartFriend.Add(key);

    public void SetNewInvite(long key) => mListNewInvite.Add(key);

    public void RemoveNewHeartFriend(long key) => mListNewHeartFriend.Remove(key);

    public void RemoveNewInvite(long key) => mListNewInvite.Remove(key);

    public void RemoveNewInviteAll() => mListNewInvite.Clear();

    public void RemoveNewFriendAll()
    {
        mListNewFriend.Clear();
        mListNewHeartFriend.Clear();
    }

    private sealed record EarlierLists(FriendCache Lists, long Time, bool WereFetched);
}
