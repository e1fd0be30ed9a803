using Brambello.Engine.Assets;
using Brambello.Engine.Video;
using SkiaSharp;

namespace Brambello.Engine.Tests.Video;

public sealed class VideoPlayerTests : WorldTest
{
    private readonly string file = Path.GetTempFileName();

    public override void Dispose()
    {
        base.Dispose();
        File.Delete(file);
    }

    /// <summary>Red, green and blue, for a second each; only the left half changes.</summary>
    private void Film()
    {
        var frames = ((SKColor[])[SKColors.Red, SKColors.Lime, SKColors.Blue]).Select(static color =>
        {
            var picture = new SKBitmap(32, 16);
            picture.Erase(SKColors.White);
            picture.Erase(color, SKRectI.Create(16, 16));
            return new SKWebpEncoderFrame(picture, TimeSpan.FromSeconds(1));
        });
        using var film = SKWebpEncoder.EncodeAnimated([.. frames], new(SKWebpEncoderCompression.Lossless, 50));
        var archive = new ArchiveWriter();
        archive.Add("film", AssetKind.Video, film!.AsSpan());
        archive.Save(file);
    }

    [Fact]
    public void The_picture_follows_the_time()
    {
        Film();
        var player = SceneWorld.AddRoot("film").Add<VideoPlayer>();
        (player.Address, player.Loop) = (file, true);
        player.Play();
        Assert.Equal((3, 32, 16), (player.Length, player.Width, player.Height));
        Assert.Equal("red white", Seen());
        Seconds(1.5);
        Assert.Equal("green white", Seen());
        Seconds(1);
        Assert.Equal("blue white", Seen());
        Seconds(1);
        Assert.Equal("red white", Seen());

        player.Pause();
        player.Position = 2.5;
        Seconds(0.1);
        Assert.Equal("blue white", Seen());
        player.Position = 1.5;
        Seconds(0.1);
        Assert.Equal("green white", Seen());

        string Seen()
        {
            string seen = "";
            player.Picture!.Read(pixels => seen = $"{Name(pixels)} {Name(pixels[(31 * 4)..])}");
            return seen;
        }

        static string Name(ReadOnlySpan<byte> pixel) => (pixel[0], pixel[1], pixel[2]) switch
        {
            (255, 0, 0) => "red",
            (0, 255, 0) => "green",
            (0, 0, 255) => "blue",
            (255, 255, 255) => "white",
            var other => other.ToString(),
        };
    }

    [Fact]
    public void What_is_no_film_is_not_played()
    {
        File.WriteAllText(file, "rubbish");
        var player = SceneWorld.AddRoot("film").Add<VideoPlayer>();
        player.Address = file;
        player.Play();
        Assert.False(player.Playing);
        Assert.Null(player.Picture);
    }
}
