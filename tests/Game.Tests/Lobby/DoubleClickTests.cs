using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Lobby;

/// <summary>Who clicks twice where once is enough neither pays nor undoes anything.</summary>
public sealed class DoubleClickTests : LobbyWindowTest
{
    private void DoubleClick(int x, int y, double pause) => Play(FormattableString.Invariant($"tap {x},{y}\nwait {pause}\ntap {x},{y}\nwait 1"));

    /// <summary>The button that buys comes to lie right under the pointer, as it does for some offers.</summary>
    [Theory]
    [InlineData(0.05)]
    [InlineData(0.2)]
    public void On_a_price_it_asks_before_anything_is_bought(double pause)
    {
        var pile = GameTableManager.Instance.FindTable<ShopTable>()!
            .First(static row => row is { itemId: (int)GoodsType.Gold, moneyType: (int)GoodsType.Diamond });
        Play("won 40\ntap btn_shop\nwait 1");
        Shown<UIWindowShop>()!.ShowOffer(pile.index);
        Play("wait 1");
        var offer = Shown<UIWindowShop>()!.Node.GetAllBelow<UIScrollItemGoods>().Single(cell => cell.mTable.index == pile.index);
        var price = offer.mPerchaseGroup!.Node.Position;
        offer.OnPriceButtonClick();
        Play("wait 1");
        SceneWorld.Find("btn_buy")!.Position = price;
        Close<UIShopBuyPopup>();

        var at = UIRootDontDestory.GetUIMainCamera()!.ToScreenPoint(price);
        long diamonds = Count((int)GoodsType.Diamond);
        DoubleClick(540 + (int)at.X, 960 - (int)at.Y, pause);
        Assert.Equal(diamonds, Count((int)GoodsType.Diamond));
        Play("tap btn_buy\nwait 1");
        Assert.Equal(diamonds - pile.price, Count((int)GoodsType.Diamond));
        Assert.Null(Shown<UIShopBuyPopup>());
    }

    [Fact]
    public void On_the_hammer_it_shows_what_would_be_built()
    {
        Play("won 40\nwait 1");
        DoubleClick(150, 1760, pause: 0.1);
        Assert.NotNull(SceneWorld.Find("mNaviActionGroupObject"));
        Assert.Equal(313001, Store.Worlds.GetCurrentWorldData()!.world.navi);
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(0.2)]
    public void In_the_tutorial_of_the_items_it_ticks_the_item(double pause)
    {
        Play("won 6");
        Store.Items.AddItem(StageItems.ThreeMoves, 1);
        TutorialManager.Instance.IsOff = false;
        Play("tap btn_stage\nuntil TutorialStep4\nwait 1");
        for (int taps = 0; taps < 10 && SceneWorld.Find("btn_spot") is null; taps++)
            Play("tap 540,900\nwait 1");
        DoubleClick(310, 1060, pause);
        Assert.Null(Shown<TutorialStep4>());
        Assert.NotNull(SceneWorld.Find("mObjCheck"));
    }
}
