using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Tests.Drawing;

public sealed class ParticleTests : WorldTest
{
    public ParticleTests() => SceneWorld.AddRoot("camera").Add<Camera>();

    private ParticleRenderer Particles(ParticleRenderer particles)
    {
        SceneWorld.AddRoot("particles").Add(particles);
        return particles;
    }

    private int Shown(double seconds = 0)
    {
        if (seconds > 0)
            Seconds(seconds);
        else
            Frames(1, 0);
        return SceneWorld.DrawList.QuadCount;
    }

    private Vector2 Middle(int quad)
    {
        var corners = SceneWorld.DrawList.Vertices.Slice(quad * 4, 4);
        return (corners[0].Position + corners[2].Position) / 2;
    }

    private sealed class Comet : Component
    {
        protected internal override void OnFrame() => Node.LocalPosition = new((float)SceneWorld.Clock.Now * 500, 0, 0);
    }

    [Fact]
    public void A_burst_lives_once_and_again_when_switched_on_anew()
    {
        var burst = Particles(new() { Count = 12, Life = 0.5f });
        burst.Play();
        Assert.Equal(12, Shown());
        Assert.Equal(12, Shown(0.4));
        Assert.Equal(0, Shown(0.2));
        Assert.False(burst.IsPlaying);
        burst.Node.Active = false;
        burst.Node.Active = true;
        Assert.Equal(12, Shown());
        Shown(0.6);
        burst.Play();
        Assert.Equal(12, Shown());
    }

    [Fact]
    public void They_can_start_late()
    {
        var burst = Particles(new() { Count = 5, Rate = 10, Delay = 0.5f, Life = 0.3f });
        Assert.Equal(0, Shown(0.4));
        Assert.True(burst.IsPlaying);
        Assert.Equal(6, Shown(0.15));
    }

    [Fact]
    public void A_stream_keeps_its_rate_until_it_is_stopped()
    {
        var stream = Particles(new() { Rate = 20, Life = 1 });
        var child = stream.Node.AddChild("child").Add<ParticleRenderer>();
        (child.Rate, child.Life) = (10, 1);
        Assert.InRange(Shown(3), 29, 32);
        stream.Stop(withChildren: false);
        Assert.InRange(Shown(0.5), 19, 22);
        Assert.InRange(Shown(1), 10, 11);
        stream.Stop();
        Assert.True(child.IsPlaying);
        Assert.Equal(0, Shown(1.1));
        Assert.False(child.IsPlaying);
    }

    [Fact]
    public void Speed_gravity_and_drag_move_a_particle()
    {
        Particles(new() { Count = 1, Life = 2, Speed = 100, Angle = 0, Gravity = -200 });
        Particles(new() { Count = 1, Life = 2, Speed = 100, Angle = 90, Drag = 2 });
        Shown();
        Shown(1);
        Assert.True(Vector2.Distance(new(100, -100), Middle(0)) < 0.1f);
        Assert.True(Vector2.Distance(new(0, 50 * (1 - MathF.Exp(-2))), Middle(1)) < 0.1f);
    }

    [Fact]
    public void They_move_with_their_object_or_stay_behind()
    {
        var with = Particles(new() { Count = 1, Life = 2, Speed = 0 });
        var behind = Particles(new() { Count = 1, Life = 2, Speed = 0, StaysBehind = true });
        behind.Node.LocalScale = new(2);
        Shown();
        with.Node.Position = behind.Node.Position = new(300, 0, 0);
        Shown();
        Assert.Equal([new(300, 0), Vector2.Zero], [Middle(0), Middle(1)]);
        Assert.Equal(60, SceneWorld.DrawList.Vertices[5].Position.Y - SceneWorld.DrawList.Vertices[4].Position.Y, 0.01f);
    }

    [Fact]
    public void They_stand_still_with_game_time_and_allocate_nothing()
    {
        Particles(new() { Rate = 200, Count = 20, Life = new(0.2f, 1), Trail = 0.1f, LastColor = Color.Black });
        SceneWorld.AddRoot("comet").Add<Comet>().Node.Add<TrailRenderer>();
        Seconds(2);
        SceneWorld.Clock.Scale = 0;
        Frames(1);
        var before = SceneWorld.DrawList.Vertices.ToArray();
        Frames(10);
        Assert.Equal(before, SceneWorld.DrawList.Vertices.ToArray());

        SceneWorld.Clock.Scale = 1;
        Assert.Equal(0, SettledAllocation());
    }

    [Fact]
    public void A_trail_follows_the_way_and_can_be_cleared()
    {
        var trail = SceneWorld.AddRoot("trail").Add<TrailRenderer>();
        (trail.Life, trail.Width) = (0.5f, 10);
        for (int i = 0; i <= 60; i++)
        {
            trail.Node.Position = new(i * 10, 0, 0);
            Frames(1);
        }

        float[] places = SceneWorld.DrawList.Vertices.ToArray().Select(v => v.Position.X).ToArray();
        Assert.Equal(600, places.Max(), 0.01f);
        Assert.InRange(places.Min(), 280, 320);

        trail.Clear();
        trail.Node.Position = Vector3.Zero;
        Assert.Equal(0, Shown());
        trail.Node.Position = new(50, 0, 0);
        Assert.InRange(Shown(0.1), 1, 2);
        Assert.Equal(0, Shown(0.6));
    }
}
