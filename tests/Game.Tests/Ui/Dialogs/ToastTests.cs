using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Ui.Dialogs;

public sealed class ToastTests : ContentWindowTest
{
    private static UIWindowToast? Shown => Windows.FindUIWindow<UIWindowToast>(true);

    [Fact]
    public void It_fades_by_itself_and_is_in_nobodys_way()
    {
        SceneWorld.Clock.Scale = 0;
        UIWindowToast.Open("hello", 1);
        var first = Shown!;
        Seconds(0.5);
        Assert.Equal(1, first.mTweenAlpha!.value);
        Assert.Null(Touched(0, -60));

        UIWindowToast.Open("again", 1);
        Assert.Same(first, Shown);
        Seconds(0.7);
        Assert.Equal("again", Shown!.mLabelToastMessage!.Text);
        Seconds(0.5);
        Assert.Null(Shown);
        Assert.True(first.Destroyed);
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData("This event isn't running now.")]
    [InlineData("此活动目前未开放。")]
    [InlineData("지금은 진행 중인 이벤트가 아니에요.")]
    public void It_stays_until_it_is_read_in_every_script(string message)
    {
        UIWindowToast.Show(message);
        Seconds(1.5);
        Assert.NotNull(Shown);
        Seconds(1);
        Assert.Null(Shown);
    }

    [Fact]
    public void A_long_message_takes_several_lines()
    {
        UIWindowToast.Open("short", 1);
        var toast = Shown!;
        var label = toast.mLabelToastMessage!;
        var margin = toast.mGround!.Size - label.Size;
        Assert.True(label.Width < 200);

        UIWindowToast.Open(string.Join(' ', Enumerable.Repeat("message", 10)), 1);
        Assert.Equal(toast.mPortraitMaxSizeX, label.Width);
        Assert.Equal(0, label.Height % toast.mHeihtSize);
        Assert.True(label.LineCount > 1);
        Assert.Equal(label.Size + margin, toast.mGround.Size);
        toast.CloseImmediate();
        Assert.Null(Shown);
    }
}
