using Brambello.Game.Assets.Media;
using Brambello.Game.Stage;
using Brambello.Game.Tests.Flow;

namespace Brambello.Game.Tests.Stage;

/// <summary>What is heard once a stage is over, with the game's own sounds.</summary>
public sealed class EndMusicTests : WholeGameTest
{
    private const string Win = """
        solve
        until UIWindowGameResultNormal 60
        wait 1.2
        """;

    private const string Next = """
        tap 640,1540
        until UIWindowStageReady
        wait 0.5
        """;

    private const string Begin = """
        tap mStartButtons
        until UIMissionAlarmPopup
        """;

    public EndMusicTests()
        : base("FirstScene") => Play(ToLobby + "\n" + ToStage);

    private static IEnumerable<AudioInfo> Playing =>
        SoundManager.Instance.Node.GetAllBelow<AudioInfo>(hiddenToo: false).Where(static source => source.mAudio!.Playing);

    private static string? Music => Playing.SingleOrDefault(static source => source.Node.Name == "BGMSound")?.GetAudioClip()!.Name;

    private static bool HearsJingle => Playing.Any(static source => source.GetAudioClip()!.Name == "won");

    private static double Position => Playing.Single(static source => source.Node.Name == "BGMSound").mAudio!.Position;

    [Fact]
    public void The_lobby_s_music_follows_the_jingle_of_a_won_stage_and_goes_on_into_the_lobby()
    {
        Play(Win);
        Assert.Equal((null, true), (Music, HearsJingle));

        Play("wait 5");
        Assert.Equal(("lobby", false), (Music, HearsJingle));
        Play(Next);
        Assert.Equal("lobby", Music);

        double heard = Position;
        Play("key escape\nwait 0.5\ntap mBtnGroup\nuntil btn_stage");
        Assert.Equal("lobby", Music);
        Assert.True(Position > heard);
    }

    [Fact]
    public void Who_goes_on_at_once_hears_neither_of_them_in_the_next_stage()
    {
        Play(Win + "\n" + Next + "\n" + Begin);
        Assert.Equal((null, false), (Music, HearsJingle));
        Play("wait 6");
        Assert.StartsWith("stage_", Music);
    }

    [Fact]
    public void A_lost_stage_doesn_t_fall_silent_either()
    {
        PuzzleStageManager.Instance.LoseGame(delay: 0);
        Play("until mReTry\nwait 8\ntap mReTry\nuntil UIWindowStageReady");
        Assert.Equal("lobby", Music);
    }

    [Fact]
    public void Music_that_is_off_stays_off_until_it_is_wanted_again()
    {
        SoundManager.Instance.SetBGMMute(true);
        Play(Win + "\nwait 5");
        Assert.Null(Music);
        SoundManager.Instance.SetBGMMute(false);
        Assert.Equal("lobby", Music);
    }
}
