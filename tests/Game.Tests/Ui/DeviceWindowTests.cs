using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Device;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Ui;

public sealed class DeviceWindowTests : ContentWindowTest
{
    public DeviceWindowTests()
    {
        foreach (string archive in (string[])["tables", "uitemplates"])
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }
    }

    private static PlatformServices Platform => PlatformServices.Instance;

    private static string? Toast => Windows.FindUIWindow<UIWindowToast>(active: true)?.mLabelToastMessage?.Text;

    [Fact]
    public void Two_pictures_of_one_second_are_both_kept()
    {
        Run.Set<TimeProvider>(new SetClock { Now = 61 });
        Texture[] pictures = [SaveRed(), SaveRed()];

        string album = Platform.Photos.Folder + "/BrambelloPuzzle";
        var names = Directory.GetFiles(album).Select(Path.GetFileName).Order(StringComparer.Ordinal);
        Assert.Equal(["1970-01-01_00-01-01.png", "1970-01-01_00-01-01_2.png"], names);
        PictureFiles.Decode("saved", File.ReadAllBytes(album + "/1970-01-01_00-01-01.png"))!
            .Read(static pixels => Assert.Equal([255, 0, 0, 255], pixels.ToArray()));
        Assert.All(pictures, static picture => Assert.True(picture.Destroyed));
    }

    [Theory]
    [InlineData(true, 1022063)]
    [InlineData(false, 1022064)]
    public void A_picture_that_is_not_saved_stays_for_another_try(bool mayWrite, int text)
    {
        Platform.Photos.MayWrite = mayWrite;
        File.WriteAllText(Platform.Photos.Folder, "a file where the folder should be");
        Assert.False(SaveRed().Destroyed);
        Assert.Equal((Text(text), false), (Toast, UIUtils.GetClickLock()));
    }

    [Theory]
    [InlineData("/pages/terms", "http://127.0.0.1:81/pages/terms")]
    [InlineData("https://a.example/", "https://a.example/")]
    [InlineData("file:///etc/passwd", null)]
    public void A_path_leads_to_the_server(string address, string? opened)
    {
        Run.Set(new GameConfiguration { mDevelopmentURL = "http://127.0.0.1:81" });
        Platform.Network = new DesktopNetwork { Server = new("http://127.0.0.1:81") };
        UIWebviewWindow.OpenWebView(address);
        Assert.Equal(opened, Platform.Browser.Opened.SingleOrDefault());
        Assert.Equal(Text(opened is null ? 2020061 : 2020060), UIWebviewWindow.mWebView!.mMessage!.Text);
    }

    [Fact]
    public void Margins_follow_the_screen_and_the_place_of_the_area() =>
        Assert.Equal(new(Left: 50, Right: 30, Top: 248, Bottom: 491), UIWebviewWindow.MarginsOf(new(10, 100), new(1000, 1600), new(1080, 2340)));

    private Texture SaveRed()
    {
        var picture = new Texture("red", 1, 1, static use => use([255, 0, 0, 255]));
        Windows.OpenModalWindow<UIScreenShot>()!.SetScreenShotImage(picture);
        Seconds(0.4);
        Tap("btn_save");
        Seconds(0.4);
        return picture;
    }
}
