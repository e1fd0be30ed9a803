using Brambello.Engine.Time;
using Brambello.Game.State;
using Brambello.Game.Tests.Flow;

namespace Brambello.Game.Tests.Tools;

public sealed class GameStepsTests() : WholeGameTest("FirstScene")
{
    [Fact]
    public void The_first_stage_is_solved_by_hand()
    {
        Play($"{ToLobby}\n{ToStage}\nsolve\nuntil UIWindowGameResultNormal 120");
        Assert.Equal(10001, CachingManager.Instance.Stages.GetBestClearStageNormal());
    }

    [Fact]
    public void Days_pass_for_all_who_share_the_clock()
    {
        var server = DeviceClock.Shared;
        var before = DeviceClock.UtcNow;
        Play("days 3");
        Assert.Equal((3, 3), ((DeviceClock.UtcNow - before).Days, (server.GetUtcNow().UtcDateTime - before).Days));
    }
}
