using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Tests.State;

public sealed class DailyStateTests : StateTest
{
    /// <summary>2025-01-15, noon in UTC.</summary>
    private const long Wednesday = 1_736_942_400;
    private const long Day = 86400;
    private const int Once = 1, Daily = 2, Weekly = 3, Monthly = 4, Cooling = 5, Plain = 6, Withdrawn = 7;

    public DailyStateTests()
    {
        Clock.Now = Wednesday;
        Tables["shop.csv"] = """
            index,onSale,limitType,limitCount,cooltime
            1,1,Once,1,0
            2,1,Day,2,0
            3,1,Week,1,0
            4,1,Month,1,0
            5,1,None,0,3600
            6,1,None,0,0
            7,0,Day,1,0
            """;
        Start();
        LiveIn(hoursFromUtc: 0);
    }

    private void LiveIn(int hoursFromUtc)
    {
        Store.Player.SetTimeZoneInfo("zone", hoursFromUtc * 3600, DateTime.UnixEpoch);
        Store.GameCache.userCache.user.hsRefresh = 0;
        Store.GameCache.adrewardLocalTimeCache.expire = 0;
        ComeBack(days: 0);
    }

    private void ComeBack(int days)
    {
        Store.WriteGameCaching(changeId: true);
        Clock.Now = Wednesday + days * Day;
        Start();
    }

    [Theory]
    [InlineData(Daily, 20250116, 1, 20250117)]
    [InlineData(Weekly, 20250120, 5, 20250127)]
    [InlineData(Monthly, 20250201, 17, 20250301)]
    public void A_count_holds_until_its_period_is_over(int offer, int end, int daysToEnd, int nextEnd)
    {
        Store.Purchases.LimitCountAdd(offer, Clock.Now, isCash: false);
        ComeBack(daysToEnd - 1);
        Assert.Equal((1, end), (Store.Purchases.GetLimitUseCount(offer), Store.Purchases.GetCopyLimitInfo(offer)!.date));
        ComeBack(daysToEnd);
        Assert.Equal((0, nextEnd), (Store.Purchases.GetLimitUseCount(offer), Store.Purchases.GetCopyLimitInfo(offer)!.date));
    }

    [Fact]
    public void Single_offers_and_cool_times_are_never_reset_and_other_offers_are_not_tracked()
    {
        foreach (int offer in (int[])[Once, Cooling, Plain, Withdrawn, 99])
            Store.Purchases.LimitCountAdd(offer, Wednesday, isCash: false);
        ComeBack(days: 400);
        Assert.Equal(1, Store.Purchases.GetLimitUseCount(Once));
        Assert.Equal((0, Wednesday + 3600), (Store.Purchases.GetLimitUseCount(Cooling), Store.Purchases.GetPurchaseCooltime(Cooling)));
        Assert.Equal([Once, Cooling], Store.GameCache.inventoryCache.purchases.Keys);
    }

    [Fact]
    public void The_two_sets_of_ad_counts_each_end_with_their_own_day()
    {
        Store.AdCounters.SetLocalTimeAdRewardCache(1, 2);
        Store.AdCounters.SetLocalTimeAdRewardCache(1, 0);
        Store.AdCounters.SetServerTimeAdRewardCache(8, 3);
        ComeBack(days: 0);
        Assert.Equal(2, Store.AdCounters.GetAdRewardLocalTimeCache(1)!.count);
        ComeBack(days: 1);
        Assert.Null(Store.AdCounters.GetAdRewardLocalTimeCache(1));
        Assert.Equal(3, Store.AdCounters.GetAdRewardServerTimeCache(8)!.count);

        TimeManager.Instance.SetRealServerTime(Clock.Now, isSetDayExpire: true);
        Store.AdCounters.AdRewardInfoServerTimeExpireRefrsh();
        Assert.Null(Store.AdCounters.GetAdRewardServerTimeCache(8));
    }

    [Theory]
    [InlineData(-8)]
    [InlineData(9)]
    public void Hearts_sent_to_friends_count_until_midnight_on_both_sides_of_Greenwich(int hoursFromUtc)
    {
        LiveIn(hoursFromUtc);
        Store.Friends.SetFriendCache(new() { friends = [new() { sent = Wednesday }] }, TimeManager.Instance.DayExprieLong, hsCnt: 1, snsFriendRwd: 0);
        Assert.Equal((1, Wednesday), (Store.Friends.GetHeartSendCount(), Store.GameCache.friendCache.friends[0].sent));
        ComeBack(days: 1);
        Assert.Equal((0, 0L), (Store.Friends.GetHeartSendCount(), Store.GameCache.friendCache.friends[0].sent));
    }

    [Fact]
    public void A_finished_tutorial_step_joins_those_of_a_download_and_is_saved_at_once()
    {
        Store.GameCache.userCache.user.tutorials = " 7, x,3 ";
        Store.Tutorials.AddTutorialCache(3, 1, 3);
        Start();
        Assert.Equal("7,3,1", Store.GameCache.userCache.user.tutorials);
        Assert.Equal((true, false), (Store.Tutorials.IsCompleteStep(7), Store.Tutorials.IsCompleteStep(2)));
    }

    [Theory]
    [InlineData("", "Asia/Seoul", 9 * 3600, true)]
    [InlineData("zone", "zone", 0, false)]
    public void A_login_keeps_the_name_and_brings_its_zone_only_to_a_state_without_one(string stored, string zone, int gap, bool isEqual)
    {
        Store.Player.SetUserName("Bramble");
        Store.GameCache.playGameInfoCache.timeZone = stored;
        Assert.False(Store.Player.IsEqualServerTimeZone());
        Store.Player.SetUserCaching(new RSLoginPacketBody
        {
            timeZone = "Asia/Seoul",
            timeGap = 9 * 3600,
            eventMasters = [new() { name = "RUN", begin = 2 }, new() { name = "GOLD", begin = 2 }, new() { name = "WAKE", begin = 1 }],
        });
        Assert.Equal("Bramble", Store.Player.GetUserName());
        Assert.Equal((zone, gap, isEqual), (TimeManager.Instance.GetTimeZoneId, TimeManager.Instance.GetTimeGap, Store.Player.IsEqualServerTimeZone()));
        Assert.Equal(["WAKE", "GOLD", "RUN"], Store.GameCache.eventCache.eventMasterDatas.Select(static row => row.name));
    }

    [Fact]
    public void A_mail_that_is_not_there_reads_as_an_empty_one()
    {
        Store.Mails.SetMailList([new Mail { id = 4 }, new Mail { id = 5 }]);
        Store.Mails.RemoveMail(4);
        Store.Mails.RemoveMail(9);
        Assert.Equal([0, 5, 0, 0], [Store.Mails.GetMail(-1).id, Store.Mails.GetMail(0).id, Store.Mails.GetMail(1).id, Store.Mails.GetMailFindIndex(4).id]);
    }

    [Fact]
    public void A_season_ends_with_the_month_of_the_players_zone()
    {
        const long januaryEndsInSeoul = 1_738_335_600;
        LiveIn(hoursFromUtc: 9);
        TimeManager.Instance.SetRealServerTime(januaryEndsInSeoul - 5, isSetDayExpire: true);
        Store.PlayPass.AddPlayPassTicketItem(12);
        Store.PlayPass.AddPlayPassFree(101);
        Assert.Equal((202501, 12, true), (Store.PlayPass.Season, Store.PlayPass.Medals, Store.PlayPass.IsPlayPassSeason()));

        Clock.Now += 10;
        Assert.False(Store.PlayPass.IsPlayPassSeason());
        Store.ExpireDataInitialize();
        Assert.Equal((202502, 0, 0), (Store.PlayPass.Season, Store.PlayPass.Medals, Store.PlayPass.GetPlayPassReceiveCount(isFree: true)));
    }
}
