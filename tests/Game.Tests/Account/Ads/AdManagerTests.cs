using Brambello.Engine.Platform;
using Brambello.Game.Account.Ads;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Tests.Lobby.Shop;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Account.Ads;

public sealed class AdManagerTests : ShopTest
{
    private readonly List<string> heard = [];

    private static AdManager Ads => AdManager.Instance;

    private void Watch(AdApiType type = AdApiType.STAGE_HEART) => Ads.ShowRewardedAd(type, () => heard.Add("paid"), error => heard.Add($"{error}"));

    private static ScriptedAds UseNetwork()
    {
        var network = new ScriptedAds();
        PlatformServices.Instance.Ads = network;
        Ads.Initialize();
        return network;
    }

    [Fact]
    public void Without_a_network_the_waiting_popup_pays_once_when_it_has_run_out()
    {
        Watch();
        var popup = Shown<UIAdLoadingPopup>();
        Watch();
        UIWindowToast.Show(1004023);
        PressBack();
        Pass(20);
        Assert.Equal(("0", true, false), (popup.mRemainTime!.Text, Ads.IsPlayingRewardedAd(), Ads.IsApplicationPauseByAd));
        Pass(1);
        popup.OnClose();
        Assert.Equal(["ALREADY_SHOWN", "paid"], heard);
        Assert.Equal((false, 0), (Ads.IsPlayingRewardedAd(), Ads.GetAdRecord(AdApiType.STAGE_HEART)!.RewardCount));
    }

    [Fact]
    public void A_scene_that_ends_takes_the_waiting_popup_away_unpaid()
    {
        Ads.Initialize();
        Watch(AdApiType.STAGE_BOOSTER);
        UIEvent.Invoke<EventSceneExit>();
        Pass(30);
        Assert.Empty(heard);
        Assert.Equal((false, false), (Ads.IsPlayingRewardedAd(), Ads.GetAdRecord(AdApiType.STAGE_BOOSTER)!.HasReward()));
    }

    /// <summary>The new day begins while the ad plays, or while the stage loads.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(15)]
    public void A_booster_is_kept_for_the_stage_also_over_midnight(int secondsBefore)
    {
        Clock.Now += 12 * 3600 - secondsBefore;
        Watch(AdApiType.STAGE_BOOSTER);
        Pass(10);
        Shown<UIAdLoadingPopup>().OnClose();
        Pass(10);
        var record = Ads.GetAdRecord(AdApiType.STAGE_BOOSTER)!;
        Assert.Equal((true, false), (record.UsePlayReward(), record.UsePlayReward()));
    }

    [Fact]
    public void A_networks_booster_comes_once_though_it_reports_the_reward_twice_and_after_midnight()
    {
        var network = UseNetwork();
        Clock.Now += 12 * 3600 - 5;
        Watch(AdApiType.STAGE_BOOSTER);
        network.Report(AdSignal.RewardedOpened);
        Pass(10);
        network.Report(AdSignal.RewardEarned, AdSignal.RewardEarned, AdSignal.RewardedClosed);
        Settle();
        var record = Ads.GetAdRecord(AdApiType.STAGE_BOOSTER)!;
        Assert.Equal(["paid"], heard);
        Assert.Equal((true, false), (record.UsePlayReward(), record.UsePlayReward()));
    }

    [Theory]
    [InlineData(AdApiType.ITEM_ACTOR_CURE, true, "NOT_ENOUGH_REMAIN_COUNT")]
    [InlineData(AdApiType.EVENT_MAGICPOT, true, "NOT_FIND_ADRECORD")]
    [InlineData(AdApiType.STAGE_HEART, false, "DISCONENCT")]
    public void A_refused_ad_says_why(AdApiType type, bool isOnline, string reason)
    {
        Connection.IsReachable = isOnline;
        Watch(type);
        Assert.Equal([reason], heard);
        Assert.Equal((false, !isOnline), (IsShown<UIAdLoadingPopup>(), IsShown<UINetworkErrorPopup>()));
    }

    [Fact]
    public void Counted_ads_are_kept_in_the_state_until_midnight()
    {
        Ads.Deduction(AdApiType.STAGE_HEART);
        Ads.LoadLocalTimeRecord(isExpiredDay: true);
        Assert.Equal(Conf.adGameHeartCount - 1, Ads.GetRewardAdRemainCount(AdApiType.STAGE_HEART));
        Pass(12 * 3600 + 1);
        Assert.Equal(Conf.adGameHeartCount, Ads.GetRewardAdRemainCount(AdApiType.STAGE_HEART));
    }

    [Fact]
    public void The_counts_are_those_of_a_state_that_came_on_the_same_day()
    {
        Ads.Deduction(AdApiType.STAGE_HEART);

        Store.GameCache.adrewardLocalTimeCache = new() { expire = Store.GameCache.adrewardLocalTimeCache.expire };
        Store.ExpireDataInitialize();

        Assert.Equal(Conf.adGameHeartCount, Ads.GetRewardAdRemainCount(AdApiType.STAGE_HEART));
    }

    [Theory]
    [InlineData("paid", AdSignal.RewardedOpened, AdSignal.RewardEarned, AdSignal.RewardedClosed)]
    [InlineData("USER_PLAY_CANCEL", AdSignal.RewardedOpened, AdSignal.RewardedClosed, AdSignal.RewardEarned)]
    [InlineData("PLAY_FAIL", AdSignal.RewardedFailed)]
    public void A_networks_ad_ends_as_the_network_reports(string outcome, params AdSignal[] reports)
    {
        var network = UseNetwork();
        Watch();
        Assert.True(Ads.IsApplicationPauseByAd);
        network.Report(reports);
        Settle();
        Assert.Equal([outcome], heard);
        Assert.Equal((false, false), (Ads.IsPlayingRewardedAd(), UIIndicator.IsIndicate()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_an_ad_that_never_appears_gives_way_to_the_waiting_popup(bool appears)
    {
        var network = UseNetwork();
        Conf.adShowTimeOut = 2;
        Watch();
        if (appears)
            network.Report(AdSignal.RewardedOpened);
        Seconds(2.1);
        Assert.Equal((!appears, true), (IsShown<UIAdLoadingPopup>(), Ads.IsPlayingRewardedAd()));
    }

    [Fact]
    public void An_interstitial_that_the_lobby_missed_comes_before_the_next_stage_and_then_rests()
    {
        var network = UseNetwork();
        Conf.startAdLimit = 0;
        Ads.SetInterstitialReserveFlag(true);
        Assert.False(Ads.CheckShowInterstitial(isLobby: true, () => heard.Add("lobby"), placementsName: null));
        Frames(1);
        network.IsInterstitialReady = true;
        Assert.True(Ads.CheckShowInterstitial(isLobby: false, () => heard.Add("stage"), placementsName: null));
        Assert.Equal(["lobby"], heard);
        network.Report(AdSignal.InterstitialShown, AdSignal.InterstitialClosed);
        Frames(1);
        Assert.Equal(["lobby", "stage"], heard);
        Assert.Equal(["load interstitial", "show interstitial"], network.Asked);

        Ads.SetInterstitialReserveFlag(true);
        Assert.False(Ads.CheckShowInterstitial(isLobby: true, callback: null, placementsName: null));
        Clock.Now += Conf.adTimeLimit;
        Assert.True(Ads.CheckShowInterstitial(isLobby: true, callback: null, placementsName: null));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void New_players_and_those_who_paid_get_no_interstitial(bool isNew, bool hasPaid)
    {
        UseNetwork().IsInterstitialReady = true;
        if (!isNew)
            Conf.startAdLimit = 0;
        if (hasPaid)
            Store.Items.AddItem(Conf.adRemove, 1);
        Ads.SetInterstitialReserveFlag(true);
        Assert.False(Ads.CheckShowInterstitial(isLobby: false, () => heard.Add("stage"), placementsName: null));
        Assert.Equal(["stage"], heard);
    }

    [Fact]
    public void The_banner_follows_the_top_window()
    {
        var network = UseNetwork();
        ShopWindows.CreateShopUI();
        Shown<UIWindowShop>().InActive();
        network.Report(AdSignal.BannerLoaded);
        ShopWindows.CreateShopUI();
        Assert.Equal(["load banner", "hide banner", "show banner"], network.Asked);
    }
}
