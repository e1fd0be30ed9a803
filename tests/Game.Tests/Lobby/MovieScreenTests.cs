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
}
