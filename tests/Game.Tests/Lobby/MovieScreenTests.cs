using Brambello.Engine.Touch;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Media;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Lobby;

public sealed class MovieScreenTests() : WholeGameTest("FirstScene")
{
    [Fact]
    public void A_film_covers_the_lobby_until_its_controls_end_it()
    {
        Play(ToLobby);
        var screen = UIRootDontDestory.GetTransform()!.GetBelow<UIMovieScreen>(hiddenToo: true)!;
        screen.OnPlay(AssetBundleManager.Instance.GetVideoURLFromCache("help_match"), subtitle: "");
        Play("until mMovieSubtitlesController\ntap 540,1760\nuntil mPauseBtn\ntap mPauseBtn\nwait 6\ngone UIWindowStageReady 0");
        Assert.True(MoviePlayerManager.Instance.IsPlaying());

        Play("tap btn_exit\ngone UIMovieScreen 0\ntap btn_stage\nuntil UIWindowStageReady");
    }

    [Fact]
    public void A_turned_screen_is_upright_again_a_moment_before_the_film_is_gone()
    {
        Play(ToLobby);
        var screen = UIRootDontDestory.GetTransform()!.GetBelow<UIMovieScreen>(hiddenToo: true)!;
        screen.OnPlay(AssetBundleManager.Instance.GetVideoURLFromCache("help_match"), subtitle: "");
        SceneWorld.Screen.Orientation = ScreenOrientation.LandscapeLeft;
        Play("until mMovieSubtitlesController");
        MoviePlayerManager.Instance.StopMovie();
        Assert.Equal((false, true), (SceneWorld.Screen.IsLandscape, screen.Node.Shown));
        Play("gone UIMovieScreen 0.2\nwait 1\ntap btn_stage\nuntil UIWindowStageReady");
    }
}
