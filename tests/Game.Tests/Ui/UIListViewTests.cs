using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Ui;

/// <summary>A view 760 x 870 over rows of 704 x 166 with 8 between them: five fit in, seven cells make the list.</summary>
public sealed class UIListViewTests : GameTest
{
    private readonly List<int> filled = [];
    private Node cells = null!;

    private UIListView Open(int entries, string list = "", string move = "vertical", string row = "704,166")
    {
        Define("list", $"""
            <panel>
              <scroll name="scroll" size="760,870" soft="0,12" move="{move}">
                <UIListView mItem="row" mItemPadding="8,8" {list}/>
                <group name="row" size="{row}" block="true"/>
              </scroll>
            </panel>
            """);
        OpenAssets();
        SceneWorld.AddRoot("camera").Add<Camera>();

        var view = SceneWorld.Builder.Build("list")!.GetBelow<UIListView>()!;
        Assert.Empty(Problems);
        cells = view.Node;
        view.OnUpdateItem = (index, _) => filled.Add(index);
        view.Init(0, 0, entries, forceItemSize: false);

        return view;
    }

    /// <summary>The shown cells as "entry@y" in the order of their entries.</summary>
    private string Shown(bool horizontal = false)
    {
        var shown = new SortedDictionary<int, float>();
        foreach (var cell in cells.Children)
            if (cell.Active)
                shown.Add(int.Parse(cell.Name), horizontal ? cell.LocalPosition.X : cell.LocalPosition.Y);
        return string.Join(' ', shown.Select(pair => $"{pair.Key}@{pair.Value}"));
    }

    private void DragTo(float y)
    {
        SceneWorld.Input.Move(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, y)));
        Frames(1);
    }

    [Fact]
    public void Cells_that_leave_the_view_come_in_again_below_for_the_next_entries()
    {
        Open(20);
        Assert.Equal("0@348 1@174 2@0 3@-174 4@-348 5@-522 6@-696", Shown());
        filled.Clear();
        int objects = cells.ChildCount;

        SceneWorld.Input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, -200)));
        Frames(1);
        DragTo(40);
        Assert.Empty(filled);
        DragTo(100);
        Assert.Equal([7], filled);
        Assert.EndsWith("7@-870", Shown());
        DragTo(300);
        Assert.Equal([7, 8], filled);
        Assert.Equal("2@0 3@-174 4@-348 5@-522 6@-696 7@-870 8@-1044", Shown());

        for (int i = 0; i < 40; i++)
            DragTo(300 + 100 * i); // far beyond the end
        Assert.EndsWith("18@-2784 19@-2958", Shown());
        SceneWorld.Input.Release(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 4200)));
        Seconds(3);
        var view = cells.Get<Panel>()!.FinalClip;
        Assert.Equal(-2958 - 83, view.Y - view.W / 2, 1f);
        Assert.Equal(objects, cells.ChildCount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_view_that_grows_with_the_screen_is_filled(bool whileClosed)
    {
        var view = Open(40);
        var window = view.Node.Parent!;
        window.Active = false;
        window.Add<UIRatioScreenStretch>().Add("scroll", view.Node);
        window.Active = true;
        Frames(1);
        window.Active = !whileClosed;
        SceneWorld.Screen.Resize(1080, 2400);
        Frames(1);
        window.Active = true;
        Assert.StartsWith("0@588 ", Shown());
        Assert.EndsWith(" 9@-978", Shown());
    }

    [Fact]
    public void A_list_that_fits_its_view_is_not_dragged()
    {
        var list = Open(3);
        Assert.Equal("0@348 1@174 2@0", Shown());
        var at = cells.LocalPosition;
        SceneWorld.Input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 100)));
        Frames(1);
        DragTo(300);
        Assert.Equal(at, cells.LocalPosition);
        list.SetItemCount(6, refresh: true);
        Assert.True(list.mScrollView.Enabled);
        list.SetItemCount(0, refresh: true);
        Assert.Equal(("", 0), (Shown(), list.GetContentsSize()));
    }

    [Theory]
    [InlineData(0, false, 0, 435)]
    [InlineData(9, false, 9, 435)]
    [InlineData(19, false, 15, 435)]
    [InlineData(1, true, 15, 435)]
    [InlineData(20, true, 0, 435)]
    public void A_jump_brings_an_entry_to_the_top_as_far_as_the_list_is_long_enough(int focus, bool backwards, int first, float top)
    {
        var list = Open(20);
        list.SetFocusImmediate(focus, backwards);
        Frames(1);
        var cell = list.GetItemObject(first)!;
        Assert.True(cell.Active);
        Assert.Equal(top, cell.Position.Y + 83, 8.1f);
        Assert.True(list.GetItemObject(first + 4)!.Active);
        if (first > 0)
            Assert.Equal(first - 1, int.Parse(list.GetItemObject(first - 1)!.Name));
    }

    [Theory]
    [InlineData(18, "13@-1914 14@-2088 15@-2262 16@-2436 17@-2610")]
    [InlineData(5, "0@348 1@174 2@0 3@-174 4@-348")]
    public void A_list_that_became_shorter_shows_its_new_end(int entries, string last)
    {
        var list = Open(40);
        list.SetFocusImmediate(39, false);
        list.SetItemCount(entries, refresh: true);
        Assert.EndsWith(last, Shown());
        Assert.Equal(-435, list.GetItemObject(entries - 1)!.Position.Y - 83, 8.1f);
    }

    [Fact]
    public void A_list_without_a_cell_to_copy_stays_empty()
    {
        var list = Open(5);
        list.mItem = null;
        list.Init(0, 0, 5, forceItemSize: false);
        list.SetItemCount(8, refresh: true);
        list.SetFocusImmediate(3, false);
        list.Reset();
        Frames(1);
        Assert.Equal("", Shown());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Entries_of_a_horizontal_list_run_down_its_columns()
    {
        var list = Open(9, move: "horizontal", row: "300,400");
        Assert.Equal((8, 5 * 308), (list.ScrollShowMaxItemCount(), list.GetContentsSize()));
        Assert.Equal("0@-226 1@-226 2@82 3@82 4@390 5@390 6@698 7@698", Shown(horizontal: true));
        Assert.True(list.GetItemObject(0)!.LocalPosition.Y > list.GetItemObject(1)!.LocalPosition.Y);
    }

    [Fact]
    public void The_bar_shows_where_the_view_stands()
    {
        var list = Open(20);
        var bar = SceneWorld.AddRoot("bar").Add<ScrollBar>();
        list.mScrollbar = bar;
        list.SetFocusImmediate(0, false);
        Assert.Equal(0, bar.Value, 0.01f);
        Assert.Equal(0.25f, bar.BarSize, 0.01f);
        list.SetFocusImmediate(19, false);
        Assert.Equal(1, bar.Value, 0.01f);
    }

    [Fact]
    public void A_quick_swipe_turns_one_page()
    {
        var list = Open(20, row: "704,800");
        var centre = cells.Add<UICustomListViewCenterOnChild>();
        (centre.mListView, centre.nextPageThreshold) = (list, 50);
        Seconds(2);
        Assert.Equal("0", centre.Centred!.Name);
        SceneWorld.Input.Press(Input.Mouse, SceneWorld.Screen.ToPixels(default));
        Frames(1);
        DragTo(60);
        Frames(30); // no momentum is left
        SceneWorld.Input.Release(Input.Mouse, SceneWorld.Screen.ToPixels(new(0, 60)));
        Seconds(3);
        Assert.Equal("1", centre.Centred!.Name);
        Assert.Equal(0, centre.Centred.Position.Y, 1f);
    }
}
