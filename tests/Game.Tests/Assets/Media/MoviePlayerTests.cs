using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Video;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets.Media;
using Brambello.Game.Core.Language;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Assets.Media;

public sealed class MoviePlayerTests : AssetTest
{
    private const int Episode = 88001, Unsaved = 88002;

    private readonly UIMovieScreen screen;
    private readonly List<bool> ended = [];

    private static MoviePlayerManager Movies => MoviePlayerManager.Instance;

    private VideoPlayer Player => screen.mMovieClip!;

    private UIMovieSubtitlesAndController Subtitles => screen.mMovieSubtitlesController!;

    private UIMovieController Controls => Subtitles.mController!;

    public MoviePlayerTests()
    {
        OpenBuiltIn(("game_conf", "{\"mSubtitlesPath\":\"kr,en\",\"mVideoURL\":\"https://films.example\"}"));
        Pack("films",
            ("tables/ova.csv", $"index,subtitles,kr,jp\n{Episode},one.smi,{{k/1.mp4}},{{j/1.mp4}}\n{Unsaved},one.smi,,"),
            ("subtitles/en/one.smi", "\uFEFF<SAMI>\n<BODY>\n<SYNC Start=1000>below\n<SYNC Start=2000>{\\an8}above"));
        Bundles.LoadFileAssetBundle("films");
        GameTableManager.Instance.AddTable<OvaTable>("ova.csv");
        LocailManager.Instance.ChangeLanguage(LanguageType.English, isSetPrefs: false);
        Run.Of<VideoFiles>().Open = static address => address.EndsWith(".mp4", StringComparison.Ordinal) ? new VideoClip(address, 100, 1000, 500) : null;
        screen = SceneWorld.Build("root", null, Build).GetBelow<UIMovieScreen>(hiddenToo: true)!;
        Movies.Initialize();
    }

    private static void Build(Node root)
    {
        root.Add<UIRootDontDestory>();
        var node = root.AddChild("movie");
        node.Active = false;

        var screen = node.Add<UIMovieScreen>();
        screen.mCamera = node.Add<Camera>();
        screen.mMovieClip = node.Add<VideoPlayer>();
        screen.mSkipButton = node.AddChild("skip").Add<Button>();
        screen.mMovieTexture = node.AddChild("picture").Add<TextureView>();
        screen.mUIScreenSize = node.AddChild("size").Add<Area>();
        (screen.mUIScreenSize.Width, screen.mUIScreenSize.Height) = (1080, 1920);
        screen.mMovieSubtitles = node.AddChild("subtitles").Add<UIMovieSubtitles>();

        var subtitles = screen.mMovieSubtitlesController = node.AddChild("subtitles").Add<UIMovieSubtitlesAndController>();
        subtitles.mSubTitleBottomLabel = subtitles.Node.AddChild("below").Add<Label>();
        subtitles.mSubTitleTopLabel = subtitles.Node.AddChild("above").Add<Label>();
        subtitles.mController = subtitles.Node.AddChild("controls").Add<UIMovieController>();
        subtitles.mController.Node.Active = false;
        subtitles.mController.mSlider = subtitles.mController.Node.AddChild("slider").Add<Slider>();
    }

    private void Save(int episode)
    {
        string file = MoviePlayerManager.GetSaveFileFullPath(episode);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "");
    }

    private void PlayEpisode()
    {
        Save(Episode);
        Movies.StreamingPlayMovie(Episode, ended.Add);
        Seconds(0.1);
    }

    [Fact]
    public void An_episode_lies_on_its_side_and_ends_by_itself()
    {
        PlayEpisode();
        Assert.True(Movies.IsPlaying());
        Assert.Equal((1920, 960, 270),
            (screen.mMovieTexture!.Width, screen.mMovieTexture.Height, MathF.Round((screen.mMovieTexture.Node.LocalAngles.Z + 360) % 360)));
        Assert.Equal(60, Subtitles.mDifferWidth);
        Player.Position = 99;
        Seconds(0.7);
        Assert.Empty(ended);
        Seconds(0.2);
        Assert.Equal([true], ended);
        Assert.False(screen.Node.Active);
        Seconds(1);
        Assert.Single(ended);
    }

    [Fact]
    public void Subtitles_follow_the_film()
    {
        PlayEpisode();
        Label below = Subtitles.mSubTitleBottomLabel!, above = Subtitles.mSubTitleTopLabel!;
        Assert.False(below.Node.Active || above.Node.Active);
        Seconds(1);
        Assert.Equal((true, false, "below"), (below.Node.Active, above.Node.Active, below.Text));
        Seconds(1);
        Assert.Equal((false, true, "[00ffff]{\\an8}above"), (below.Node.Active, above.Node.Active, above.Text));
        Player.Position = 1.5;
        Seconds(0.1);
        Assert.True(below.Node.Active);
    }

    [Fact]
    public void Controls_leap_through_the_film_and_hide_while_it_plays()
    {
        PlayEpisode();
        var below = Subtitles.mSubTitleBottomLabel!.Node;
        Subtitles.OnClickControll();
        Assert.Equal(260, below.LocalPosition.Y);
        Controls.OnClickNext();
        Assert.Equal(5.1, Player.Position, 1);
        Controls.OnClickPre();
        Controls.OnClickPre();
        Assert.Equal(1, Player.Position, 1);
        Player.Position = 97;
        Seconds(0.1);
        Controls.OnClickNext();
        Assert.Equal(99, Player.Position, 1);

        Controls.OnClickPause();
        Seconds(5);
        Assert.True(Controls.Node.Active);
        Assert.Equal(99, Player.Position, 1);
        Player.Position = 10;
        Controls.OnClickPlay();
        Seconds(1.9);
        Assert.True(Controls.Node.Active);
        Seconds(0.2);
        Assert.False(Controls.Node.Active);
        Assert.Equal(0, below.LocalPosition.Y);
        Subtitles.OnClickControll();
        Controls.OnClickExit();
        Assert.Equal([true], ended);
    }

    [Fact]
    public void What_can_t_be_played_is_reported_or_left_alone()
    {
        Player.Address = "before.mp4";
        Movies.BundlePlayVideo(Player, "unknown");
        Assert.Equal(("before.mp4", false), (Player.Address, Player.Playing));

        Movies.StreamingPlayMovie(5, ended.Add);
        Assert.Equal([false], ended);

        Movies.mIsUseStreaming = true;
        Movies.StreamingPlayMovie(Unsaved, ended.Add);
        Assert.Equal([false, false], ended);
        Assert.False(screen.Node.Active);

        screen.Node.Destroy();
        Movies.StreamingPlayMovie(Episode, ended.Add);
        Assert.Equal(2, ended.Count);

        Movies.ResourcePlayMovie("opening", ended.Add);
        Assert.Equal([false, false, false], ended);
        Assert.False(Movies.IsPlaying());
    }

    [Fact]
    public void The_skip_button_ends_an_opening_that_never_begins()
    {
        Movies.ResourcePlayMovie("missing", ended.Add);
        Seconds(1);
        Assert.True(screen.Node.Active);
        Assert.False(Movies.IsPlaying());
        screen.mSkipButton!.OnClick();
        Assert.Equal([true], ended);
        Assert.False(screen.Node.Active);
    }

    [Theory]
    [InlineData("a/88001jp.mp4", true)]
    [InlineData("88001kr.mp4", true)]
    [InlineData("88003jp.mp4", false)]
    [InlineData("88001kr.avi", false)]
    [InlineData("0kr.mp4", false)]
    [InlineData("xkr.mp4", false)]
    [InlineData("kr.mp4", false)]
    [InlineData("", false)]
    public void Episode_files_are_known_by_their_name(string path, bool expected) => Assert.Equal(expected, MoviePlayerManager.IsOvaFile(path));

    [Fact]
    public void Only_episodes_are_deleted_from_their_folder()
    {
        Assert.False(MoviePlayerManager.IsExistOvaFiles());
        Save(Episode);
        Save(5);
        Assert.True(MoviePlayerManager.IsExistOvaFiles());
        MoviePlayerManager.DeleteOvaFiles();
        Assert.False(MoviePlayerManager.IsExistOvaFiles());
        Assert.True(MoviePlayerManager.IsExistOvaFile(5));
    }

    [Fact]
    public void Episodes_are_streamed_in_the_player_s_language()
    {
        Assert.Equal("https://films.example/j/1.mp4", Movies.GetStreamingPath(Episode));
        LocailManager.Instance.ChangeLanguage(LanguageType.Korean, isSetPrefs: false);
        Assert.Equal("https://films.example/k/1.mp4", Movies.GetStreamingPath(Episode));
        Assert.Equal("", Movies.GetStreamingPath(Unsaved));
    }
}
