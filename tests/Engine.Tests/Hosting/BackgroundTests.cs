using Brambello.Engine.Hosting;

namespace Brambello.Engine.Tests.Hosting;

public sealed class BackgroundTests
{
    [Fact]
    public void A_stepped_game_sees_even_the_quickest_work_done_only_in_its_next_frame()
    {
        using var run = new Run().Enter();
        BackgroundWork.Instance.Finish();
        using var work = new Background<string>(static (_, _) => Task.FromResult("done"));

        SpinWait.SpinUntil(() => work.Result is not null);
        Assert.False(work.IsDone);

        BackgroundWork.Instance.Finish();
        Assert.True(work.IsDone);
    }
}
