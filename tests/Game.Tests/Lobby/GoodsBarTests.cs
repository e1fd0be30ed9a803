using Brambello.Game.Account;
using Brambello.Game.Lobby;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Stage;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Lobby;

public sealed class GoodsBarTests : StageWindowTest
{
    private readonly UIWindowTopWidget bar;

    public GoodsBarTests()
    {
        DefineReal<UIWindowTopWidget>();
        Settings["heartUnlimit"] = "950001";
        Level(Rows, reds: 10);
        EnterWithWindows();
        SetAmount(GoodsType.Gold, 995);
        SetAmount(GoodsType.Diamond, 100);
        UIWindowTopWidget.CreateTopWidgetUI([1, 1, 1]);
        bar = Shown<UIWindowTopWidget>();
    }

    private static void SetAmount(GoodsType goods, long amount)
    {
        long owned = goods == GoodsType.Gold ? Store.Purse.GetGoldCount() : Store.Purse.GetDiamondCount();
        Store.Items.AddItem((int)goods, amount - owned);
        UIEvent.Invoke<EventGoodsChange>();
    }

    private string GoldAfter(double seconds)
    {
        SceneWorld.Frame(seconds);
        return bar.mGold!.Text;
    }

    [Fact]
    public void Amounts_count_up_from_the_number_that_is_shown()
    {
        GameAccountManager.Instance.mLoginSession = true;
        SetAmount(GoodsType.Gold, 1000);
        Assert.Equal(["997", "1,000"], [GoldAfter(0.075), GoldAfter(0.075)]);

        SetAmount(GoodsType.Gold, 1100);
        SetAmount(GoodsType.Diamond, 250);
        Assert.Equal(("1,050", "175"), (GoldAfter(0.15), bar.mDiamond!.Text));

        SetAmount(GoodsType.Gold, 1300);
        Assert.Equal(["1,175", "1,300"], [GoldAfter(0.15), GoldAfter(0.15)]);
    }

    [Fact]
    public void Without_a_session_the_new_amount_stands_there_at_once()
    {
        SetAmount(GoodsType.Gold, 5000);
        Assert.Equal("5,000", bar.mGold!.Text);
    }

    [Fact]
    public void Hearts_come_back_while_it_is_looked_at()
    {
        Assert.Equal(("5", "Full"), (bar.mHeartCountLabel!.Text, bar.mTime!.Text));
        Store.Items.AddItem((int)GoodsType.Heart, -1);
        Frames(1);
        Assert.Equal("4", bar.mHeartCountLabel.Text);
        Assert.Matches("^(30:00|29:5[0-9])$", bar.mTime.Text);
    }

    [Fact]
    public void Unlimited_hearts_show_their_time_in_place_of_a_count()
    {
        Store.Items.AddItem(950001, 3);
        Frames(1);
        Assert.Equal((false, false, true), (bar.mHeartCountLabel!.Node.Active, bar.mHeartIcon!.Active, bar.mHeartPeriodIcon!.Active));
        Assert.Matches("^01:(30:00|29:5[0-9])$", bar.mTime!.Text);
    }

    [Theory]
    [InlineData(new[] { 0, 1, 0, 1 }, new[] { false, true, false })]
    [InlineData(new[] { 1 }, new[] { true, false, false })]
    [InlineData(null, new[] { false, false, false })]
    public void Only_the_goods_that_are_asked_for_are_shown(int[]? asked, bool[] shown)
    {
        UIWindowTopWidget.CreateTopWidgetUI(asked);
        Assert.Equal(shown, bar.mObjects.Select(static one => one!.Active));
    }
}
