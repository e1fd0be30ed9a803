using Brambello.Game.Account.Options;
using Brambello.Game.Social.Friends;
using Brambello.Game.Tables;
using static Brambello.Game.Net.ResponseError;

namespace Brambello.Game.Tests.LocalServer;

public sealed class FriendServerTests : SocialServerTest
{
    private static RQFriendRequestPacketBody Request(string key) => new() { friendKey = key };

    private static RQBFriendApprovePacketBody Accept(Visitor asker) => new() { friendKey = asker.Digits, approve = 1 };

    private static RQBFriendHeartSendPacketBody Send(string key) => new() { friendKey = key };

    private static RQFriendHeartReceivePacketBody Claim(Visitor friend) => new() { friendKey = friend.Digits };

    [Fact]
    public void A_friendship_needs_both_and_ends_for_both()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        Assert.Equal(NO_FRIEND_REQUEST, bob.Try(Accept(ann)));
        ann.Do(Request(bob.Digits));
        Assert.Equal(NO_FRIEND_REQUEST, ann.Try(Accept(bob)));
        Clock.Now += Day;
        Assert.Equal(bob.Name, Assert.Single(ann.Friends.requests).name);
        Assert.Equal(Clock.Now + 6 * Day, bob.Friends.receives.Single(asker => asker.friendKey == ann.Key).expire);

        bob.Do(Accept(ann));
        Assert.Equal(ALREADY_FRIEND, ann.Try(Request(bob.Digits)));
        Assert.Empty(ann.Friends.requests);

        ann.Do(new RQBFriendDeletePacketBody { friends = ["77777", bob.Digits] });
        Assert.DoesNotContain(bob.Friends.friends, friend => friend.friendKey == ann.Key);
        Assert.Equal(NO_FRIEND_REQUEST, bob.Try(new RQBFriendDeletePacketBody { friends = [ann.Digits] }));
    }

    [Fact]
    public void Who_logs_in_was_last_seen_just_now()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        ann.Befriend(bob);
        Assert.Equal(Clock.Now, ann.Friends.friends.Single(friend => friend.friendKey == bob.Key).lastTime);
    }

    [Fact]
    public void People_who_played_in_the_last_weeks_are_all_recommended()
    {
        long[] people = [.. Enumerable.Range(0, 15).Select(_ => NewVisitor().Key)];
        Clock.Now += 15 * Day;
        Assert.Equal(people.Length, CountPeople());
        Clock.Now += 16 * Day;
        Assert.Equal(1, CountPeople());

        int CountPeople() => NewVisitor().Ask<RSFriendRecommendPacketBody>(new RQFriendRecommendPacketBody()).friends
            .Count(static stranger => stranger.friendKey >= ComputerPlayerTable.KeyLimit);
    }

    [Fact]
    public void A_request_is_refused_with_its_reason()
    {
        Visitor ann = NewVisitor(), full = NewVisitor(), gone = NewVisitor(), late = NewVisitor();
        gone.Do(Request(ann.Digits));
        gone.Do(new RQUserWithDrawPacket());
        late.Do(Request(ann.Digits));
        Conf.friendMax = full.Friends.friends.Count + 1;
        full.Befriend(NewVisitor());

        Assert.Equal([FRIEND_CANT_ADD_ME, USER_NOT_FOUND, USER_NOT_FOUND, USER_WITHDRAW, FRIEND_FULL_OTHER],
            new[] { ann.Digits, "77777", "1 OR 1", gone.Digits, full.Digits }.Select(key => ann.Try(Request(key))));
        Assert.Equal(FRIEND_FULL_ME, full.Try(Request(ann.Digits)));
        Assert.Equal(USER_WITHDRAW, ann.Try(Accept(gone)));
        Clock.Now += 7 * Day;
        Assert.Equal(NO_FRIEND_REQUEST, ann.Try(Accept(late)));
    }

    [Fact]
    public void Parting_and_meeting_again_brings_no_second_heart_on_that_day()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        ann.Befriend(bob);
        ann.Do(Send(bob.Digits));
        bob.Do(Claim(ann));

        bob.Do(new RQBFriendDeletePacketBody { friends = [ann.Digits] });
        ann.Befriend(bob);
        ann.Do(Send(bob.Digits));
        Assert.Equal(NO_FRIEND_HEART, bob.Try(Claim(ann)));
    }

    [Fact]
    public void A_heart_goes_once_a_day_of_the_senders_zone_and_is_claimed_once()
    {
        Visitor ann = NewVisitor("Asia/Seoul"), bob = NewVisitor();
        Assert.Equal(NO_FRIEND_REQUEST, ann.Try(Send(bob.Digits)));
        ann.Befriend(bob);
        Assert.Equal(NO_FRIEND_HEART, bob.Try(Claim(ann)));
        ann.Do(Send(bob.Digits));
        bob.Do(Claim(ann));
        Assert.Equal(NO_FRIEND_HEART, bob.Try(Claim(ann)));

        long midnightInSeoul = Clock.Now + 7 * 3600;
        Clock.Now = midnightInSeoul - 1;
        Assert.Equal(NO_MORE_HEART_SEND, ann.Try(Send(bob.Digits)));
        Assert.Equal((midnightInSeoul, 1), (ann.Friends.hsRefresh, ann.Friends.hsCnt));
        Clock.Now++;
        Assert.Equal(0, ann.Friends.hsCnt);
        ann.Do(Send(bob.Digits));

        Clock.Now += 9 * 3600;
        Assert.Equal(0, bob.Friends.friends.Single(friend => friend.friendKey == ann.Key).received);
        Assert.Equal(NO_FRIEND_HEART, bob.Try(Claim(ann)));
    }

    [Fact]
    public void After_a_clock_was_years_ahead_hearts_go_again_though_the_first_request_is_refused()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        ann.Befriend(bob);
        Clock.Now += 1000 * Day;
        ann.Do(Send(bob.Digits));

        Clock.Now -= 1000 * Day;
        Assert.Equal(USER_NOT_FOUND, ann.Try(Request("77777")));
        ann.Do(Send(bob.Digits));
    }

    [Fact]
    public void A_sending_to_all_counts_as_one_towards_the_days_limit()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        Conf.friendSendMax = 1;
        ann.Do(Send("0"));
        Assert.Equal([Clock.Now, Clock.Now, Clock.Now], ann.Friends.friends.Select(static friend => friend.sent));
        ann.Befriend(bob);
        Assert.Equal(NO_MORE_HEART_SEND, ann.Try(Send(bob.Digits)));
    }

    [Fact]
    public void A_player_is_found_by_name_and_their_card_names_their_guild()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        bob.Upload(stagesWon: 7, trophies: 99, Core.Season);
        bob.Found("Moon");

        var found = ann.Ask<RSFriendFindPacketBody>(new RQFriendFindPacketBody { name = $" {bob.Name.ToLowerInvariant()} " });
        var card = ann.Ask<RSFriendInfo>(new RQFriendInfo { friendKey = bob.Digits });

        Assert.Equal((bob.Key, 10007, "Moon", 1), (found.friendKey, found.lastStage, card.deptName, card.crank));
        Assert.Equal(USER_NOT_FOUND, ann.Try(new RQFriendFindPacketBody { name = "%" }));
    }

    [Fact]
    public void A_computer_player_leaves_its_name_to_a_person()
    {
        Visitor ann = NewVisitor(), bob = NewVisitor();
        var friend = ann.Friends.friends[0];
        ann.Do(new RQBUserNameChangePacketBody { name = friend.name });

        Assert.Equal(ann.Key, bob.Ask<RSFriendFindPacketBody>(new RQFriendFindPacketBody { name = friend.name }).friendKey);
        Assert.Contains(ann.Friends.friends, known => known.friendKey == friend.friendKey && known.name == friend.name + "2");
        Assert.Equal(UNAVAILABLE_NICKNAME, bob.Try(new RQBUserNameChangePacketBody { name = friend.name }));
    }
}
