using System.Numerics;
using System.Text;
using Brambello.Engine.Animation;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Tests.Animation;

public sealed class AnimatorTests : WorldTest
{
    private const string Pop = """
        <animator name="pop" time="unscaled">
          <when on="true"  seconds="0.25" scale="0.8>1 backOut" alpha="0>1" end="EnableAniEnd"/>
          <when on="false" seconds="0.15" scale="1>0.9"         alpha="1>0" end="CloseAction"/>
        </animator>
        """;

    private sealed class Picture : Component, IHasAlpha, IHasColor
    {
        public int index = 7;
        public List<string> Calls = [];
        public float Alpha { get; set; } = 1;
        public Color Color { get; set; } = Color.White;

        [Operation]
        public void EnableAniEnd() => Calls.Add("EnableAniEnd");

        [Operation]
        public void CloseAction() => Calls.Add("CloseAction");

        [Operation]
        public void Mark(int number) => Calls.Add($"Mark({number})");

        [Operation]
        public void Fail() => throw new InvalidOperationException("broken");

        [Operation]
        public void Hide()
        {
            Calls.Add("Hide");
            Node.Active = false;
        }
    }

    private sealed class Opens(Animator animator) : Component
    {
        protected internal override void OnEnable() => animator.SetBool("on", true);
    }

    private Animator Play(string xml, Action<Node>? fill = null)
    {
        var asset = AnimatorReader.Read(xml, (line, message) => Assert.Fail($"{line}: {message}"));
        return SceneWorld.Build("animated", null, node =>
        {
            node.Add(new Picture { Calls = Steps });
            node.Add(new Animator { Asset = asset });
            fill?.Invoke(node);
        }).Get<Animator>()!;
    }

    [Fact]
    public void A_state_that_follows_another_shows_its_start_first_even_when_it_begins_a_little_early()
    {
        var come = Play("""<animator name="a"><state name="come" seconds="0.5" then="leave"/><state name="leave" seconds="0.5" x="0>100"/></animator>""");
        Frames(1, 0.49995);
        Assert.Equal(("leave", 0), (come.StateName, come.Node.LocalPosition.X));
    }

    [Fact]
    public void Windows_and_tween_components_move_while_game_time_stands_still()
    {
        int frames = 0;
        var owner = SceneWorld.AddRoot("owner").Add<Picture>();
        SceneWorld.Calls.After(owner, 1, () => Steps.Add("call"));
        Tween.Move(owner.Node, new(100, 0, 0), 1).OnEnd(() => Steps.Add("tween"));
        Seconds(0.4);
        SceneWorld.Clock.Scale = 0;

        var window = Play(Pop);
        window.Node.Add(new Opens(window));
        ScaleTween.Begin(owner.Node, 0.5f, new(2, 2, 2)).FinishedOnce = () => Steps.Add($"component after {frames} frames");
        for (; frames < 300; frames++)
        {
            Frames(1);
            if (frames == 13)
                Assert.InRange(window.Node.Get<Picture>()!.Alpha, 0.9f, 0.99f);
            if (frames == 14)
                Assert.Equal((1f, 1f), (window.Node.Get<Picture>()!.Alpha, window.Node.LocalScale.X));
        }

        Assert.Equal(["EnableAniEnd", "component after 29 frames"], Steps);
        Assert.Equal(2, owner.Node.LocalScale.X);

        SceneWorld.Clock.Scale = 1;
        Frames(35);
        Assert.Equal(2, Steps.Count);
        Frames(1);
        Assert.Equal(["tween", "call"], Steps[2..]);
    }

    [Fact]
    public void Hidden_and_shown_in_the_middle_of_closing_it_opens_anew()
    {
        var window = Play(Pop);
        window.SetBool("on", true);
        Seconds(1);
        window.SetBool("on", false);
        Seconds(0.1);
        Assert.NotEqual(1, window.Node.LocalScale.X);
        Steps.Clear();

        window.Node.Active = false;
        window.Node.Active = true;
        Assert.Equal((1f, 1f), (window.Node.LocalScale.X, window.Get<Picture>()!.Alpha));
        window.SetBool("on", true);
        Seconds(2);
        Assert.Equal((1f, 1f), (window.Node.LocalScale.X, window.Get<Picture>()!.Alpha));
        Assert.Equal(["EnableAniEnd"], Steps);
    }

    [Fact]
    public void Closed_in_the_frame_that_opened_it_it_still_ends_its_closing()
    {
        var window = Play(Pop);
        window.SetBool("on", true);
        window.SetBool("on", false);
        Seconds(1);
        Assert.Equal(["CloseAction"], Steps);
    }

    [Fact]
    public void A_long_frame_sends_every_event_in_order()
    {
        var animator = Play("""<animator><state name="clip" seconds="0.5" events="0.3 Mark(2); 0.1 Mark(1); 0.2 Fail" end="Mark(3)"/></animator>""");
        SceneWorld.Frame(1);
        Assert.Equal(["Mark(1)", "Mark(2)", "Mark(3)"], Steps);
        Assert.Equal(2, animator.StateTime, 6);
        Assert.Equal("broken", Assert.Single(Log.Entries).Text);
    }

    [Fact]
    public void Unknown_names_and_wrong_types_are_ignored_and_a_trigger_waits_for_its_state()
    {
        var animator = Play("""
            <animator>
              <state name="start" seconds="1" then="ready"/>
              <state name="ready"/>
              <state name="hit" from="ready" on="Hit" seconds="0.1" then="ready" events="0 Mark(9)"/>
              <state name="step" on="Step=2"/>
            </animator>
            """);

        animator.SetBool("Step", true);
        animator.SetInt("Nothing", 2);
        animator.SetTrigger("Hit");
        Seconds(0.9);
        Assert.Equal("start", animator.StateName);

        Seconds(0.15);
        Assert.Equal("hit", animator.StateName);

        Seconds(1);
        Assert.Equal(("ready", 0), (animator.StateName, animator.GetInt("Step")));
        Assert.Equal(["Mark(9)"], Steps);
    }

    [Fact]
    public void A_value_leads_to_its_state_once_and_can_go_with_a_trigger()
    {
        var animator = Play("""
            <animator>
              <state name="Idle"/>
              <state name="up" on="Goal Direction=1" seconds="0.1" then="Idle"/>
              <state name="down" on="Goal Direction=2" seconds="0.1" then="Idle"/>
              <state name="step2" on="Step=2" seconds="0.1" then="Idle" field="index 0>5"/>
            </animator>
            """);
        animator.SetInt("Step", 2);
        Frames(1);
        Assert.Equal("step2", animator.StateName);
        Seconds(1);
        Assert.Equal(("Idle", 5), (animator.StateName, animator.Get<Picture>()!.index));

        animator.SetInt("Direction", 2);
        Frames(1);
        Assert.Equal("Idle", animator.StateName);
        animator.SetTrigger("Goal");
        Frames(1);
        Assert.Equal("down", animator.StateName);

        animator.Node.Active = false;
        Assert.Equal(7, animator.Get<Picture>()!.index);
    }

    [Fact]
    public void Values_build_on_what_was_authored_and_go_back_when_a_state_leaves_them_alone()
    {
        var animator = Play("""
            <animator>
              <state name="clip" target="body" seconds="1" y="0>-20" scale="2" color="ff0000"><part target="shadow" active="false"/></state>
              <state name="rest"/>
            </animator>
            """, node =>
        {
            var body = node.AddChild("frame").AddChild("body");
            body.Add<Picture>();
            (body.LocalPosition, body.LocalScale) = (new(5, 50, 0), new(0.5f));
            node.AddChild("shadow");
        });
        var body = animator.Node.Find("frame/body")!;

        Seconds(1);
        Assert.Equal((30, 1, new Color(1, 0, 0)), (body.LocalPosition.Y, body.LocalScale.X, body.Get<Picture>()!.Color));
        Assert.False(animator.Node.Find("shadow")!.Active);

        animator.Play("rest");
        Frames(1);
        Assert.Equal((50, 0.5f, Color.White), (body.LocalPosition.Y, body.LocalScale.X, body.Get<Picture>()!.Color));
        Assert.False(animator.Node.Find("shadow")!.Active);

        animator.Node.Active = false;
        Assert.True(animator.Node.Find("shadow")!.Active);
    }

    [Fact]
    public void With_a_blend_each_state_begins_from_what_was_shown_last()
    {
        var animator = Play("""
            <animator blend="0.4">
              <state name="lie" seconds="1" x="0>-100"/>
              <state name="hop" x="50"><part target="shadow" active="false"/></state>
              <state name="stand"/>
            </animator>
            """, static node => node.AddChild("shadow"));
        var node = animator.Node;
        Seconds(1);
        Assert.Equal(-100, node.LocalPosition.X);

        foreach (string state in (string[])["stand", "hop", "lie", "hop", "stand"])
        {
            animator.Play(state);
            for (int frame = 0; frame < 12; frame++)
            {
                float before = node.LocalPosition.X;
                Frames(1);
                Assert.InRange(node.LocalPosition.X, before - 15, before + 15);
                Assert.False(state == "hop" && node.Find("shadow")!.Active);
            }
        }

        Seconds(0.25);
        Assert.Equal(0, node.LocalPosition.X);
        node.LocalPosition = Vector3.UnitX;
        Frames(1);
        Assert.Equal(1, node.LocalPosition.X);
    }

    [Fact]
    public void Switched_off_it_holds_its_place_in_the_clip()
    {
        var animator = Play("""<animator><state name="clip" seconds="1" x="0>100"/><state name="hit" on="Hit" seconds="1" x="0>100"/></animator>""");
        Seconds(0.5);
        animator.Enabled = false;
        Seconds(1);
        Assert.Equal((0.5, 50), (animator.StateTime, animator.Node.LocalPosition.X), Near);
        animator.Enabled = true;
        Seconds(0.25);
        Assert.Equal((0.75, 75), (animator.StateTime, animator.Node.LocalPosition.X), Near);
        animator.JumpTo("clip", 1);
        Frames(1);
        Assert.Equal(100, animator.Node.LocalPosition.X);

        animator.Enabled = false;
        animator.SetTrigger("Hit");
        Seconds(1);
        animator.Enabled = true;
        Seconds(0.25);
        Assert.Equal((0.25, 25), (animator.StateTime, animator.Node.LocalPosition.X), Near);
    }

    [Fact]
    public void An_event_may_hide_its_own_object()
    {
        var animator = Play("""<animator><state name="clip" seconds="0.1" alpha="1>0" events="0.1 Hide; 0.1 Mark(1)"/></animator>""");
        Seconds(1);
        Assert.Equal(["Hide"], Steps);
        Assert.Equal(1, animator.Get<Picture>()!.Alpha);
    }

    [Fact]
    public void A_template_names_its_animator()
    {
        string file = Path.GetTempFileName();
        var writer = new ArchiveWriter();
        writer.Add("pop.xml", AssetKind.Animator, Encoding.UTF8.GetBytes(Pop));
        writer.Save(file);
        using var archive = Archive.Open(file);
        SceneWorld.Assets.Open(archive);
        var window = SceneWorld.Builder.Build(SceneWorld.Templates.Read("window", """<group size="100,100" animator="pop"><group name="box"/></group>""")!);
        window.Get<Animator>()!.SetBool("on", true);
        Frames(1);
        Assert.InRange(window.LocalScale.X, 0.8f, 0.9f);
        File.Delete(file);
    }

    [Fact]
    public void Idling_animators_allocate_nothing()
    {
        for (int i = 0; i < 81; i++)
            Play("""<animator><state name="Idle" loop="true" seconds="2" scale="1>1.03>1 sineInOut"/><state name="Kill" on="Kill"/></animator>""");
        Assert.Equal(0, SettledAllocation());
    }

    [Theory]
    [InlineData("""<state name="a" secnds="1"/>""", "secnds")]
    [InlineData("""<state name="a" seconds="soon"/>""", "soon")]
    [InlineData("""<state name="a" then="b" seconds="1"/>""", "\"b\"")]
    [InlineData("""<state name="a" seconds="1" then="a" loop="true"/>""", "lead on")]
    [InlineData("""<state name="a" seconds="1" events="2 Late"/>""", "after the clip's end")]
    [InlineData("""<state name="a" seconds="1" events="Now"/>""", "no event")]
    [InlineData("""<state name="a" scale="1>big"/>""", "big")]
    [InlineData("""<state name="a" scale="1>2 bounce"/>""", "bounce")]
    [InlineData("""<state name="a" active="false"/>""", "target")]
    [InlineData("""<when on="true" of="true"/>""", "on, of")]
    [InlineData("""<state name="a"/><state name="b" on="X"/><state name="c" on="X=2"/>""", "X is used")]
    [InlineData("""<clip/>""", "<clip>")]
    [InlineData("""<state name="a">""", "")]
    public void Faults_are_reported_with_their_line(string states, string message)
    {
        var faults = new List<(int Line, string Message)>();
        Assert.Null(AnimatorReader.Read($"<animator>\n\n{states}\n</animator>", (line, text) => faults.Add((line, text))));
        Assert.Contains(faults, f => f.Line >= 3 && f.Message.Contains(message));
    }

    private static bool Near((double, float) a, (double, float) b) => Math.Abs(a.Item1 - b.Item1) < 1e-3 && Math.Abs(a.Item2 - b.Item2) < 1e-2;
}
