using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tests.Ui;

public sealed class UIExtensionTests : GameTest
{
    private static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    [Theory]
    [InlineData(2, "001")]
    [InlineData(-1, "000")]
    [InlineData(0, "100")]
    public void One_object_of_a_group_is_shown(int index, string shown)
    {
        Node?[] group = [SceneWorld.AddRoot("a"), SceneWorld.AddRoot("b"), SceneWorld.AddRoot("c"), null];
        group.ShowGroupArrayObject(index);
        Assert.Equal(shown, string.Concat(group.OfType<Node>().Select(node => node.Active ? '1' : '0')));
    }

    [Fact]
    public void A_disabled_button_is_grey_but_for_the_given_pictures()
    {
        var button = AddButton();
        var (icon, badge) = (AddSprite(button.Node, "icon"), AddSprite(button.Node, "badge"));
        badge.Node.Active = false;
        button.SetButtonEnable(false, ["icon"]);
        Assert.Equal((Color.White, grey), (icon.Color, badge.Color));
        Assert.Equal((ButtonState.Disabled, false), (button.State, button.Get<TouchArea>()!.Enabled));
        button.Node.SetButtonEnable(true);
        Assert.Equal((ButtonState.Normal, true), (button.State, button.Get<TouchArea>()!.Enabled));
        Assert.Equal(grey, badge.Color);
    }

    [Fact]
    public void A_button_may_show_by_its_picture_that_it_takes_no_clicks()
    {
        var button = AddButton();
        button.SetButtonEnable_image(false, "on", "off");
        Assert.Equal(("off", Color.White, false), (button.Get<AtlasSprite>()!.SpriteName, button.Get<AtlasSprite>()!.Color, button.IsEnabled));
        button.SetButtonEnable_image(true, "on", "off");
        Assert.Equal(("on", true), (button.Get<AtlasSprite>()!.SpriteName, button.IsEnabled));
    }

    [Fact]
    public void A_click_calls_only_the_latest_handler()
    {
        var button = AddButton();
        var calls = new List<string>();
        button.OnClickEvent(() => calls.Add("first"));
        button.OnClickEvent(() => calls.Add("second"));
        button.OnClick();
        button.OnClickEvent(null);
        button.OnClick();
        Assert.Equal(["second"], calls);
        Assert.Empty(Errors);
    }

    /// <summary>A view from -150 to 150 over content that reaches from -150 to 850.</summary>
    [Theory]
    [InlineData(100, true, -250)]
    [InlineData(800, true, -850)]
    [InlineData(-150, true, -150)]
    [InlineData(800, false, -950)]
    public void A_list_scrolls_to_a_point_as_far_as_its_content_allows(float target, bool constrain, float contentStart)
    {
        var panel = SceneWorld.AddRoot("list").Add<Panel>();
        (panel.Clipping, panel.BaseClip) = (Clipping.Hard, new(0, 0, 300, 300));
        var view = panel.Node.Add<ScrollView>();
        view.Movement = Movement.Horizontal;
        var content = panel.Node.AddChild("content").Add<Area>();
        (content.Size, content.Node.LocalPosition) = (new(1000, 100), new(350, 0, 0));
        int finished = 0;

        Scroll(isImmediately: true);
        Assert.Equal((contentStart, 1), (content.WorldCorners.BottomLeft.X, finished));
        view.MoveContent(-new System.Numerics.Vector2(view.Node.LocalPosition.X, 0));
        Scroll(isImmediately: false);
        Assert.Equal(1, finished);
        Seconds(3);
        Assert.Equal((contentStart, 2), (content.WorldCorners.BottomLeft.X, finished));

        void Scroll(bool isImmediately)
        {
            if (constrain)
                view.ScrollToTarget(new(target, 0, 0), isImmediately, () => finished++);
            else
                view.ScrollToTargetDontConstrain(new(target, 0, 0), isImmediately, () => finished++);
        }
    }

    private Button AddButton()
    {
        var sprite = AddSprite(SceneWorld.AddRoot("window").Add<Panel>().Node, "on");
        sprite.Node.Add<TouchArea>().FollowsWidget = true;
        return sprite.Node.Add<Button>();
    }

    private static AtlasSprite AddSprite(Node parent, string name)
    {
        var sprite = parent.AddChild(name).Add<AtlasSprite>();
        sprite.SpriteName = name;
        return sprite;
    }
}
