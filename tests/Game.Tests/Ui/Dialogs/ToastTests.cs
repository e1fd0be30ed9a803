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
