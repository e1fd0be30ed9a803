using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Tests.Scripting;

public sealed class ScriptTests : WorldTest
{
    [Fact]
    public void Each_line_is_a_step_and_notes_are_left_out()
    {
        var steps = Script.Parse("# start\n\nwait 1.5 # a while\nuntil a/b\r\ngone a 20\ntap 540,1600\ndrag a 1,2\nkey escape\nshot a.png\nlog  two  words #1");
        Assert.Equal(
        [
            new Step.Wait(1.5) { Line = 3 },
            new Step.Until("a/b", true, 10) { Line = 4 },
            new Step.Until("a", false, 20) { Line = 5 },
            new Step.Tap(new(null, new(540, 1600))) { Line = 6 },
            new Step.Drag(new("a"), new(null, new(1, 2))) { Line = 7 },
            new Step.Press(Key.Escape) { Line = 8 },
            new Step.Shot("a.png") { Line = 9 },
            new Step.Say("two  words #1") { Line = 10 },
        ], steps);
    }

    [Theory]
    [InlineData("jump high", "There is no step \"jump\"")]
    [InlineData("drag a", "should read: drag PLACE PLACE")]
    [InlineData("wait soon", "\"soon\" is no number")]
    [InlineData("wait -1", "\"-1\" is no number")]
    [InlineData("key Any", "There is no key \"Any\"")]
    [InlineData("key 7", "There is no key \"7\"")]
    public void A_mistake_is_named_with_its_line(string line, string message)
    {
        var error = Assert.Throws<ScriptException>(() => Script.Parse("wait 1\n" + line));
        Assert.StartsWith("line 2: ", error.Message);
        Assert.Contains(message, error.Message);
    }

    [Fact]
    public void A_tap_presses_and_releases_where_the_camera_shows_the_object()
    {
        Scene();
        Play("tap button\ntap 540,1600");
        Assert.Equal(["down 640,860", "up 640,860", "down 540,1600", "up 540,1600"], Steps);
    }

    [Fact]
    public void A_drag_moves_over_several_frames()
    {
        var hand = Scene();
        Play("drag 400,900 510,900");
        Assert.Equal(["down 400,900", "up 510,900"], Steps);
        Assert.True(hand.Moves >= 8);
        Assert.True(Vector2.Distance(new(110, 0), hand.Dragged) < 0.01f);
    }

    [Fact]
    public void Waiting_ends_with_the_frame_that_shows_or_hides()
    {
        Scene();
        var late = SceneWorld.AddRoot("late");
        late.Active = false;
        SceneWorld.AddRoot("timer").Add(new Timer { Step = frame => late.Active = frame is >= 30 and < 60 });
        List<double> times = [];
        Play("until late\nlog\ngone late\nlog\nwait 0.5\nlog", _ => times.Add(SceneWorld.Clock.RealNow * 60));
        Assert.Equal([30, 60, 90], times.Select(t => Math.Round(t)));
    }

    [Theory]
    [InlineData("tap nothing", "\"nothing\" is missing or hidden")]
    [InlineData("tap far", "\"far\" is off the screen")]
    [InlineData("tap unseen", "No camera shows \"unseen\"")]
    [InlineData("tap below", "\"below\" is covered by \"button\"")]
    [InlineData("until nothing 0.1", "\"nothing\" was not shown after 0.1 s")]
    [InlineData("gone button 0.1", "\"button\" was still shown after 0.1 s")]
    public void What_cannot_be_done_is_told_with_its_line(string line, string message)
    {
        Scene();
        SceneWorld.AddRoot("far").LocalPosition = new(0, 1000, 0);
        SceneWorld.AddRoot("unseen").Layer = 9;
        SceneWorld.AddRoot("below");
        var error = Assert.Throws<ScriptException>(() => Play("\n" + line));
        Assert.StartsWith("line 2: ", error.Message);
        Assert.Contains(message, error.Message);
    }

    private Hand Scene()
    {
        SceneWorld.AddRoot("camera").Add(new Camera { LayerMask = 1 });
        var button = SceneWorld.AddRoot("button");
        button.LocalPosition = new(100, 50, 0);
        button.Add(new TouchArea { Centre = new(0, 50), Size = new(400, 400) });
        return (Hand)button.Add(new Hand { Steps = Steps });
    }

    private void Play(string script, Action<string>? say = null)
    {
        var player = new ScriptPlayer(SceneWorld) { Shoot = _ => { }, Say = say ?? Steps.Add };
        foreach (var _ in player.Play(Script.Parse(script)))
            SceneWorld.Frame(ScriptPlayer.Frame);
    }

    private sealed class Timer : Component
    {
        public required Action<long> Step;

        protected internal override void OnFrame() => Step(SceneWorld.Clock.FrameNumber);
    }

    /// <summary>Writes down what the pointer does.</summary>
    private sealed class Hand : Component
    {
        public required List<string> Steps;
        public int Moves;
        public Vector2 Dragged;

        protected internal override void OnFrame()
        {
            foreach (var pointer in SceneWorld.Input.Pointers)
            {
                if (pointer.WentDown)
                    Steps.Add($"down {pointer.Position.X:0},{pointer.Position.Y:0}");
                if (pointer.WentUp)
                    Steps.Add($"up {pointer.Position.X:0},{pointer.Position.Y:0}");
                if (pointer.Moved != default)
                    Moves++;
                Dragged = pointer.Dragged;
            }
        }
    }
}
