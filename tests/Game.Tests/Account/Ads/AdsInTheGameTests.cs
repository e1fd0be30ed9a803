using Brambello.Engine.Platform;
using Brambello.Game.Account.Ads;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Stage;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Account.Ads;

/// <summary>The two ads that the window before a stage offers, with the waiting popup in their place.</summary>
public sealed class StageAdTests() : LobbyWindowTest(isOnline: true)
{
    private const int Heart = (int)GoodsType.Heart;
    private const string OpenReady = "tap btn_stage\nuntil mStartButtons\nwait 0.5";

    private static int Left(AdApiType type) => AdManager.Instance.GetRewardAdRemainCount(type);

    private void WatchAd()
    {
        Play("until UIAdLoadingPopup\nwait 0.4");
        Shown<UIAdLoadingPopup>()!.OnClose();
    }

    [Fact]
    public void A_player_without_hearts_gets_one_for_an_ad()
    {
        int ads = Left(AdApiType.STAGE_HEART);
        Store.Items.AddItem(Heart, -Count(Heart));
        Play(OpenReady + "\ntap mHeartADButton");
        WatchAd();
        Play("until UIRewardSinglePopUp\nwait 0.4\nkey Escape\ngone mHeartADButton");
        Assert.Equal((1, ads - 1), (Count(Heart), Left(AdApiType.STAGE_HEART)));
    }

    [Fact]
    public void A_ticked_ad_brings_one_special_piece_also_when_start_is_pressed_again()
    {
        int ads = Left(AdApiType.STAGE_BOOSTER);
        Store.Items.AddItem(Heart, 1 - Count(Heart));
        Play(OpenReady + "\ntap btn_ad_booster\ntap mStartButtons");
        WatchAd();
        Play("wait 0.4\ntap 540,1296");
        Assert.Equal((null, false), (Shown<UIWindowShopHeart>(), AdManager.Instance.IsPlayingRewardedAd()));
        Play("until UIMissionAlarmPopup\ngone UIMissionAlarmPopup\nwait 2");

        var board = PuzzleStageManager.Instance.CurrentPhaseBoard!;
        int specials = GameTableManager.Instance.ContentsConf!.adBoostSpecialBlock!.Sum(block => board.CollectTopLayerTilesByID(block).Count);
        Assert.Equal((1, ads - 1), (specials, Left(AdApiType.STAGE_BOOSTER)));
        Assert.False(AdManager.Instance.GetAdRecord(AdApiType.STAGE_BOOSTER)!.HasReward());
    }

    [Fact]
    public void The_ads_of_events_are_offered_from_the_first_lobby_on() => Assert.True(Left(AdApiType.EVENT_MAGICPOT) > 0);
}

/// <summary>The whole game with an ad network.</summary>
public sealed class AdNetworkTests() : LobbyWindowTest(isOnline: true, new ScriptedAds())
{
    private static ScriptedAds Network => (ScriptedAds)PlatformServices.Instance.Ads;

    private static int Interstitials => Network.Asked.Count(static asked => asked == "show interstitial");

    [Fact]
    public void A_stage_is_followed_by_an_interstitial_and_one_that_came_late_holds_the_next_stage_back()
    {
        var conf = GameTableManager.Instance.ContentsConf!;
        (conf.startAdLimit, conf.adTimeLimit) = (0, 0);
        // No gift, and no event that happens to run today, is to come between.
        conf.presentStartLevel = short.MaxValue;
        Store.Attendance.SetLoginRewardLastAttend();
        Store.Events.SetEventMasterData([]);
        Play($"{ToStage}\n{GiveUp}\nwait 2");
        Assert.Contains("load interstitial", Network.Asked);
        Assert.Equal(0, Interstitials);

        Network.IsInterstitialReady = true;
        long hearts = Count((int)GoodsType.Heart);
        Play("tap btn_stage\nuntil mStartButtons\nwait 0.5\ntap mStartButtons\nwait 2");
        Assert.Equal((1, hearts), (Interstitials, Count((int)GoodsType.Heart)));
        Network.Report(AdSignal.InterstitialShown, AdSignal.InterstitialClosed);
        Play($"until UIMissionAlarmPopup\ngone UIMissionAlarmPopup\nwait 2\n{GiveUp}\nwait 2");
        Assert.Equal(2, Interstitials);
    }

    [Fact]
    public void The_banner_comes_and_goes_with_the_shop_until_ads_are_removed()
    {
        Open<UIWindowShop>();
        Network.Report(AdSignal.BannerLoaded);
        Assert.Equal(["load banner"], Network.Asked);
        Close<UIWindowShop>();
        Assert.Equal("hide banner", Network.Asked[^1]);
        Open<UIWindowShop>();
        Assert.Equal("show banner", Network.Asked[^1]);
        Close<UIWindowShop>();

        Store.Items.AddItem(GameTableManager.Instance.ContentsConf!.adRemove, 1);
        Open<UIWindowShop>();
        Assert.Equal("hide banner", Network.Asked[^1]);
    }
}
