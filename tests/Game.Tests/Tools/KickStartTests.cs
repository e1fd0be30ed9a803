using Brambello.Engine.Hosting;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Results;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Tools;

public sealed class KickStartTests() : WholeGameTest("KickStartScene")
{
    [Fact]
    public void One_stage_is_played_without_login_and_lobby()
    {
        var kickStart = SceneWorld.Find<PuzzleKickStart>()!;
        kickStart.Choose(2);
        Play("until UIMissionAlarmPopup\ngone UIMissionAlarmPopup\nwait 1");

        Assert.Equal(StageState.Started, PuzzleStageManager.Instance.CurrentStageState);
        Assert.Equal(10002, PuzzleStageManager.Instance.CurrentStage!.index);
        Assert.Equal(PuzzleStageManager.Instance.CurrentMap.mapId![0], kickStart.levelId);

        Play("key Escape\nuntil UIStagePausePopup\nkey Escape\ngone UIStagePausePopup");
        PuzzleStageManager.Instance.OpenResultPopup(isHome: false, result: 1);
        var result = UIManager.Instance.FindUIWindow<UIWindowGameResultNormal>(active: true)!;
        Assert.True(result.mBtnGroup[1]!.Active);
        Assert.False(HostSettings.Instance.Quits);

        result.OnHome();
        Assert.True(HostSettings.Instance.Quits);
        Assert.DoesNotContain(Log.Entries, static e => e.Level == LogLevel.Error);
    }
}
