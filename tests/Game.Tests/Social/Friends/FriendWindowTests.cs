using Brambello.Game.Core.Time;
using Brambello.Game.Lobby;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Friends.Rows;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Social.Friends;

/// <summary>The computer players greet a new account with three friends, two hearts and three invitations.</summary>
public sealed class FriendWindowTests : OnlineWindowTest
{
    public FriendWindowTests()
    {
        LobbyShortcuts.CreateFriendUI();
        Settle();
    }

    private static UIWindowFriend Window => UIWindowFriend.Instance!;

    private static FriendManager Friends => FriendManager.Instance;

    private IEnumerable<long> FriendsOnServer => Server.Core.Friendships.Of(Game.Key).Select(static friend => friend.friendKey).Order();

    [Fact]
    public void It_opens_with_its_lists_after_one_request()
    {
        Assert.Equal(FriendsOnServer, Rows<UIScrollItemFriendHeart>(Window).Select(static row => row.mFriendKey).Order());
        Assert.Equal(1, Server.Count<RQFriendAllPacketBody>());
        Assert.Null(Dialog);
    }

    [Fact]
    public void A_heart_is_claimed_only_when_there_is_room_for_it()
    {
        var row = Rows<UIScrollItemFriendHeart>(Window)[0];
        Tap("btn_claim");
        Assert.Equal(GameTableManager.GetText(1004028), Toast);
        Assert.Equal(0, Server.Count<RQFriendHeartReceivePacketBody>());

        Store.Hearts.UpdateHeart(2);
        Store.Hearts.UpdateHeartRT(Clock.Now);
        Tap("btn_claim");
        Assert.Equal(3, Store.Hearts.GetTotalHeartCount());
        Assert.True(row.mHeartClaimDisable!.Shown);
    }

    [Fact]
    public void Hearts_go_to_one_friend_or_to_all_and_can_go_again_after_midnight()
    {
        Tap("btn_send");
        Assert.Single(Rows<UIScrollItemFriendHeart>(Window), static row => row.mHeartDisable!.Shown);
        Clock.Now = Calendar.ToUnix(HeartDay.GetHeartUpdateTime()) - 5;
        TimeManager.Instance.SetRealServerTime(Clock.Now, isSetDayExpire: false);
        Window.Synchronization();
        Settle();
        Tap("btn_send_all");
        Assert.True(Window.mSendAllDisable!.Shown);

        Clock.Now += 10;
        Game.Seconds(6);
        Assert.False(Window.mSendAllDisable.Shown);
        Assert.DoesNotContain(Rows<UIScrollItemFriendHeart>(Window), static row => row.mHeartDisable!.Shown);
    }

    [Fact]
    public void A_device_that_lags_behind_the_servers_midnight_does_not_ask_without_end()
    {
        TimeManager.Instance.SetRealServerTime(Clock.Now + 2 * Day, isSetDayExpire: false);
        Window.Synchronization();
        for (int i = 0; i < 10; i++)
            Settle();

        Assert.InRange(Server.Count<RQFriendAllPacketBody>(), 2, 3);
    }

    [Fact]
    public void Invitations_are_accepted_and_refused()
    {
        Tap("tab_invitations");
        long[] inviters = [.. Friends.mListInvite.Select(static inviter => inviter.friendKey)];
        Tap("btn_accept", "btn_refuse");

        Assert.Equal(inviters[2], Assert.Single(Rows<UIScrollItemFriendInvited>(Window)).mFriendKey);
        Assert.Contains(inviters[0], FriendsOnServer);
        Assert.Equal(FriendsOnServer, Friends.mListFriend.Select(static friend => friend.friendKey).Order());
    }

    [Fact]
    public void A_list_that_has_filled_up_meanwhile_shows_its_new_friends()
    {
        Tap("tab_invitations");
        Server.Core.Content.ContentsConf.friendMax = FriendsOnServer.Count() + 1;
        Server.Core.Friendships.Accept(Game.Key, Friends.mListInvite[1].friendKey);

        Tap("btn_accept");
        Assert.Equal(GameTableManager.GetText(1008018), Dialog);
        Assert.Equal(FriendsOnServer, Friends.mListFriend.Select(static friend => friend.friendKey).Order());
        Assert.Equal(2, Rows<UIScrollItemFriendInvited>(Window).Count);
    }

    [Fact]
    public void An_invitation_that_lapses_while_it_is_shown_goes_and_one_that_had_lapsed_stays()
    {
        Tap("tab_invitations");
        long now = TimeManager.Instance.GetRealServerTimeLong;
        var (lapsing, lapsed) = (Friends.mListInvite[0], Friends.mListInvite[1]);
        (lapsing.expire, lapsed.expire) = (now + 2, now - 2);
        Window.UpdateInvitationList();
        Game.Seconds(2.5);

        var shown = Rows<UIScrollItemFriendInvited>(Window).ConvertAll(static row => row.mFriendKey);
        Assert.DoesNotContain(lapsing.friendKey, shown);
        Assert.Contains(lapsed.friendKey, shown);
    }

    [Fact]
    public void The_chosen_friend_is_removed_also_when_the_list_moves_meanwhile()
    {
        Tap("btn_manage", "btn_choose");
        long chosen = Friends.mListFriend[0].friendKey;
        long[] others = [.. FriendsOnServer.Where(key => key != chosen)];
        Friends.mListFriend.Reverse();
        Window.SetScrollListCount();
        Tap("btn_remove", "mButtonText");
        Settle();

        Assert.Equal(others, FriendsOnServer);
        Assert.Equal(2, Rows<UIScrollItemFriendDelete>(Window).Count);
        Assert.True(Window.mDeleteDisable!.Shown);
        Window.OnKeyEscapeExcute();
        Assert.Equal(UIWindowFriend.FriendTab.List, Window.mTabType);
    }

    [Fact]
    public void Recommendations_are_fetched_once_a_day_and_one_who_is_asked_is_offered_no_more()
    {
        Tap("tab_add");
        var row = Rows<UIScrollItemFriendRequest>(Window)[0];
        Tap("btn_ask");
        Assert.True(row.mDisableRequest!.Shown);
        Assert.Equal(row.mFriendKey, Assert.Single(Server.Core.Friendships.AskedBy(Game.Key)).friendKey);

        Tap("btn_others");
        Assert.DoesNotContain(Rows<UIScrollItemFriendRequest>(Window), other => other.mFriendKey == row.mFriendKey);
        Assert.Equal(1, Server.Count<RQFriendRecommendPacketBody>());
        Clock.Now += Day;
        Window.mAddView.OnClickRefreshRecommend();
        Settle();
        Assert.Equal(2, Server.Count<RQFriendRecommendPacketBody>());
    }

    [Fact]
    public void A_search_shows_a_stranger_but_no_friend_and_clearing_it_brings_the_recommendations_back()
    {
        Tap("tab_add");
        string stranger = Friends.mListRecommend[0].name;
        foreach (var (name, rows) in new[] { ("Nobody", 0), (Friends.mListFriend[0].name, 0), (Store.Player.GetUserName(), 0), (stranger, 1) })
        {
            Window.mAddView.mInputFindUser.Value = $" {name} ";
            Tap("btn_find");
            Assert.Equal(rows, Rows<UIScrollItemFriendRequest>(Window).Count);
            Assert.Null(Dialog);
        }

        Window.Synchronization();
        Settle();
        Assert.True(Window.IsShowingFindedUser);

        Tap("mBtnClearFind");
        Assert.Equal(20, Rows<UIScrollItemFriendRequest>(Window).Count);
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(1, false, false)]
    [InlineData(0, true, false)]
    public void The_reward_for_friends_from_the_social_network_needs_all_of_them_and_comes_once(int missing, bool wasPaid, bool pays)
    {
        int friends = FriendManager.FriendCntMaxSns - missing;
        for (int id = 1; id <= friends; id++)
            Friends.SetAddFriend(new() { friendKey = -id, facebook = id });
        if (wasPaid)
            Store.Friends.SetSnsFriendRewarded();
        Window.OnSNSFriendCountReward();

        Assert.Equal(pays ? GameTableManager.GetText(1019066) : null, Toast);
    }

    [Fact]
    public void A_card_offers_friendship_to_a_stranger_once_and_shows_names_as_they_are()
    {
        Tap("tab_add");
        long stranger = Friends.mListRecommend[0].friendKey;
        UIUserInfoPopup.Open(stranger, "[b]Pip", avatar: 0);
        Settle();
        var card = Shown<UIUserInfoPopup>()!;
        Assert.Equal("[b]Pip".Length, card.mNameLabel!.LetterCount);
        Assert.Equal("-", card.mBestHardStageLabel!.Text);

        Tap("mFriendRequestObj");
        Assert.False(card.mFriendRequestObj!.Shown);
        Assert.Equal(stranger, Assert.Single(Server.Core.Friendships.AskedBy(Game.Key)).friendKey);
    }

    [Fact]
    public void Its_buttons_say_so_when_the_connection_was_lost_meanwhile()
    {
        Server.IsDown = true;
        Game.Link.Cut();
        Settle();
        Assert.Null(Shown<UINetworkErrorPopup>());

        Tap("btn_send");
        Assert.NotNull(Shown<UINetworkErrorPopup>());
    }

    [Fact]
    public void Without_a_connection_it_does_not_open()
    {
        Tap("btn_close");
        Server.IsDown = true;
        Game.Link.Cut();
        Settle();
        LobbyShortcuts.CreateFriendUI();

        Assert.Null(UIWindowFriend.Instance);
        Assert.NotNull(Shown<UINetworkErrorPopup>());
    }
}
