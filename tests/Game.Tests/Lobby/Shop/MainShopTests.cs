using Brambello.Engine.Scenes;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Lobby.Shop;

public sealed class MainShopTests : ShopTest
{
    public MainShopTests()
    {
        ShopWindows.CreateShopUI();
        Settle();
    }

    private static UIShopItemBase Cell(int row) => Cell<UIWindowShop>(row);

    private void Buy(int row)
    {
        Cell(row).OnPriceButtonClick();
        Shown<UIShopBuyPopup>().OnConfirmClick();
        Settle();
    }

    [Fact]
    public void Every_row_has_one_cell_that_shows_what_it_gives()
    {
        var cells = Shown<UIWindowShop>().Node.GetAllBelow<UIShopItemBase>(hiddenToo: false);
        Assert.Equal([AdDiamonds, DailyGold, AdGold, 4, Bag], cells.Select(cell => cell.mTable.index).Order());

        var gold = (UIScrollItemGoods)Cell(DailyGold);
        Assert.Equal(("100+10", "30"), (gold.mBuyItemInfo.mCountLabels[0].Text, gold.mPerchaseGroup!.mPrice!.Text));
        Assert.Same(SceneWorld.Assets.Atlas("costs")!.Find("6"), gold.mPerchaseGroup.mPriceIcon!.ShownSprite);

        var bag = (UIScrollItemShopPackage)Cell(Bag);
        Assert.Equal(Text(2950503), bag.mPackageInfo.mTitle!.Text);
        Assert.Same(bag.Node, bag.mPackageInfo.Node);
    }

    [Fact]
    public void Two_quick_confirmations_buy_once()
    {
        Cell(DailyGold).OnPriceButtonClick();
        var popup = Shown<UIShopBuyPopup>();
        popup.OnConfirmClick();
        popup.OnConfirmClick();
        Assert.Equal((40, 110), (Count(Diamond), Count(Gold)));
        Assert.Equal(Text(1004023), Toast);
    }

    [Fact]
    public void A_daily_row_sells_out_and_comes_back_at_midnight_in_the_open_shop()
    {
        Buy(DailyGold);
        Buy(DailyGold);
        Assert.Equal(ShopButtonType.SOLD_OUT, Cell(DailyGold).mPriceButtonType);
        Assert.Equal(UIUtils.StringFormat(1004006, 0, 2), Cell(DailyGold).mLimitTimeGroup!.mLimit!.Text);

        Cell(DailyGold).OnPriceButtonClick();
        Assert.Equal($"{Text(1004020)}\n{UIUtils.StringFormat(1001001, 12)}", ConfirmDialog());
        Assert.Equal((10, 220), (Count(Diamond), Count(Gold)));

        Pass(12 * 3600 + 1);
        Assert.Equal(ShopButtonType.PERCHASE, Cell(DailyGold).mPriceButtonType);
    }

    [Fact]
    public void A_row_that_cannot_be_paid_says_why_and_changes_nothing()
    {
        Cell(4).OnPriceButtonClick();
        Assert.Equal(Text(1200016), ConfirmDialog());
        Assert.Equal((70, 0), (Count(Diamond), Count(Gold)));
        Assert.False(IsShown<UIShopBuyPopup>());
        Assert.True(IsShown<UIWindowShop>());
    }

    [Fact]
    public void An_ad_row_pays_once_and_returns_by_itself_after_its_cool_time()
    {
        Cell(AdGold).OnPriceButtonClick();
        Cell(AdDiamonds).OnPriceButtonClick();
        Assert.Equal(0, Count(Gold));
        Shown<UIAdLoadingPopup>().OnClose();
        Settle();
        Assert.Equal((70, 50), (Count(Diamond), Count(Gold)));
        Assert.Equal("10:00", Cell(AdGold).mCoolTimerGroup!.mCoolTime!.Text);

        Cell(AdGold).OnPriceButtonClick();
        Assert.False(IsShown<UIAdLoadingPopup>());
        Pass(599);
        Assert.Equal("00:01", Cell(AdGold).mCoolTimerGroup!.mCoolTime!.Text);
        Pass(1);
        Assert.Equal(ShopButtonType.AD, Cell(AdGold).mPriceButtonType);
    }

    [Fact]
    public void A_package_grants_and_lists_what_it_holds()
    {
        Buy(Bag);
        var contents = PackageContents.Of(Bag);
        Assert.Equal(contents, Shown<UIRewardTallPopUp>().mRewardDataList);
        Assert.Equal((30, contents.Single(item => item.itemId == Gold).quantity), (Count(Diamond), Count(Gold)));
        Assert.False(IsShown<UIShopBuyPopup>());
    }

    [Fact]
    public void A_running_countdown_allocates_nothing_between_its_seconds()
    {
        Assert.True(new ShopBuyMsg(AdDiamonds).Send());
        Shown<UIWindowShop>().Refresh();
        Seconds(6);
        Assert.Equal(ShopButtonType.COOLTIME, Cell(AdDiamonds).mPriceButtonType);
        Assert.Equal(0, Allocation.Of(() => Frames(10)));
    }
}
