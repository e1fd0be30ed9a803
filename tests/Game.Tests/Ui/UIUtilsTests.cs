using System.Globalization;
using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Ui;

public sealed class UIUtilsTests : ContentWindowTest
{
    public UIUtilsTests() => Run.Of<TextAssets>().FromArchives = path => path switch
    {
        "tables/text_en.csv" => System.Text.Encoding.UTF8.GetBytes(
            "index,text\n1001000,d{0}\n1001001,h{0}\n1001002,m{0}\n1001003,soon\n1001035,D{0}\n1001036,H{0}\n1001037,M{0}\n"
            + "1001038,SOON\n1008013,now\n1008014,{0}m\n1008015,{0}h\n1008016,{0}d\n1200014,gold\n"),
        "tables/text_server_en.csv" => "index,text\n"u8.ToArray(),
        "tables/item.csv" => "index,name\n7,1200014\n"u8.ToArray(),
        _ => null,
    };

    private static void LoadTexts()
    {
        foreach (object? _ in GameTableManager.Instance.LoadLocailTable())
        {
        }

        GameTableManager.Instance.AddTable<ItemTable>("item.csv");
    }

    [Theory]
    [InlineData(86401, "d1", "D1", "1d", "d2")]
    [InlineData(86400, "h24", "H24", "24h", "24:00")]
    [InlineData(7199, "h1", "H1", "1h", "02:00")]
    [InlineData(3661, "h1", "H1", "1h", "01:02")]
    [InlineData(61, "m1", "M1", "1m", "00:02")]
    [InlineData(60, "soon", "SOON", "now", "soon")]
    [InlineData(-5, "soon", "SOON", "now", "soon")]
    public void Spans_are_told_in_their_largest_unit(long seconds, string oneLine, string twoLines, string ago, string challenge)
    {
        LoadTexts();
        Assert.Equal((oneLine, twoLines, ago, challenge), (UIUtils.GetRemainTime(seconds, true), UIUtils.GetRemainTime(seconds, false),
            UIUtils.GetLastTime(seconds), UIUtils.GetRemainTimeChallenge(seconds)));
    }

    [Theory]
    [InlineData(3599, "59:59", "59:59", "0D 00:59:59")]
    [InlineData(3600, "01:00:00", "60:00", "0D 01:00:00")]
    [InlineData(90061, "25:01:01", "1501:01", "1D 01:01:01")]
    public void Clocks(long time, string auto, string minutes, string days) => Assert.Equal((auto, minutes, days), (UIUtils.GetTimeStringAuto(time),
        UIUtils.GetTimeString(time, TimeStringType.LongTimePattern2), UIUtils.GetTimeString(time, TimeStringType.LongTimePattern4)));

    [Fact]
    public void Days_as_numbers()
    {
        Assert.Equal(new DateTime(2024, 2, 29), UIUtils.GetDateTimeFromIntDate(20240229));
        Assert.Equal(default, UIUtils.GetDateTimeFromIntDate(20230229));
        Assert.Equal((20240229, 202402), (UIUtils.DateConvertIntTime(new(2024, 2, 29)), UIUtils.DateConvertIntMonthTime(new(2024, 2, 29))));
        Assert.Equal([7, 1, 7, 6], new[] { 14, 15, 0, 6 }.Select(UIUtils.GetDayOfWeek));
    }

    [Fact]
    public void Counts_and_names()
    {
        LoadTexts();
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Assert.Equal(("gold x12,000", "", "gold x12000"),
            (UIUtils.GetItemNameQuantity(7, 12000), UIUtils.GetItemNameQuantity(8, 1), UIUtils.GetQuantityForX(1200014, 12000)));
        Assert.Equal((ItemType.GOODS, ItemType.NONE), (UIUtils.GetItemType(7), UIUtils.GetItemType(8)));
    }

    [Theory]
    [InlineData(null, "")]
    [InlineData("", "")]
    [InlineData("a b/ü~*", "a+b%2f%c3%bc%7e*")]
    public void Typed_texts_are_packed_for_addresses(string? typed, string encoded) =>
        Assert.Equal(encoded, System.Text.Encoding.ASCII.GetString(Convert.FromBase64String(UIUtils.GetURLEncoding(typed))));

    [Theory]
    [InlineData(1080, 1920, 0, 0, 0, 1)]
    [InlineData(1536, 2048, 180, 0, 1.3333f, 0)]
    [InlineData(1080, 2400, 0, 240, 0, 1.25f)]
    public void Screens_of_another_shape(float width, float height, float x, float y, float ratioX, float ratioY)
    {
        Assert.True(Vector2.Distance(new(x, y), UIUtils.GetStretchValue(width, height)) < 0.01f);
        Assert.True(Vector2.Distance(new(ratioX, ratioY), UIUtils.GetStretchRatio(width, height)) < 0.001f);
    }

    [Fact]
    public void A_delayed_call_outlives_its_window_and_never_comes_at_once()
    {
        int called = 0;
        SceneWorld.Clock.Scale = 0;
        UIUtils.DelayUnScaledTime(0, () => called++);
        UIUtils.DelayUnScaledTime(0.3f, () => called++);
        Assert.Equal(0, called);
        Seconds(0.1);
        Assert.Equal(1, called);
        Seconds(0.3);
        Assert.Equal(2, called);
    }

    [Theory]
    [InlineData(GoodsType.Advertisement, true)]
    [InlineData(GoodsType.Cash, true)]
    [InlineData(GoodsType.Gold, false)]
    public void Who_cannot_pay_is_told_what_is_missing(GoodsType goods, bool pays)
    {
        LoadTexts();
        Assert.Equal(pays, UIUtils.GoodsCheck(goods, 1000));
        Assert.Equal(pays ? null : "gold", Windows.FindUIWindow<UIWindowDialogCommon>(true)?.mDescription!.Text);
    }
}
