/*
 * Fills the friend caches with generated players and opens the window on them, without asking the
 * server. The empty cache is remembered before the samples replace it, so that they have something
 * to be compared with.
 */
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;

namespace Brambello.Game.Social.Friends;

/// <summary>Opens the friends window with made-up lists, for the gallery.</summary>
internal static class FriendSamples
{
    public static UIWindowFriend? Open(int friends = 8)
    {
        var store = CachingManager.Instance;
        store.GameCache.friendCache = new();
        FriendManager.Instance.Initialize();
        FriendManager.Instance.RememberLists();
        store.GameCache.friendCache = new() { friends = Players(1, friends), receives = Players(21, 3) };
        store.Friends.SetFriendRecommendCache(new() { recommends = Players(41, 9) });
        FriendManager.Instance.FriendAllDataWrapping();
        return UIManager.Instance.OpenModalWindow<UIWindowFriend>();
    }

    /// <summary>
    /// Keys run upwards from first, so the three lists stay distinct for up to 20 friends. Number 3
    /// gets stage 10000 + 111 = 10111, was last seen 8100 before now and has sent a heart; 1, 21
    /// and 41 get a time just after now.
    /// </summary>
    private static List<FriendData> Players(int first, int count)
    {
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        return [.. Enumerable.Range(first, count).Select(number => new FriendData
        {
            friendKey = number,
            name = SamplePlayers.Name(number),
            buddy = SamplePlayers.Avatar(number),
            lastStage = (short)(10000 + number * 37 % 150),
            lastTime = now - number * number * 900,
            time = number % 20 == 1 ? now + 1 : 0,
            received = number % 3 == 0 ? now : 0,
            sent = number % 4 == 0 ? now : 0,
        })];
    }
}
