using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Tests.Puzzle;

public sealed class MovementTests : BoardTest
{
    [Fact]
    public void A_slide_goes_round_and_ends_where_it_was_told_to_begin()
    {
        Node[] ring = [.. Enumerable.Range(0, 4).Select(i => SceneWorld.AddRoot($"stop {i}"))];
        for (int i = 0; i < ring.Length; i++)
            ring[i].Position = new(100 * i, 0, 0);
        var mover = SceneWorld.AddRoot("mover");
        int arrivals = 0;
        mover.Add<SliderMovement>().Move(ring, 1, () => arrivals++);

        foreach (int stop in (int[])[2, 3, 0, 1])
        {
            Assert.Equal(0, arrivals);
            Seconds(0.15);
            Assert.Equal(100 * stop, mover.Position.X, 1f);
        }

        Assert.Equal(1, arrivals);
    }

    [Fact]
    public void A_path_shares_its_time_among_its_points()
    {
        var mover = SceneWorld.AddRoot("mover");
        mover.Add<PathMovement>().Move([new(10, 0, 0), new(10, 50, 0), new(0, 50, 0)], 0.9, null);
        Seconds(0.6);
        Assert.Equal(0, Vector3.Distance(new(10, 50, 0), mover.Position), 0.1f);
    }

    [Fact]
    public void A_second_path_goes_on_with_the_points_of_the_first()
    {
        var mover = SceneWorld.AddRoot("mover").Add<PathMovement>();
        int first = 0, second = 0;
        mover.Move([new(10, 0, 0), new(20, 0, 0), new(30, 0, 0)], 0.9, () => first++);
        Seconds(0.1);
        mover.Move([new(40, 0, 0)], 0.6, () => second++);

        Seconds(2);

        Assert.Equal((40, 0, 1), (mover.Node.Position.X, first, second));
    }
}
