using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Tests.Time;

public sealed class RoutineTests : WorldTest
{
    private sealed class Actor : Component
    {
        public Action<string> Note = static _ => { };

        [Operation]
        public void Tick() => Note("Tick");

        [Operation]
        public void Now() => Note("Now");
    }

    private Actor NewActor(string name = "actor") => SceneWorld.AddRoot(name).Add<Actor>();

    private void Note(string text) => Steps.Add($"{text} @{SceneWorld.Clock.FrameNumber}");

    [Fact]
    public void It_runs_at_once_and_no_wait_that_is_over_costs_a_frame()
    {
        IEnumerator<Wait> Outer()
        {
            Note("1");
            yield return Wait.For(Inner());
            Note("4");
            yield return Wait.Until(() => true);
            Note("5");
            yield return 0;
            Note("6");
        }

        IEnumerator<Wait> Inner()
        {
            Note("2");
            yield return Wait.Frame;
            Note("3");
        }

        var actor = NewActor();
        Frames(10);

        actor.Start(Outer());
        Assert.Equal(["1 @10", "2 @10"], Steps);
        Frames(5);
        Assert.Equal(["3 @11", "4 @11", "5 @11", "6 @12"], Steps[2..]);
    }

    [Fact]
    public void Tweens_timed_calls_and_waits_share_one_clock()
    {
        var actor = NewActor();
        var other = NewActor();
        IEnumerator<Wait> Body()
        {
            yield return 0.1;
            Note("routine");
        }

        Frames(1, 0.03);
        actor.Start(Body());
        SceneWorld.Calls.After(actor, 0.1, () => Note("call"));
        Tween.Move(actor.Node, new(100, 0, 0), 0.1, Curve.Linear).OnEnd(() => Note("P"));
        Tween.Move(other.Node, new(100, 0, 0), 0.1, Curve.Linear).OnEnd(() => Note("Q"));

        Frames(3, 0.03);
        Assert.Equal(90, actor.Node.Position.X, 3);
        Assert.Empty(Steps);
        Frames(1, 0.03);
        Assert.Equal(["P @5", "Q @5", "call @5", "routine @5"], Steps);
        Assert.Equal(100, actor.Node.Position.X);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Routines_end_with_a_hidden_object_and_timed_calls_only_with_a_destroyed_one(bool destroyed)
    {
        var actor = NewActor();
        IEnumerator<Wait> Held()
        {
            try
            {
                yield return 1;
                Note("went on");
            }
            finally
            {
                Steps.Add("clean-up");
            }
        }

        IEnumerator<Wait> Waits(Routine other)
        {
            yield return Wait.For(other);
            Steps.Add("waiting one went on");
        }

        var held = actor.Start(Held());
        NewActor().Start(Waits(held));
        SceneWorld.Calls.After(actor, 1, () => Steps.Add("call"));
        Seconds(0.5);

        if (destroyed)
            actor.Node.Destroy();
        else
            (actor.Node.Active, actor.Node.Active) = (false, true);
        Seconds(0.4);
        Assert.Equal(["clean-up", "waiting one went on"], Steps);
        Seconds(0.2);
        Assert.Equal(destroyed ? [] : ["call"], Steps[2..]);
    }

    [Fact]
    public void An_error_ends_the_body_that_threw_and_its_caller_goes_on()
    {
        static IEnumerator<Wait> Fails()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("broken");
        }

        IEnumerator<Wait> Calls()
        {
            yield return Wait.For(Fails());
            Note("after the error");
            yield return Wait.Until(() => throw new InvalidOperationException("bad condition"));
            Note("never");
        }

        var routine = NewActor().Start(Calls());
        Frames(3);
        Assert.Equal(["after the error @1"], Steps);
        Assert.True(routine.Ended);
        Assert.Equal(["broken", "bad condition"], Log.Entries.Select(e => e.Text));
    }

    [Fact]
    public void A_routine_that_stops_itself_runs_on_to_its_next_wait()
    {
        var actor = NewActor();
        IEnumerator<Wait> Body()
        {
            yield return Wait.Frame;
            actor.StopAll();
            Note("same step");
            yield return Wait.Frame;
            Note("never");
        }

        var routine = actor.Start(Body());
        Frames(3);
        routine.Stop();
        Assert.Equal(["same step @1"], Steps);
    }

    [Fact]
    public void Waiting_for_a_routine_that_started_later_costs_no_frame()
    {
        var actor = NewActor();
        IEnumerator<Wait> Outer()
        {
            yield return Wait.For(actor.Start(Middle()));
            Note("outer");
        }

        IEnumerator<Wait> Middle()
        {
            yield return Wait.For(actor.Start(Inner()));
            Note("middle");
        }

        IEnumerator<Wait> Inner()
        {
            yield return Wait.Frame;
            Note("inner");
        }

        actor.Start(Outer());
        Frames(2);
        Assert.Equal(["inner @1", "middle @1", "outer @1"], Steps);
    }

    [Fact]
    public void Nothing_starts_on_a_hidden_object()
    {
        IEnumerator<Wait> Body()
        {
            Note("never");
            yield break;
        }

        var actor = NewActor();
        actor.Node.Active = false;
        Assert.True(actor.Start(Body()).Ended);
        Assert.Empty(Steps);
    }

    [Fact]
    public void Real_time_frame_end_and_physics_can_be_waited_for()
    {
        IEnumerator<Wait> Body()
        {
            yield return Wait.Physics;
            Note("physics");
            yield return Wait.EndOfFrame;
            Note("drawn");
            SceneWorld.Clock.Scale = 0;
            yield return Wait.Real(0.05);
            Note("real");
        }

        NewActor().Start(Body());
        Frames(10);
        Assert.Equal(["physics @2", "drawn @2", "real @5"], Steps);
    }

    [Fact]
    public void Timed_calls_repeat_until_they_are_cancelled_by_name()
    {
        var actor = NewActor();
        actor.Note = Note;
        SceneWorld.Calls.Every(actor, 0, 0.05, "Tick");
        SceneWorld.Calls.After(actor, 0, "Now");
        SceneWorld.Calls.After(actor, 0.01, () => Note("never"), "Dropped");
        SceneWorld.Calls.Cancel(actor, "Dropped");
        Frames(5);
        SceneWorld.Calls.Cancel(actor, "Tick");
        Frames(5);
        Assert.Equal(["Tick @1", "Now @1", "Tick @3"], Steps);
        Assert.False(SceneWorld.Calls.Waiting(actor));
    }

    [Fact]
    public void Waiting_allocates_nothing()
    {
        var actor = NewActor();
        bool open = false;
        IEnumerator<Wait> Body()
        {
            yield return Wait.Until(() => open);
        }

        for (int i = 0; i < 30; i++)
            actor.Start(Body());
        SceneWorld.Calls.After(actor, 100, () => { });
        Assert.Equal(0, SettledAllocation());
        Assert.Equal(30, SceneWorld.Routines.Count);
    }
}
