/*
 * Checks how the friend lists are marked, sorted, capped and offered, and how refusals and hearts
 * are handled. Receive stands in for an answer from the server: it remembers the old lists, stores
 * the new ones and has FriendManager wrap them into what the tests read. Marks come from comparing
 * two lists, so a test about marks receives one list as a base before the one it checks.
 */
using Brambello.Game.Core.Time;
using Brambello.Game.Social.Friends;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Social.Friends;

public sealed class FriendManagerTests : OnlineTest
{
    private const long A = 1, B = 2, D = 4;

    public FriendManagerTests() => NewPlayer();

    private static FriendManager Friends => FriendManager.Instance;

    private static ContentsConfiguration Conf => GameTableManager.Instance.ContentsConf!;

    [Fact]
    public void What_a_list_adds_to_the_one_before_is_marked_and_comes_first()
    {
        Receive(new() { friends = Players(A, B) });
        Receive(new() { friends = [Player(A), new() { friendKey = B, received = Clock.Now }, Player(D)], receives = Players(9) });
        // Receive has wrapped the lists already. Wrapping the same data again must keep the marks,
        // which put new friend D before B with its new heart.
        Friends.FriendAllDataWrapping();

        Assert.Equal([D, B, A], Keys(Friends.mListFriend));
        Assert.Equal([D], Keys(Friends.mListFriend).Where(Friends.Marks.IsNewFriend));
        Assert.Equal([B], Keys(Friends.mListFriend).Where(Friends.Marks.IsNewHeartFriend));
        Assert.True(Friends.Marks.IsNewInvite(9));

        Friends.RemoveNewFriendAll();
        Friends.FriendAllDataWrapping();
        Assert.False(Friends.Marks.IsExistNewFriend());
        Assert.Equal([B, D, A], Keys(Friends.mListFriend));
    }

    [Fact]
    public void The_first_list_of_a_run_is_compared_with_the_time_of_the_last_one()
    {
        Receive(new());
        long before = Clock.Now;
        Friends.Initialize();
        Clock.Now += 100;
        // After Initialize there is no earlier list to compare with, so the time decides: a friend
        // made at that very second is old, one made a second later is new.
        Receive(new() { friends = [new() { friendKey = A, time = before }, new() { friendKey = B, time = before + 1 }] });

        Assert.Equal([B], Keys(Friends.mListFriend).Where(Friends.Marks.IsNewFriend));
    }

    [Fact]
    public void Twenty_players_are_offered_and_none_who_was_asked_or_is_a_friend()
    {
        Store.Friends.SetFriendRecommendCache(new() { recommends = Players([.. Numbers(35)]) });
        Receive(new() { requests = Players(1, 2, 3, 4, 5) });
        Assert.Equal(20, Keys(Friends.mListRecommend).Where(static key => key > 5).Distinct().Count());

        // Keys 1 to 5 were asked and 6 to 33 are now friends, so of the 35 candidates only 34 and
        // 35 remain.
        Receive(new() { requests = Players(1, 2, 3, 4, 5), friends = Players([.. Numbers(33).Skip(5)]) });
        Assert.Equal([34L, 35], Keys(Friends.mListRecommend).Order());
    }

    [Fact]
    public void People_are_offered_before_computer_players()
    {
        Store.Friends.SetFriendRecommendCache(new() { recommends = Players([.. Numbers(38), 5001, 5002]) });
        Friends.RandomRecommends();
        // Sorted because the two may come in either order. A plain shuffle of these 40 would put
        // both in front only once in 780 runs.
        Assert.Equal([5001L, 5002], Keys(Friends.mListRecommend).Take(2).Order());
    }

    [Fact]
    public void Invitations_beyond_the_cap_are_dropped_with_their_marks()
    {
        int cap = Conf.friendInviteReceiveMax;
        // The empty list is the base that makes the invitations after it count as new.
        Receive(new());
        Receive(new() { receives = Players([.. Numbers(cap + 10)]) });

        Assert.Equal(Numbers(cap), Keys(Friends.mListInvite));
        Assert.Equal(Numbers(cap), Numbers(cap + 10).Where(Friends.Marks.IsNewInvite));
    }

    [Fact]
    public void A_sent_heart_counts_until_local_midnight_and_not_for_24_hours()
    {
        Clock.Now = Calendar.ToUnix(HeartDay.GetHeartUpdateTime()) - 600;
        Receive(new() { friends = Players(A) });
        Friends.SetHeartSend(A, sort: true);

        // One second before midnight the heart still counts, and as A is the only friend, there is
        // nobody left to send to. At midnight itself it no longer does.
        Clock.Now += 599;
        Assert.True(Friends.IsSendedToFriend(A));
        Assert.False(Friends.IsCanSendAll());
        Clock.Now += 1;
        Assert.False(Friends.IsSendedToFriend(A));
    }

    [Fact]
    public void An_invitation_from_the_player_is_named_before_the_full_list()
    {
        Receive(new() { friends = Players([.. Numbers(Conf.friendMax)]), receives = Players(900) });

        // Two reasons to refuse hold at once, a full list and an invitation from 900; the text
        // shows which one is named.
        Assert.True(FriendRefusals.CheckCantRequestAndPopup(900));
        Assert.Equal(GameTableManager.GetText(1008048), Shown<UIWindowDialogCommon>()!.mDescription!.Text);
    }

    [Theory]
    [InlineData(2005, 1008017, false)]
    [InlineData(2019, 1008017, false)]
    [InlineData(2006, 1008047, false)]
    [InlineData(2008, 1008018, true)]
    [InlineData(2013, 1008017, true)]
    public void A_refused_approval_keeps_the_invitation_only_while_it_may_still_work(int code, int text, bool stays)
    {
        Receive(new() { receives = Players(A) });
        // The text doesn't tell what becomes of the invitation: 1008017 is shown for 2005 and
        // 2019, which remove it, and for 2013, which keeps it.
        FriendRefusals.CheckRequestErrorAndProcess(code, A, FriendRefusals.ApproveErrorProcess);

        Assert.Equal(GameTableManager.GetText(text), Shown<UIWindowDialogCommon>()!.mDescription!.Text);
        Assert.Equal(stays, Friends.IsInvited(A));
    }

    [Fact]
    public void The_social_network_offers_those_with_an_id_who_are_strangers_in_the_game()
    {
        Receive(new() { friends = [new() { friendKey = A, facebook = 11 }] });
        string? answer = """
            {"data":[{"id":"11","name":"Known"},{"id":"x","name":"Broken"},7,{"id":"12","name":"Ann","picture":{"data":{"url":"ann.png"}}}]}
            """;
        List<bool> outcomes = [];
        Friends.Network.GetFacebookFriends(outcomes.Add);
        // Query is unset for the first call, which therefore fails. The lambda reads answer when
        // it is called, so the later change reaches it as well. That last failure must leave the
        // good list in place: 11 is a friend already, "x" and 7 are unusable, and Ann remains.
        Friends.Network.Query = (_, reply) => reply(answer);
        Friends.Network.GetFacebookFriends(outcomes.Add);
        answer = "<html>";
        Friends.Network.GetFacebookFriends(outcomes.Add);
        Friends.Network.SetFacebookListWrapping();

        Assert.Equal([false, true, false], outcomes);
        Assert.Equal([new FacebookFriendData(12, "Ann", "ann.png")], Friends.Network.GetFacebookFriend());
    }

    private static void Receive(FriendCache lists)
    {
        // Must come before SetFriendCache, or the new lists would be compared with themselves. The
        // flag is set last, so that the first list of a run is wrapped while it still counts as
        // the first.
        Friends.RememberLists();
        Store.Friends.SetFriendCache(lists, hsRefresh: long.MaxValue, hsCnt: 0, snsFriendRwd: 0);
        Friends.FriendAllDataWrapping();
        Friends.mIsRecvFirstInfo = true;
    }

    private static FriendData Player(long key) => new() { friendKey = key };

    private static List<FriendData> Players(params long[] keys) => [.. keys.Select(Player)];

    private static IEnumerable<long> Numbers(int count) => Enumerable.Range(1, count).Select(static number => (long)number);

    /// <summary>
    /// Keeps the order of the list, so that sorting can be checked; tests of random offers add
    /// Order.
    /// </summary>
    private static IEnumerable<long> Keys(List<FriendData> players) => players.Select(static player => player.friendKey);
}
