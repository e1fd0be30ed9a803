using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Lobby;

/// <summary>Who clicks twice where once is enough neither pays nor undoes anything.</summary>
public sealed class DoubleClickTests : LobbyWindowTest
{
    private void DoubleClick(int x, int y, double pause) => Play(FormattableString.Invariant($"tap {x},{y}\nwait {pause}\ntap {x},{y}\nwait 1"));

    [Theory]
    [InlineData(0.05)]
    [InlineData(0.2)]
    public void On_a_price_it_asks_before_anything_is_bought(double pause)
    {
        Play("won 40\ntap btn_shop\nwait 1\nwheel -5 mListView\nwait 1");
        long diamonds = Count((int)GoodsType.Diamond);
        DoubleClick(341, 1276, pause);
        Assert.Equal(diamonds, Count((int)GoodsType.Diamond));
        Play("tap btn_buy\nwait 1");
        Assert.Equal(diamonds - 20, Count((int)GoodsType.Diamond));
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
        TutorialManager.Instance.IsOff = false;
        Play("tap btn_stage\nuntil TutorialStep4\nwait 1");
        for (int taps = 0; taps < 10 && SceneWorld.Find("btn_spot") is null; taps++)
            Play("tap 540,900\nwait 1");
        DoubleClick(310, 1060, pause);
        Assert.Null(Shown<TutorialStep4>());
        Assert.NotNull(SceneWorld.Find("mObjCheck"));
    }
}
