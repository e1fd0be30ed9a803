using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tests.Scenes;

public sealed class NodeTests : WorldTest
{
    private sealed class Scribe : Component
    {
        public string Sign = "";
        public List<string> Steps = [];
        public Action? Creating, Framing;

        protected internal override void OnCreate()
        {
            Steps.Add(Sign + " creation");
            Creating?.Invoke();
        }
        protected internal override void OnEnable() => Steps.Add(Sign + " enable");
        protected internal override void OnDisable() => Steps.Add(Sign + " disable");
        protected internal override void OnFirstFrame() => Steps.Add(Sign + " first frame");
        protected internal override void OnFrame()
        {
            Steps.Add(Sign + " frame");
            Framing?.Invoke();
        }
        protected internal override void OnDestroy() => Steps.Add(Sign + " destroy");
    }

    private Scribe Scribe_(Node node, string sign) => (Scribe)node.Add(new Scribe { Sign = sign, Steps = Steps });

    private string[] Take()
    {
        string[] taken = Steps.ToArray();
        Steps.Clear();
        return taken;
    }

    [Fact]
    public void First_opening_gives_every_step_in_order()
    {
        var window = SceneWorld.Build("W", null, node =>
        {
            Scribe_(node, "A");
            Scribe_(node.AddChild("x"), "B");
        });
        window.Active = false;
        window.Active = true;
        window.Active = true;

        Assert.Equal(["A creation", "B creation", "A enable", "B enable", "A disable", "B disable", "A enable", "B enable"], Take());
        Frames(1);
        Assert.Equal(["A first frame", "B first frame", "A frame", "B frame"], Take());
    }

    [Fact]
    public void Made_inactive_it_is_created_at_its_first_activation()
    {
        var root = SceneWorld.Build("hidden", null, node =>
        {
            node.Active = false;
            Scribe_(node, "A");
        });
        Assert.Empty(Take());
        root.Active = true;
        Assert.Equal(["A creation", "A enable"], Take());
    }

    [Fact]
    public void A_creation_step_may_hide_its_own_object()
    {
        SceneWorld.Build("W", null, node => Scribe_(node, "A").Creating = () => node.Active = false);
        Frames(1);
        Assert.Equal(["A creation"], Take());
    }

    [Fact]
    public void Destroyed_is_missing_at_once_and_its_steps_come_with_the_frames_end()
    {
        var root = SceneWorld.AddRoot("root");
        var child = root.AddChild("child");
        var scribe = Scribe_(child, "A");
        Frames(1);
        scribe.Framing = () =>
        {
            child.Destroy();
            Steps.Add("rest of the step");
        };
        Take();

        Frames(1);

        Assert.Equal(["A frame", "rest of the step", "A disable", "A destroy"], Take());
        Assert.True(scribe.Gone() && child.Gone());
        Assert.Null(root.Find("child"));
        Assert.Equal(0, root.ChildCount);
    }

    [Fact]
    public void An_error_ends_one_step_alone()
    {
        var root = SceneWorld.AddRoot("root");
        Scribe_(root, "A").Framing = () => throw new InvalidOperationException("broken");
        Scribe_(root, "B");
        Frames(1);
        Assert.Equal("B frame", Take()[^1]);
        Assert.Single(Log.Entries, e => e.Text == "broken");
    }

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world()
    {
        var parent = SceneWorld.AddRoot("parent");
        parent.LocalPosition = new(100, 50, 0);
        parent.LocalAngles = new(0, 0, 90);
        parent.LocalScale = new(2, 2, 2);
        var child = SceneWorld.AddRoot("child");
        child.LocalPosition = new(10, 20, 30);
        child.SetParent(parent);

        Assert.True(Vector3.Distance(new(10, 20, 30), child.Position) < 1e-3);
        Assert.True(Vector3.Distance(Vector3.One, child.WorldScale) < 1e-5);
        Assert.True(Vector3.Distance(new(0, 1, 0), Vector3.TransformNormal(Vector3.UnitX, Matrix4x4.CreateFromQuaternion(parent.Rotation))) < 1e-5);
        Assert.True(Vector3.Distance(new(0, 0, 270), child.LocalAngles) < 1e-3);
    }

    [Fact]
    public void Physics_steps_follow_game_time()
    {
        var seen = new List<float>();
        var counter = new Counter { Count = () => seen.Add(SceneWorld.Clock.Delta) };
        SceneWorld.AddRoot("root").Add(counter);
        Frames(1, 0);

        int[] expected = [2, 3, 2, 0];
        double[] frames = [0.05, 0.055, 0.05, 0.05];
        for (int i = 0; i < 4; i++)
        {
            if (i == 3)
                SceneWorld.Clock.Scale = 0;

            seen.Clear();
            Frames(1, frames[i]);
            Assert.Equal(expected[i], seen.Count);
            Assert.All(seen, delta => Assert.Equal(0.02f, delta));
        }
    }

    private sealed class Counter : Component
    {
        public required Action Count;

        protected internal override void OnPhysics() => Count();
    }

    [Fact]
    public void Listeners_may_come_and_go_while_an_event_is_raised()
    {
        var happened = new EventList<int>();
        Action<int> third = _ => Steps.Add("L3");
        bool added = false;
        happened.Add(_ =>
        {
            Steps.Add("L1");
            throw new InvalidOperationException();
        });
        happened.Add(_ =>
        {
            Steps.Add("L2");
            happened.Remove(third);
            if (!added)
                happened.Add(_ => Steps.Add("L4"));
            added = true;
        });
        happened.Add(third);

        happened.Raise(0);
        happened.Raise(0);

        Assert.Equal(["L1", "L2", "L1", "L2", "L4"], Take());
        Assert.Equal(2, Log.Entries.Count);
    }
}
