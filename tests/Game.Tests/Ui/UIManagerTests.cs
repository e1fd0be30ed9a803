using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Ui;

public sealed class UIManagerTests : GameTest
{
    public abstract class Window : UIBaseWindow
    {
        public List<string> Told { get; } = [];
        public bool TakesBackKey { get; set; }

        public override void SetInfo(IUIInfoData? data)
        {
            base.SetInfo(data);
            Told.Add(data?.ToString() ?? "nothing");
        }

        public override bool OnKeyEscapeExcute()
        {
            Told.Add("back");
            return TakesBackKey;
        }

        public override bool IsKeyEscapeExcute() => TakesBackKey;
    }

    public sealed class Big : Window;
    public sealed class Small : Window;
    public sealed class Message : Window;
    public sealed class Unlisted : Window;

    private sealed record Data(string Text) : IUIInfoData
    {
        public override string ToString() => Text;
    }

    public UIManagerTests()
    {
        Define<Big>(content: "<panel name=\"front\"/>");
        Define<Small>();
        Define<Message>("layer=\"Top\" band=\"Front\"");
        Begin();
    }

    private static (SortingLayer Layer, int Order, int Depth) PlaceOf(Panel panel) => (panel.SortingLayer, panel.SortingOrder, panel.Depth);

    private static (int, int)[] Orders(params UIBaseWindow[] windows) => [.. windows.Select(w => (w.mPanel!.SortingOrder, w.mPanel.Depth))];

    [Fact]
    public void Windows_lie_in_the_order_of_their_opening()
    {
        var big = Windows.OpenModalWindow<Big>()!;
        var small = Windows.OpenModalWindow<Small>()!;
        Assert.Equal((SortingLayer.Middle, 1, 2001), PlaceOf(big.mPanel!));
        Assert.Equal((SortingLayer.Middle, 2, 2002), PlaceOf(Assert.Single(big.mChildPanel)));
        Assert.Equal((SortingLayer.Middle, 3, 2003), PlaceOf(small.mPanel!));
        Assert.Equal((SortingLayer.Top, 900, 3900), PlaceOf(Windows.OpenModalWindow<Message>()!.mPanel!));

        big.Close();
        Assert.Equal([(1, 2001)], Orders(small));
        Assert.Same(big, Windows.OpenModalWindow<Big>());
        Assert.Equal([(1, 2001), (2, 2002)], Orders(small, big));
        Assert.Equal(3, big.mChildPanel[0].SortingOrder);
        Assert.Empty(Problems);
    }

    [Fact]
    public void An_opener_can_ask_for_another_place()
    {
        var small = Windows.OpenModalWindow<Small>(null, SortingLayerType.Top, LayerInOrderType.Front)!;
        Assert.Equal((SortingLayer.Top, 900, 3900), PlaceOf(small.mPanel!));
        Assert.Equal("Top", small.Node.Parent!.Name);
        small.Close();
        Assert.Equal((SortingLayer.Middle, 1, 2001), PlaceOf(Windows.OpenModalWindow<Small>()!.mPanel!));
    }

    [Fact]
    public void A_modal_window_that_is_shown_comes_to_the_front_with_new_data()
    {
        int hidden = 0;
        var small = Windows.OpenModalWindow<Small>(new Data("first"))!;
        small.SetCloseCallBack(() => hidden++);
        small.SetInActiveCallBack(() => hidden++);
        var big = Windows.OpenModalWindow<Big>()!;

        Assert.Same(small, Windows.OpenModalWindow<Small>(new Data("second")));
        Assert.Equal(["first", "second"], small.Told);
        Assert.Equal([(1, 2001), (3, 2003)], Orders(big, small));
        Assert.Equal(0, hidden);
    }

    [Fact]
    public void Modeless_windows_are_shown_side_by_side_and_used_again_when_hidden()
    {
        var first = Windows.OpenModelessWindow<Small>()!;
        var second = Windows.OpenModelessWindow<Small>()!;
        Assert.NotSame(first, second);
        Assert.Same(first, Windows.FindUIWindow<Small>(true));
        Assert.Same(second, Windows.FindUIWindow<Small>(true, w => w != first));

        first.Close();
        Assert.Same(second, Windows.FindUIWindow<Small>(true));
        Assert.Same(first, Windows.FindUIWindow<Small>(false));
        Assert.Same(first, Windows.OpenModelessWindow<Small>());
    }

    [Fact]
    public void What_has_no_template_is_not_opened()
    {
        bool opened = false;
        Assert.Null(Windows.OpenModalWindow<Unlisted>(successCallback: () => opened = true));
        Windows.mResource.Add(nameof(Unlisted), 29999);
        Assert.Null(Windows.OpenModalWindow<Unlisted>(successCallback: () => opened = true));
        Assert.False(opened);
    }

    [Fact]
    public void Leaving_a_scene_destroys_all_but_what_lies_on_top()
    {
        var big = Windows.OpenModalWindow<Big>()!;
        var message = Windows.OpenModalWindow<Message>()!;
        big.SetCloseCallBack(() => Assert.Fail("It was not closed."));
        Windows.RemoveUISubTopLayer();
        SceneWorld.Scenes.LoadNow("Big"); // any template will do
        Frames(1);

        Assert.True(big.Destroyed);
        Assert.Null(Windows.FindUIWindow<Big>(false));
        Assert.True(message.Node.Shown);
        Assert.Same(message, Windows.OpenModalWindow<Message>());
        Assert.NotSame(big, Windows.OpenModalWindow<Big>());
    }

    [Fact]
    public void A_restart_hides_the_lower_layers_without_a_word()
    {
        var big = Windows.OpenModalWindow<Big>()!;
        var message = Windows.OpenModalWindow<Message>()!;
        big.SetInActiveCallBack(() => Assert.Fail("Nobody is to be told."));
        Windows.InActiveWindowSubTopLayer();
        Assert.Equal((false, true), (big.Node.Active, message.Node.Active));
        Assert.Equal([(1, 2001)], Orders(Windows.OpenModalWindow<Small>()!));
    }

    [Fact]
    public void The_back_key_asks_from_the_top_down_until_one_takes_it()
    {
        var big = Windows.OpenModalWindow<Big>()!;
        var small = Windows.OpenModalWindow<Small>()!;
        var message = Windows.OpenModalWindow<Message>()!;
        small.TakesBackKey = true;
        Assert.Same(small, Windows.GetTopUI());

        UIEvent.Invoke<EventEscape>();
        Assert.Equal(["nothing", "back"], message.Told);
        Assert.Equal(["nothing", "back"], small.Told);
        Assert.Equal(["nothing"], big.Told);

        SceneWorld.Touches.Locked = true;
        UIEvent.Invoke<EventEscape>();
        Assert.Equal(["nothing", "back"], message.Told);
    }

    [Fact]
    public void A_window_that_stands_in_a_scene_finds_its_place_by_itself()
    {
        var placed = SceneWorld.Builder.Build(nameof(Small))!.Get<Small>()!;
        Windows.OpenModalWindow<Big>();
        Frames(1);
        Assert.Equal((SortingLayer.Middle, 3, 2003), PlaceOf(placed.mPanel!));
        Assert.Equal(["nothing"], placed.Told);
        Assert.Same(placed, Windows.FindUIWindow<Small>(true));
    }

    [Fact]
    public void Windows_that_ended_with_their_scene_leave_no_gap_in_the_order()
    {
        for (int i = 0; i < 3; i++)
        {
            var placed = SceneWorld.Builder.Build(nameof(Small))!.Get<Small>()!;
            Frames(1);
            Assert.Equal((SortingLayer.Middle, 1, 2001), PlaceOf(placed.mPanel!));
            placed.Node.Destroy();
            Frames(1);
        }

        var below = SceneWorld.Builder.Build(nameof(Small))!;
        Frames(1);
        var big = Windows.OpenModalWindow<Big>()!;
        below.Destroy();
        Frames(1);
        Assert.Equal([(1, 2001), (3, 2003)], Orders(big, Windows.OpenModalWindow<Small>()!));
    }

    [Fact]
    public void Windows_are_made_in_advance_once_and_stay_hidden()
    {
        var row = Windows.mResource.GetTemplateData(typeof(Small))!;
        Windows.PreLoading(row);
        Windows.PreLoading(row);
        var small = Windows.FindUIWindow<Small>(false)!;
        Assert.Equal((false, "Middle"), (small.Node.Active, small.Node.Parent!.Name));
        Assert.Equal(1, small.Node.Parent.ChildCount);
        Assert.Same(small, Windows.OpenModalWindow<Small>());
    }

    [Fact]
    public void The_goods_bar_follows_the_top_window()
    {
        var shown = new List<int[]?>();
        Windows.CreateTopWidgetUI = shown.Add;
        BuiltIn["tables/widget_switch.csv"] = "index,lobbyUi,widgetList,templateName\n1,0,\"{1,0}\",Big\n2,0,\"{0,1}\",Small\n";
        GameTableManager.Instance.AddTableFromResources<GoodsShowWidgetTable>("widget_switch.csv");
        GameTableManager.Instance.WrapWidgetSwitchTable();

        Windows.OpenModalWindow<Big>(successCallback: () => Windows.FindUIWindow<Big>(true)!.TakesBackKey = true);
        var small = Windows.OpenModalWindow<Small>()!;
        small.TakesBackKey = true;
        Windows.SendTopWidgetSendEvent();
        small.Close();
        Assert.Equal([[1, 0], [0, 1], [1, 0]], shown);
    }
}
