using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tests.Animation;

public sealed class StateAndTimelineTests : WorldTest
{
    private sealed class Witness(List<string> heard) : StateBehaviour
    {
        public double Time { get; private set; }

        protected internal override void OnStateEnter() => heard.Add("enter " + States[0]);

        protected internal override void OnStateUpdate(double time) => Time = time;

        protected internal override void OnStateExit() => heard.Add("exit " + States[0]);
    }

    private static AnimatorAsset Read(string states) => AnimatorReader.Read($"<animator>{states}</animator>", (_, message) => Assert.Fail(message))!;

    private Animator Animated(string states, params Component[] others) => SceneWorld.Build("toy", null, node =>
    {
        node.AddChild("Body");
        node.Add<Animator>().Asset = Read(states);
        foreach (var other in others)
            node.Add(other);
    }).Get<Animator>()!;

    [Fact]
    public void TheOldStateIsLeftBeforeTheNewOneIsEnteredAndTimeRunsPastItsEnd()
    {
        var eating = new Witness(Steps) { States = ["Eat"] };
        var animator = Animated("""<state name="Idle"/><state name="Eat" on="state=8" seconds="1"/>""", eating, new Witness(Steps) { States = ["Idle"] });
        animator.SetInt("state", 8);
        Seconds(1.5);
        Assert.Equal(1.5, eating.Time, 0.02);
        animator.Node.Active = false;
        Assert.Equal(["enter Idle", "exit Idle", "enter Eat", "exit Eat"], Steps);
    }

    [Fact]
    public void APitchBeyondARightAngleDoesNotFlipTheYaw()
    {
        var node = Animated("""<state name="Roll" seconds="1" pitch="0>360" yaw="30" z="0>6"/>""").Node;
        Seconds(0.5);
        Assert.Equal(3, node.LocalPosition.Z, 0.01f);
        Assert.Equal(1, Math.Abs(Quaternion.Dot(Angles.ToRotation(new(180, 30, 0)), node.LocalRotation)), 0.001f);
    }

    [Fact]
    public void ADirectorTakesOverItsTracksAndTellsOnlyOfATimelineThatEnded()
    {
        var animator = Animated("""<state name="Idle" target="Body" x="5"/>""");
        var body = animator.Node.Find("Body")!;
        var director = (Director)SceneWorld.AddRoot("director").Add(new Director { Enabled = false });
        director.Asset = Read("""
            <state name="Up" seconds="1" then="Down" target="Track1/Body" y="0>2"><part target="Track2" y="9"/></state>
            <state name="Down" seconds="1" target="Track1/Body" y="2>0"/>
            """);
        director.Bind("Track1", animator);
        director.Stopped += () => Steps.Add("stopped");
        Frames(1);

        director.Enabled = true;
        Seconds(1.5);
        Assert.True(Vector3.Distance(Vector3.UnitY, body.LocalPosition) < 0.01f);
        director.Enabled = false;
        Seconds(1);
        Assert.Equal(new(5, 0, 0), body.LocalPosition);
        Assert.Empty(Steps);

        director.Enabled = true;
        Seconds(1.9);
        Assert.Empty(Steps);
        Seconds(1);
        Assert.Equal(["stopped"], Steps);
    }
}
