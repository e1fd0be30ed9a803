using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Flow;

public sealed class TemplateElementTests : GameTest
{
    public class Shop : UIBaseWindow
    {
        public UICustomLabel? mTitle;
        public UILocailLabel? mPlain;
        public UICustomBadgeButton? mMail;
        public Node? mAlarmBadge, mOfflineBadge;
        public int Bought { get; private set; }

        [Operation]
        public void OnBuy(int row) => Bought = row == 0 ? throw new InvalidOperationException("Nothing to buy.") : row;
    }

    public sealed class Cover : UIBaseWindow;

    private Shop Open(string content)
    {
        Define<Shop>(content: content);
        Define<Cover>("layer=\"Top\"", """<group name="all" size="1080,1920" block="true"/>""");
        BuiltIn["tables/text_system_en.csv"] = "index,text\n100000001,Shop\n";
        BuiltIn["tables/text_system_kr.csv"] = "index,text\n100000001,Laden\n";
        GameTableManager.Instance.LoadBuiltInTextTable();
        Begin();
        return Windows.OpenModalWindow<Shop>()!;
    }

    [Fact]
    public void A_text_id_follows_the_language_also_while_its_window_is_hidden()
    {
        var shop = Open("""<label name="mTitle" text="100000001"/><label name="mPlain" text="=as it is"/>""");
        Assert.Equal(("Shop", "as it is"), (shop.mTitle!.Text, shop.mPlain!.Text));
        shop.Close();
        LocailManager.Instance.ChangeLanguage(LanguageType.Korean, false);
        GameTableManager.Instance.LoadReourceLocailTable();
        UIEvent.Invoke<EventLangueChange>();
        Assert.Equal(("Laden", "as it is"), (shop.mTitle.Text, shop.mPlain.Text));
        Assert.Empty(Problems);
    }

    [Fact]
    public void A_window_takes_its_own_settings()
    {
        Define<Cover>("""layer="Top" mCloseDestory="true" size="200,100" clip="true" """);
        Begin();
        var cover = Windows.OpenModalWindow<Cover>()!;
        Assert.True(cover.mCloseDestory);
        Assert.Equal(200, cover.mPanel!.BaseClip.Z);
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_button_gives_way_under_a_finger_and_comes_back_to_its_size(bool hidden)
    {
        var button = Open("""<button name="press" size="100,100" scale="0.8" click="OnBuy(1)"><UIPressScale/></button>""").Node.Find("press")!;
        var finger = SceneWorld.Screen.ToPixels(default);
        for (int touch = 0; touch < 3; touch++) // each begins before the last one has sprung back
        {
            SceneWorld.Input.Press(Input.Mouse, finger);
            Seconds(0.04);
            Assert.InRange(button.LocalScale.X, 0.7f, 0.78f);
            if (hidden)
                button.Active = false;
            SceneWorld.Input.Release(Input.Mouse, finger);
            Frames(2);
            button.Active = true;
        }

        Seconds(0.5);
        Assert.Equal(0.8f, button.LocalScale.X, 0.001f);
    }

    [Fact]
    public void A_button_works_after_another_one_failed_and_not_below_a_higher_layer()
    {
        var shop = Open("""<button size="100,100" at="0,200" click="OnBuy(0)"/><button size="100,100" click="OnBuy(7)"/>""");
        Tap(0, 200);
        Assert.Single(Errors);
        Tap(0, 0);
        Assert.Equal(7, shop.Bought);

        Tap(0, 200);
        shop = Windows.OpenModalWindow<Shop>(null, SortingLayerType.Middle, LayerInOrderType.Front)!;
        Windows.OpenModalWindow<Cover>();
        int errors = Errors.Count();
        Tap(0, 200);
        Assert.Equal(errors, Errors.Count());
        Assert.Empty(Problems);
    }

    [Fact]
    public void A_badge_button_that_needs_the_server_does_nothing_without()
    {
        var shop = Open("""
            <button name="mMail" size="100,100" click="OnBuy(7)">
              <UICustomBadgeButton/><group name="mAlarmBadge"/><group name="mOfflineBadge"/>
            </button>
            """);
        var mail = shop.mMail!;
        bool[] Badges() => [mail.mAlarmBadge!.Active, mail.mOfflineBadge!.Active];

        mail.SetAlarm(true);
        Assert.Equal([false, true], Badges());
        Tap(0, 0);
        Assert.Equal(0, shop.Bought);
        mail.SetOffline(false);
        Assert.Equal([true, false], Badges());
        Tap(0, 0);
        Assert.Equal(7, shop.Bought);
        UIEvent.Invoke<EventLocalMode>();
        Assert.Equal([false, true], Badges());
    }

    [Fact]
    public void Parts_of_a_window_follow_the_shape_of_the_screen()
    {
        SceneWorld.Screen.Resize(1536, 2048);
        var shop = Open("""
            <group name="wide" size="300,100" stretch="width"/>
            <group name="left" at="-500,0" stretch="left"/>
            <panel name="list" size="800,900" clip="true" at="0,20" stretch="scrollBottom"/>
            """);
        var wide = shop.Node.Find("wide")!.Get<Widget>()!;
        var list = shop.Node.Find("list")!.Get<Panel>()!;
        Assert.Equal(660, wide.Width);
        Assert.Equal(-680, shop.Node.Find("left")!.LocalPosition.X);

        SceneWorld.Screen.Resize(1080, 2160);
        Frames(2);
        Assert.Equal(300, wide.Width);
        Assert.Equal(new Vector4(0, 0, 800, 900), list.BaseClip);
        Assert.Equal(-100, list.Node.LocalPosition.Y, 0.01);
    }

    [Theory]
    [InlineData("""<label text="Shop"/>""", "\"Shop\"")]
    [InlineData("""<group stretch="width"/>""", "stretch")]
    [InlineData("""<group stretch="up"/>""", "\"up\"")]
    public void Faults_are_told(string content, string what)
    {
        Open(content);
        Assert.Contains(Problems, problem => problem.Contains(what));
    }

    [Fact]
    public void Three_groups_of_which_complete_hides_the_others()
    {
        var root = SceneWorld.AddRoot("root");
        Node[] groups = [root.AddChild("on"), root.AddChild("off"), root.AddChild("complete")];
        var toggle = root.Add<UICustomToggleObject3>();
        (toggle.mActivate, toggle.mDeactivate, toggle.mComplete) = ([groups[0]], [groups[1]], [groups[2]]);
        toggle.SetToggleComplete(true);
        toggle.SetToggleActive(false);
        Assert.Equal([false, false, true], groups.Select(g => g.Active));
        toggle.ToggleComplete();
        Assert.Equal([false, true, false], groups.Select(g => g.Active));
    }
}
