using Brambello.Engine.Scenes;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Stage;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Lobby.Shop;

public sealed class SmallShopTests : ShopTest
{
    private const int AdHammer = 6, ThreeHammers = 7, ThreeRainbows = 8;

    private int successes;

    private void OpenShopOf(int item)
    {
        Own(item, 0);
        ShopWindows.LackITemShopOpen(item, maxNeedCount: 1, () => successes++);
        Settle();
    }

    [Theory]
    [InlineData(Heart, typeof(UIWindowShopHeart))]
    [InlineData(Gold, typeof(UIWindowShop))]
    [InlineData(Hammer, typeof(UIWindowStageItemShop))]
    [InlineData(Rainbow, typeof(UIWindowStageReadyShop))]
    [InlineData(950401, typeof(UIWindowActorItemShop))]
    [InlineData(UIWindowGacha.Ticket, null)]
    [InlineData(404, null)]
    public void A_missing_item_leads_to_its_shop(int item, Type? shop)
    {
        OpenShopOf(item);
        Assert.Equal(shop, Windows.GetTopUI()?.GetType());
    }

    [Theory]
    [InlineData("SHOP_HEART", typeof(UIWindowShopHeart))]
    [InlineData("2", typeof(UIWindowShop))]
    [InlineData("GACHA", typeof(UIWindowGacha))]
    [InlineData("gacha", null)]
    [InlineData(" GACHA", null)]
    [InlineData("SHOP_GOLD,SHOP_DIA", null)]
    [InlineData("THEMESHOP", null)]
    [InlineData("99", null)]
    public void A_notice_names_its_place_exactly(string name, Type? place)
    {
        LobbyShortcuts.ShortcutsUI(name);
        Assert.Equal(place, Windows.GetTopUI()?.GetType());
    }

    [Fact]
    public void The_two_goods_shops_take_each_others_place()
    {
        ShopWindows.CreateShopUI();
        Cell<UIWindowShop>(DailyGold).OnPriceButtonClick();
        ShopWindows.CreateHeartShopUI();
        Assert.Equal((false, false, true), (IsShown<UIWindowShop>(), IsShown<UIShopBuyPopup>(), IsShown<UIWindowShopHeart>()));
        ShopWindows.CreateShopUI();
        Assert.Equal((true, false), (IsShown<UIWindowShop>(), IsShown<UIWindowShopHeart>()));
    }

    [Fact]
    public void Two_taps_buy_one_pack_and_the_opener_hears_of_it_after_the_reward()
    {
        OpenShopOf(Rainbow);
        Cell<UIWindowStageReadyShop>(ThreeRainbows).OnPriceButtonClick();
        Cell<UIWindowStageReadyShop>(ThreeRainbows).OnPriceButtonClick();
        Settle();
        Assert.Equal((3, 55, 0), (Count(Rainbow), Count(Diamond), successes));

        Shown<UIRewardSinglePopUp>().OnConfirm();
        Seconds(1);
        Assert.Equal((1, false), (successes, IsShown<UIWindowStageReadyShop>()));
        Assert.False(Store.GameCache.IsDirty);
    }

    [Fact]
    public void The_shop_in_a_stage_holds_the_board_and_sells_again_at_its_next_opening()
    {
        OpenShopOf(Hammer);
        Assert.False(PuzzleStageManager.Instance.CurrentlyHandleInput);
        Cell<UIWindowStageItemShop>(AdHammer).OnPriceButtonClick();
        Shown<UIAdLoadingPopup>().OnClose();
        Shown<UIRewardSinglePopUp>().OnConfirm();
        Seconds(1);
        Assert.Equal((1, 1, true), (Count(Hammer), successes, PuzzleStageManager.Instance.CurrentlyHandleInput));

        OpenShopOf(Hammer);
        Assert.Equal(ShopButtonType.SOLD_OUT, Cell<UIWindowStageItemShop>(AdHammer).mPriceButtonType);
        Cell<UIWindowStageItemShop>(ThreeHammers).OnPriceButtonClick();
        Assert.Equal((3, "55"), (Count(Hammer), Shown<UIWindowStageItemShop>().mDiamond!.Text));
    }

    [Fact]
    public void Leaving_an_item_shop_is_no_success()
    {
        OpenShopOf(Rainbow);
        PressBack();
        Settle();
        Assert.Equal((0, false), (successes, IsShown<UIWindowStageReadyShop>()));
    }

    [Theory]
    [InlineData(2, false, null)]
    [InlineData(3, false, 1004028)]
    [InlineData(0, true, 1200040)]
    public void Hearts_are_sold_only_where_there_is_room(int held, bool isUnlimited, int? refusal)
    {
        Conf.heartMax = 5;
        Own(Heart, held);
        if (isUnlimited)
            Store.Items.AddItem(Conf.heartUnlimit, 1);
        ShopWindows.CreateHeartShopUI();
        Cell<UIWindowShopHeart>(ThreeHearts).OnPriceButtonClick();
        Assert.Equal(refusal is { } text ? Text(text) : null, Toast);
        Assert.Equal(refusal is null, IsShown<UIShopBuyPopup>());
    }

    [Fact]
    public void The_heart_shop_tells_how_many_free_hearts_are_left_today()
    {
        Own(Heart, 0);
        ShopWindows.CreateHeartShopUI();
        Cell<UIWindowShopHeart>(AdHeart).OnPriceButtonClick();
        Shown<UIAdLoadingPopup>().OnClose();
        Settle();
        Assert.Equal((1, UIUtils.StringFormat(1004006, 4, 5)), (Count(Heart), Cell<UIWindowShopHeart>(AdHeart).mLimitTimeGroup!.mLimit!.Text));
    }

    [Fact]
    public void The_heart_shop_counts_down_to_the_next_heart()
    {
        Own(Heart, 0);
        ShopWindows.CreateHeartShopUI();
        var shop = Shown<UIWindowShopHeart>();
        Pass(Conf.heartRegen - 61);
        Assert.Equal(("0", "01:01", Text(1004013)), (shop.mHeart!.Text, shop.mTime!.Text, shop.mHeartExplain!.Text));
        Pass(61);
        Assert.Equal(("1", Text(1004012)), (shop.mHeart.Text, shop.mHeartExplain.Text));
    }

    [Fact]
    public void The_bag_of_the_month_closes_its_shop_and_takes_away_the_ads_without_a_word()
    {
        Windows.OpenModalWindow<UIWindowShopAdRemove>();
        Assert.DoesNotContain(Conf.adRemove, PackageContents.Of(NoAds).Select(static content => content.itemId));
        Cell<UIWindowShopAdRemove>(NoAds).OnPriceButtonClick();
        Shown<UIShopBuyPopup>().OnConfirmClick();
        Assert.False(IsShown<UIWindowShopAdRemove>());
        var shop = Windows.OpenModalWindow<UIWindowShopAdRemove>()!;
        Assert.Equal([false, false, true], shop.mExplainGroups.Select(group => group!.Active));
        Assert.True(Store.Hearts.IsUseAdRemovePeriod());
    }

    [Fact]
    public void The_beginners_offer_begins_by_the_servers_clock_and_ends_when_it_is_bought_or_over()
    {
        var offer = Store.BeginnerPackage;
        Store.Stages.SetFinalStage(Conf.beginnerPackageStart);
        offer.SettingBeginnerPackage();
        Assert.False(offer.IsBeginnerPackageShowWidget());

        TimeManager.Instance.SetRealServerTime(Clock.Now + 5000, isSetDayExpire: true);
        offer.SettingBeginnerPackage();
        Clock.Now += 100;
        offer.SettingBeginnerPackage();
        Assert.Equal((true, Conf.beginnerPackageTime - 100), (offer.IsBeginnerPackageShowPopup(), offer.GetBeginnerRemainTime()));

        Clock.Now += Conf.beginnerPackageTime;
        Assert.False(offer.IsBeginnerPackageShowWidget());
        Clock.Now -= Conf.beginnerPackageTime;
        Windows.OpenModalWindow<UIWindowShopBeginnerPackage>();
        Assert.Equal((true, false), (offer.IsBeginnerPackageShowWidget(), offer.IsBeginnerPackageShowPopup()));
        Cell<UIWindowShopBeginnerPackage>(Beginner).OnPriceButtonClick();
        Shown<UIShopBuyPopup>().OnConfirmClick();
        Assert.False(offer.IsBeginnerPackageShowWidget());
    }

    [Fact]
    public void A_price_button_of_its_own_follows_the_cool_time_of_an_ad()
    {
        var button = SceneWorld.Builder.Build(SceneWorld.Templates.Read("helper", """
            <panel><UIShopItemHelper/><group name="mAdLabel"/><group name="mCoolTimeGroup"><label name="mCoolTime"/></group></panel>
            """)!).Get<UIShopItemHelper>()!;
        new ShopBuyMsg(AdGold).Send();
        button.SetInfo(GameTableManager.GetNullableData<ShopTable>(AdGold)!.Value, click: null);
        Pass(30);
        Assert.Equal((false, "09:30"), (button.mAdLabel!.Active, button.mCoolTime!.Text));
        Pass(571);
        Assert.Equal((true, false), (button.mAdLabel.Active, button.mCoolTimeGroup!.Active));
    }
}
