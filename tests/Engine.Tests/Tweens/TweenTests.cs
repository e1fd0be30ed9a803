using System.Numerics;
using Brambello.Engine.Tweens;

namespace Brambello.Engine.Tests.Tweens;

public sealed class TweenTests : WorldTest
{
    private Sequence TwoMoves(out Func<float> x)
    {
        var node = SceneWorld.AddRoot("piece");
        x = () => node.Position.X;
        return new Sequence(node) { Curve = Curve.QuadIn }
            .Insert(0, Tween.Move(node, new(10, 0, 0), 0.112, Curve.Linear).OnEnd(() => Steps.Add("first")))
            .Insert(0.112, Tween.Move(node, new(20, 0, 0), 0.112, Curve.Linear).OnEnd(() => Steps.Add("second")));
    }

    [Fact]
    public void A_sequence_waits_for_play_and_its_curve_bends_the_times_within()
    {
        var sequence = TwoMoves(out var x);
        Seconds(1);
        Assert.Equal((0f, true, false), (x(), sequence.Active, sequence.Playing));

        sequence.Play();
        (double Seconds, float X)[] expected = [(0.112, 5), (0.056, 11.25f), (0.056, 20)];
        foreach (var (seconds, at) in expected)
        {
            SceneWorld.Frame(seconds);
            Assert.Equal(at, x(), 3);
        }

        Assert.Equal(["first", "second"], Steps);
        Assert.False(sequence.Active);
    }

    [Theory]
    [InlineData(false, 5f, new string[0])]
    [InlineData(true, 20f, new[] { "first", "second", "all" })]
    public void A_killed_sequence_stays_or_jumps_to_its_end(bool complete, float at, string[] steps)
    {
        var sequence = TwoMoves(out var x).OnEnd(() => Steps.Add("all"));
        sequence.Play();
        SceneWorld.Frame(0.112);
        sequence.Kill(complete);
        Seconds(1);
        Assert.Equal(at, x(), 3);
        Assert.Equal(steps, Steps);
    }

    [Fact]
    public void A_pause_takes_no_time()
    {
        var node = SceneWorld.AddRoot("piece");
        var tween = Tween.Move(node, new(100, 0, 0), 1, Curve.Linear);
        SceneWorld.Frame(0.25);
        tween.Pause();
        SceneWorld.Frame(5);
        tween.Play();
        SceneWorld.Frame(0.25);
        Assert.Equal(50, node.Position.X, 3);
    }

    [Fact]
    public void Ping_pong_comes_back()
    {
        var node = SceneWorld.AddRoot("text");
        Tween.Scale(node, 2, 0.16, Curve.QuadInOut).PingPong().OnEnd(() => Steps.Add("back"));
        SceneWorld.Frame(0.16);
        Assert.Equal(Vector3.One * 2, node.LocalScale);
        SceneWorld.Frame(0.16);
        Assert.Equal(Vector3.One, node.LocalScale);
        Assert.Equal(["back"], Steps);
    }

    [Fact]
    public void Killed_by_id_or_destroyed_it_stays_and_tells_nobody()
    {
        var kept = SceneWorld.AddRoot("kept");
        var lost = SceneWorld.AddRoot("lost");
        int id = Tween.Move(kept, new(100, 0, 0), 1, Curve.Linear).OnEnd(() => Steps.Add("kept")).Id;
        var second = Tween.Move(lost, new(100, 0, 0), 1, Curve.Linear).OnEnd(() => Steps.Add("lost"));
        SceneWorld.Frame(0.5);
        SceneWorld.Tweens.Kill(id);
        lost.Destroy();
        Assert.False(second.Active);
        Seconds(1);
        Assert.Equal(50, kept.Position.X, 3);
        Assert.Empty(Steps);
        Assert.Equal(0, SceneWorld.Tweens.Count);
    }

    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(2)]
    public void A_path_reports_every_point_in_order(double frame)
    {
        var node = SceneWorld.AddRoot("car");
        Tween.Path(node, [new(100, 0, 0), new(100, 100, 0), new(200, 100, 0)], 3 * 0.45, count =>
            Steps.Add($"{count} at {node.Position.X:0},{node.Position.Y:0}"))
            .OnEnd(() => Steps.Add("end"));
        for (double time = 0; time < 1.4; time += frame)
            SceneWorld.Frame(frame);
        string[] expected = frame < 1
            ? ["0 at 4,0", "1 at 100,0", "2 at 100,100", "3 at 200,100", "end"]
            : ["0 at 200,100", "1 at 200,100", "2 at 200,100", "3 at 200,100", "end"];
        Assert.Equal(expected, Steps);
    }

    [Fact]
    public void A_shake_keeps_within_its_strength_and_ends_at_rest()
    {
        var node = SceneWorld.AddRoot("camera");
        node.LocalPosition = new(3, 4, 5);
        Tween.Shake(node, 0.35, 14, 65, 140, true);
        float farthest = 0;
        for (int i = 0; i < 20; i++)
        {
            Frames(1);
            farthest = Math.Max(farthest, Vector3.Distance(node.LocalPosition, new(3, 4, 5)));
        }

        Assert.InRange(farthest, 5, 14);
        Frames(2);
        Assert.Equal(new(3, 4, 5), node.LocalPosition);
    }

    [Theory]
    [InlineData("quadOut", 0.5f, 0.75f)]
    [InlineData("backOut", 1f, 1f)]
    [InlineData("expoOut", 1f, 1f)]
    [InlineData("0,0 1,1", 0.3f, 0.3f)]
    [InlineData("0,0 0.5,2 1,0", 0.5f, 2f)]
    [InlineData("0.2,5 1,0", 0f, 5f)]
    public void Curves_are_read_by_name_or_points(string text, float t, float value)
    {
        Assert.True(Curve.TryParse(text, out var curve));
        Assert.Equal(value, curve.At(t), 4);
    }

    [Theory]
    [InlineData("bounce")]
    [InlineData("0,0 0,1")]
    [InlineData("")]
    [InlineData("1,2,3")]
    public void Other_texts_are_no_curves(string text) => Assert.False(Curve.TryParse(text, out _));
}
