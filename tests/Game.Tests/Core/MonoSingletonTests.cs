using Brambello.Engine.Scenes;
using Brambello.Game.Core;

namespace Brambello.Game.Tests.Core;

public sealed class MonoSingletonTests : GameTest
{
    public sealed class Manager : MonoSingleton<Manager>;

    [Fact]
    public void The_one_in_the_scene_is_taken_and_one_is_made_only_without()
    {
        Assert.False(Manager.IsInstance());
        var placed = SceneWorld.AddRoot("holder").AddChild("manager").Add<Manager>();
        Assert.Same(placed, Manager.Instance);
        Assert.True(placed.Node.Root.SurvivesSceneLoad);

        placed.Node.Root.Destroy();
        Assert.True(Manager.IsInstance());
        Assert.Equal("_Manager", Manager.Instance.Node.Name);
    }

    [Fact]
    public void Delays_run_by_the_clock_they_ask_for()
    {
        var called = new List<string>();
        var manager = Manager.Instance;
        manager.DelayAction(0, () => called.Add("at once"));
        manager.DelayAction(0.5, null);
        Assert.Equal(["at once"], called);

        SceneWorld.Clock.Scale = 0;
        manager.DelayAction(1, () => called.Add("game"));
        manager.RealTimeDelayAction(1, () => called.Add("real"));
        manager.RealTimeDelayAction(() => called.Contains("real"), () => called.Add("condition"));
        Seconds(2);
        Assert.Equal(["at once", "real", "condition"], called);
        SceneWorld.Clock.Scale = 1;
        Seconds(0.9);
        Assert.Equal(3, called.Count);
        Seconds(0.2);
        Assert.Equal("game", called[^1]);
    }
}
