using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Ui;

public sealed class UIBaseWindowTests : GameTest
{
    public class Plain : UIBaseWindow
    {
        public override bool HasBanner => true;
        public override bool IsKeyEscapeExcute() => true;
    }

    public sealed class Animated : Plain
    {
        public int Opened { get; private set; }

        public override void OnEndOpenAni() => Opened++;
    }

    public sealed class Once : UIBaseWindow;

    public sealed class Quiet : UIBaseWindow
    {
        public override bool IgnoreBanner => true;
    }

    private readonly List<string> happened = [];

    public UIBaseWindowTests()
    {
        Define("pop", """
            <animator name="pop" time="unscaled">
              <when on="true" seconds="0.25" scale="0.8>1" end="EnableAniEnd"/>
              <when on="false" seconds="0.15" alpha="1>0" end="CloseAction"/>
            </animator>
            """);
        Define<Plain>();
        Define<Animated>("layer=\"Middle\" animator=\"pop\" animated=\"box\"", "<panel name=\"box\"/>");
        Define<Once>("layer=\"Middle\" destroy=\"true\"");
        Define<Quiet>();
        Begin();
        UIEvent.AddEvent<UICloseEvent>(data => happened.Add(((UICloseData)data!).mUIType.Name));
    }

    private T Open<T>() where T : UIBaseWindow
    {
        var window = Windows.OpenModalWindow<T>()!;
        window.SetCloseCallBack(() => happened.Add("closes"));
        window.SetInActiveCallBack(() => happened.Add("hidden"));
        return window;
    }

    [Fact]
    public void Without_an_animator_a_window_is_gone_before_its_opener_hears_of_it()
    {
        var window = Open<Plain>();
        window.Close();
        Assert.False(window.Node.Active);
        Assert.Equal(["hidden", "closes", "Plain"], happened);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void The_closing_clip_plays_before_the_window_is_hidden_also_while_the_game_stands_still(double timeScale)
    {
        SceneWorld.Clock.Scale = timeScale;
        var window = Open<Animated>();
        Assert.Equal("box", window.ScaleTransform!.Name);
        Until(() => window.Opened == 1);
        window.Close();
        window.Close();
        Assert.True(window.Node.Active && window.mIsClose);
        Assert.Equal(["closes", "Animated", "Animated"], happened);

        Seconds(0.2);
        Assert.False(window.Node.Active);
        Assert.Equal("hidden", happened[^1]);
        Assert.Empty(Errors);
        Assert.Empty(Problems);
    }

    [Fact]
    public void A_window_opened_again_while_it_closes_stays()
    {
        var window = Open<Animated>();
        Seconds(0.5);
        window.Close();
        Seconds(0.05);
        Assert.Same(window, Windows.OpenModalWindow<Animated>());
        Seconds(1);
        Assert.True(window.Node.Active);
        Assert.False(window.mIsClose);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_callback_may_open_its_window_again_and_set_the_next_one(bool whenHidden)
    {
        var window = Windows.OpenModalWindow<Plain>()!;
        Action again = () => Open<Plain>();
        if (whenHidden)
            window.SetInActiveCallBack(again);
        else
            window.SetCloseCallBack(again);
        window.Close();
        Assert.True(window.Node.Active);
        Assert.False(window.mIsClose);
        Assert.Equal(["Plain"], happened);
        window.Close();
        Assert.Equal(["Plain", "hidden", "closes", "Plain"], happened);
    }

    [Fact]
    public void A_window_for_one_use_is_made_anew()
    {
        var window = Open<Once>();
        window.Close();
        Assert.True(window.Destroyed);
        Assert.NotSame(window, Windows.OpenModalWindow<Once>());
    }

    [Fact]
    public void The_banner_follows_the_top_window()
    {
        var banner = new List<bool>();
        UIEvent.AddEvent<UIActiveBannerEvent>(data => banner.Add(((UIActiveBannerData)data!).isOn));
        var plain = Open<Plain>();
        Open<Quiet>().Close();
        Open<Once>().Close();
        plain.Close();
        Assert.Equal([true, false, true, false], banner);
    }
}
