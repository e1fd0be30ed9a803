using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;

namespace Brambello.Game.Tests.State;

/// <summary>A game and its server are played while their clock shows another date. Then it is put right, and both start anew.</summary>
public sealed class WrongClockTests : OnlineTest
{
    private const int FreeHeart = 1001, WeeklyGift = 3001, UnlimitedHearts = 950001, PassLevel = 101;

    private readonly TestGame game;
    private long friend;

    public WrongClockTests() => game = NewGame();

    private static FriendManager Friends => FriendManager.Instance;

    private static GuildManager Guilds => GuildManager.Instance;

    /// <summary>The first day is a Friday.</summary>
    [Theory]
    [InlineData(0, 3 * 365, "attendance, missions, continue, magic pot, shop, week's gift, pass, heart to a friend, heart from a friend, heart request")]
    [InlineData(0, 10, "attendance, missions, continue, magic pot, shop, week's gift, heart to a friend, heart from a friend, heart request")]
    [InlineData(0, 1, "")]
    [InlineData(2, 1, "")]
    public void What_was_taken_years_ahead_can_be_had_today_and_what_was_taken_tomorrow_can_not(int today, int daysAhead, string again)
    {
        Clock.Now += (today + daysAhead) * Day;
        Begin();
        Assert.Equal(10, Take().Count);
        Assert.Empty(Take());

        Restart(Clock.Now - daysAhead * Day);
        Assert.Equal(again, string.Join(", ", Take()));
        Assert.Empty(Take());
    }

    [Fact]
    public void What_began_years_ahead_lasts_no_longer_and_what_waits_for_a_time_goes_on()
    {
        Clock.Now += 3 * 365 * Day;
        Begin();
        Store.Items.AddItem((int)GoodsType.Heart, -4);
        Store.Items.AddItem(UnlimitedHearts, 1);
        Store.BeginnerPackage.SettingBeginnerPackage();
        Store.Player.SetTimeZoneChangeTime(Clock.Now);
        int animal = GameTableManager.Instance.GetWorldActorList(Store.GameCache.worldCache.showWorld)![0].index;
        Store.Actors.SetActorData(animal, badge: false);
        Store.Actors.SetActorRecoveryTime(animal);
        Asks(static (web, done) => web.RequestFriendRecommend(done));

        Restart(SetClock.Start);
        Store.BeginnerPackage.SettingBeginnerPackage();
        Assert.Equal((true, true), (Store.BeginnerPackage.IsBeginnerPackageShowWidget(), Store.Actors.IsOverRecoveryTime(animal)));
        Assert.True(TimeManager.Instance.GetTimeZoneChangeAfterTIme > TimeSpan.FromDays(7));
        Assert.Equal(Clock.Now, Server.Core.Accounts.Get(game.Key).LastTime);
        Assert.True(Asks(static (web, done) => web.RequestGuildChatSend(Guilds.MyGuildID, "Hello", GuildChatType.MESSAGE, done)));
        Assert.Equal("Hello", Guilds.GetGuildChatDatas()[^1].msg);

        Assert.Equal(1, Store.Items.GetItemCount((int)GoodsType.Heart));
        Assert.True(Store.Hearts.IsUseHeartPeriod());
        Clock.Now += 1800;
        Assert.Equal(2, Store.Items.GetItemCount((int)GoodsType.Heart));
        Assert.False(Store.Hearts.IsUseHeartPeriod());
    }

    [Fact]
    public void One_start_with_the_clock_far_behind_costs_nothing_that_was_bought_for_a_while()
    {
        const int NoAds = 950010;
        Clock.Now += 100 * Day;
        Begin();
        Store.Items.AddItem(NoAds, 1);
        long end = Store.Hearts.GetAdRemovePeriodTime();

        Restart(Clock.Now - 50 * Day);
        Assert.Equal(Clock.Now + 30 * Day, Store.Hearts.GetAdRemovePeriodTime(), 60.0);
        Restart(Clock.Now + 50 * Day);
        Assert.Equal(end, Store.Hearts.GetAdRemovePeriodTime());
    }

    private void Begin()
    {
        game.LogIn();
        Store.Stages.SetFinalStage(10030);
        Store.Items.AddItem((int)GoodsType.Gold, 1_000_000);
        EnterLobby();
        friend = Friends.mListFriend.First(static known => known.received > 0).friendKey;
        Assert.True(Asks(static (web, done) => web.RequestGuildCreate("Moon", "Hello", joinType: 0, joinLv: 1, badge: 3, language: 2, done)));
    }

    private void Restart(long now)
    {
        Store.WriteGameCaching(changeId: true);
        Clock.Now = now;
        game.Start().LogIn();
        EnterLobby();
        Asks(static (web, done) => web.RequestOwnGuild(done));
    }

    private void EnterLobby()
    {
        // The game has no scenes here, but messages need their manager.
        _ = GameSceneManager.Instance;
        TimeManager.Instance.SetServerTimeDayExpireTime();
        Store.Days.ExprieServerTimeDataRefresh();
        Store.ExpireDataInitialize();
        Asks(static (web, done) => web.RequestFriendAll(done));
    }

    /// <summary>Takes whatever a day brings, as far as it can be had now.</summary>
    private List<string> Take()
    {
        List<string> taken = [];
        Try("attendance", Store.Attendance.IsRewardDue, static () => GameSceneManager.Instance.SendMessage(new AttendRewardMsg(0)));
        var missions = Store.GameCache.questCache.quests.Values;
        Try("missions", missions.Any(static mission => mission.rewarded == 0), () => missions.ToList().ForEach(static mission => mission.rewarded = 1));
        TryAd("continue", AdApiType.STAGE_CONTINUE);
        TryAd("magic pot", AdApiType.EVENT_MAGICPOT);
        var offer = GameTableManager.GetNullableData<ShopTable>(FreeHeart)!.Value;
        Try("shop", Store.Purchases.GetLimitUseCount(FreeHeart) == 0 && ShopChecks.CooltimeCheck(offer, toastIndex: 0),
            () => Store.Purchases.LimitCountAdd(FreeHeart, Clock.Now, isCash: false));
        Try("week's gift", Store.Purchases.GetLimitUseCount(WeeklyGift) == 0,
            () => Store.Purchases.LimitCountAdd(WeeklyGift, Clock.Now, isCash: false));
        Store.PlayPass.PlayPassSeasonRefrsh();
        Try("pass", Store.PlayPass.IsPlayPassSeason() && !Store.PlayPass.IsPlayPassReceive(PassLevel, isFree: true),
            static () => Store.PlayPass.AddPlayPassFree(PassLevel));

        Try("heart to a friend", !Friends.IsSendedToFriend(friend) && Asks((web, done) => web.RequestFriendHeartSend(friend, done)),
            () => Friends.SetHeartSend(friend, sort: false));
        Try("heart from a friend", Friends.IsCanClaimFromFriend(friend) && Asks((web, done) => web.RequestFriendHeartReceive(friend, done)),
            () => Friends.SetClaimedHeart(friend));
        Try("heart request", Asks(static (web, done) => web.RequestGuildChatSend(Guilds.MyGuildID, GuildChatTexts.AskForHeart, GuildChatType.HEART, done)));
        return taken;

        void TryAd(string what, AdApiType ad) =>
            Try(what, AdManager.Instance.GetAdRecord(ad) is { UsedCount: 0 }, () => AdManager.Instance.Deduction(ad));

        void Try(string what, bool isDue, Action? take = null)
        {
            if (!isDue)
                return;
            taken.Add(what);
            take?.Invoke();
        }
    }

    private bool Asks(Action<WebManager, Action<RSCallBackData>> request) => game.Ask(request) is { success: true, code: 0 };
}
