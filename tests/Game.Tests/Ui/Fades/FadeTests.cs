using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Tests.Ui.Fades;

public sealed class FadeTests : ContentWindowTest
{
    private int covered;

    private UIWindowFade? Window => Windows.FindUIWindow<UIWindowFade>(true);

    private float Alpha => ((AlphaFade)Window!.mFadeArray[0]).mSpriteFade!.Alpha;

    private Widget Hole => ((ScaleFade)Window!.mFadeArray[1]).mScaleObject!;

    [Fact]
    public void The_screen_is_covered_held_and_uncovered()
    {
        Assert.True(UIFade.FeadIsPlaying());
        Assert.False(UIFade.IsFadeStateEnd(Fade.None));

        UIFade.FadeInOut(FadeState.ALPHA, () => covered++, 0.4f, 0, 0.5f);
        Seconds(0.2);
        Assert.InRange(Alpha, 0.2f, 0.6f);
        Assert.NotNull(Touched(0, 0));

        Until(() => covered == 1);
        Assert.Equal(1, Alpha);
        Seconds(0.45);
        Assert.Equal(1, Alpha);

        Seconds(0.55);
        Assert.Null(Window);
        Assert.True(UIFade.IsFadeStateEnd(Fade.None));
        Assert.Equal(1, covered);
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData(FadeState.ALPHA)]
    [InlineData(FadeState.SCALE)]
    public void A_covered_screen_can_be_uncovered_from_the_callback(FadeState style)
    {
        UIFade.FadeOut(style, () =>
        {
            covered++;
            UIFade.FadeIn(0.3f, 0, 0);
        }, 0.3f, 0);
        Until(() => covered == 1);
        Assert.True(UIFade.FeadIsPlaying());
        Seconds(0.5);
        Assert.Null(Window);
    }

    [Fact]
    public void A_plain_cover_stays()
    {
        UIFade.FadeOut(FadeState.SCALE, () => covered++, 0.3f, 0);
        Seconds(0.15);
        Assert.False(UIFade.IsFadeStateEnd(Fade.Out));
        var around = ((ScaleFade)Window!.mFadeArray[1]).mAround;
        Assert.InRange(Hole.Node.LocalScale.X, 0.3f, 0.8f);
        Assert.Equal(Hole.WorldCorners.BottomLeft.X, around[0].WorldCorners.BottomRight.X, 0.5f);
        Assert.Equal(Hole.WorldCorners.TopLeft.Y, around[2].WorldCorners.BottomLeft.Y, 0.5f);
        Until(() => covered == 1);
        Seconds(1);
        Assert.Equal(0, Hole.Node.LocalScale.X);
        Assert.True(UIFade.IsFadeStateEnd(Fade.Out));
    }

    [Fact]
    public void Only_the_waits_stand_still_with_the_game()
    {
        SceneWorld.Clock.Scale = 0;
        UIFade.FadeInOut(FadeState.ALPHA, () => covered++, 0.3f, 0, 0.1f);
        Seconds(2);
        Assert.Equal((1, 1f), (covered, Alpha));
        SceneWorld.Clock.Scale = 1;
        Seconds(0.6);
        Assert.Null(Window);
    }

    [Fact]
    public void A_busy_style_ignores_others_and_another_style_takes_over()
    {
        UIFade.FadeOut(FadeState.ALPHA, () => covered += 1, 0.3f, 0);
        UIFade.FadeOut(FadeState.ALPHA, () => covered += 10, 0.3f, 0);
        UIFade.FadeOut(FadeState.SCALE, () => covered += 100, 0.3f, 0);
        Seconds(1);
        Assert.Equal(100, covered);
    }

    [Fact]
    public void A_fade_can_be_cut_short()
    {
        UIFade.FadeOut(FadeState.ALPHA, () => covered += 1, 2, 0);
        Seconds(1);
        Window!.mFadeArray[0].StopOutFade(0.15f, () => covered += 10);
        Seconds(0.25);
        Assert.Equal((10, 0f), (covered, Alpha));
        Assert.False(UIFade.FeadIsPlaying());
    }
}
