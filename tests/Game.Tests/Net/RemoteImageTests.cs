using Brambello.Engine.Drawing;
using Brambello.Game.Lobby.Notices;
using Brambello.Game.Net;

namespace Brambello.Game.Tests.Net;

public sealed class RemoteImageTests : OnlineTest
{
    [Fact]
    public void A_banner_is_downloaded_once_and_again_when_its_file_is_damaged()
    {
        var game = NewPlayer();
        string name = BannerLinks.Image(Web.mRSLogin!.banners[0]);
        Assert.Equal(722, Fetch(game, name)?.Width);

        Server.IsDown = true;
        Assert.Equal(722, Fetch(game, name + " ")?.Width);
        Assert.Null(game.Await<Texture?>(done => Web.RequestTextureURL2($"{TestServer.Address}/repo_production/img/{name}", done)));
        File.WriteAllText($"{RemoteImages.GetStreamingAssetsPath()}/{name}", "no picture");
        Assert.Null(Fetch(game, name));

        Server.IsDown = false;
        Assert.NotNull(Fetch(game, name));
        Server.IsDown = true;
        Assert.NotNull(Fetch(game, name));
    }

    [Fact]
    public void A_name_that_leads_out_of_the_folder_is_neither_read_nor_kept()
    {
        var game = NewPlayer();
        Directory.CreateDirectory(RemoteImages.GetStreamingAssetsPath());
        WritePicture($"{game.Folder}/private.png", side: 9);
        Assert.Null(Fetch(game, "../private.png"));

        Assert.NotNull(Fetch(game, "../img/" + BannerLinks.Image(Web.mRSLogin!.banners[0])));
        Assert.False(Directory.Exists($"{game.Folder}/img"));
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(9, true)]
    public void A_picture_of_eight_pixels_counts_as_broken(int side, bool isTaken)
    {
        var game = NewPlayer();
        WritePicture(Directory.CreateDirectory(RemoteImages.GetStreamingAssetsPath()).FullName + "/small.png", side);
        Assert.Equal(isTaken, Fetch(game, "small.png") is not null);
    }

    private static Texture? Fetch(TestGame game, string name) => game.Await<Texture?>(done => Web.RequestTextureURL(name, done));

    private static void WritePicture(string path, int side) =>
        File.WriteAllBytes(path, PictureFiles.ToPng(new("blank", side, height: 20, use => use(new byte[side * 20 * 4]))));
}
