using System.Numerics;
using Brambello.Engine.Hosting;
using Brambello.Engine.Walking;

namespace Brambello.Engine.Tests.Walking;

public sealed class WalkingTests : WorldTest
{
    private const float Height = 500;

    /// <summary>A yard of 20 by 20 units with a round house in its middle.</summary>
    private static readonly WalkGrid yard = WalkGrid.Of(new(-10), new(9.9f), point => point.Length() > 3);

    private WalkableGround Ground(WalkGrid cells)
    {
        var node = SceneWorld.AddRoot("ground");
        node.Position = new(0, Height, 0);
        return (WalkableGround)node.Add(new WalkableGround { Cells = cells });
    }

    private WalkAgent Agent(float x, float z)
    {
        var node = SceneWorld.AddRoot("agent");
        node.Position = new(x, Height, z);
        return (WalkAgent)node.Add(new WalkAgent { Speed = 4, Radius = 1 });
    }

    private void Send(WalkAgent agent, float x, float z)
    {
        var path = new WalkPath();
        SceneWorld.Walking.FindPath(agent.Node.Position, new(x, Height, z), path);
        agent.Follow(path);
    }

    [Fact]
    public void AGridComesBackFromItsText()
    {
        Assert.True(WalkGrid.TryParse(yard.ToString(), out var read));
        Assert.Equal(yard.Cells, read.Cells);
        Assert.All(["1,2", "1,2,0", "1,x,3", "0,0,99999999"], text => Assert.False(WalkGrid.TryParse(text, out _)));
    }

    [Fact]
    public void ASampleMeasuresInSpaceAndKnowsOnlyShownGrounds()
    {
        var ground = Ground(yard);
        Assert.Equal(new Vector3(5, Height, 5), SceneWorld.Walking.Sample(new(5, Height - 1, 5), 1.1f));
        Assert.Null(SceneWorld.Walking.Sample(new(11, Height - 1, 5), 1.3f));
        Assert.Equal(10, SceneWorld.Walking.Sample(new(11, Height - 1, 5), 1.5f)!.Value.X, 0.02f);
        ground.Node.Active = false;
        Assert.Null(SceneWorld.Walking.Sample(new(5, Height, 5)));
    }

    [Fact]
    public void AnAgentWalksAroundAHouseAndBrakesOverTheLastUnit()
    {
        Ground(yard);
        var agent = Agent(-6, 0);
        Send(agent, 6, 0);
        Assert.Equal(4, agent.DesiredVelocity.Length(), 0.001f);
        Assert.InRange(agent.RemainingDistance, 13, 14.5f);
        for (int i = 0; i < 400 && agent.RemainingDistance > 0.5f; i++)
        {
            Frames(1);
            Assert.True(new Vector2(agent.Node.Position.X, agent.Node.Position.Z).Length() > 2.6f);
        }

        Assert.Equal(4 * agent.RemainingDistance, agent.DesiredVelocity.Length(), 0.001f);
        Seconds(2);
        Assert.Equal(new(6, Height, 0), agent.Node.Position);
        Assert.InRange(agent.Node.WorldAngles.Y, 50, 130);
    }

    [Fact]
    public void ThereIsNoWayToAnotherIslandUntilABridgeOpens()
    {
        Ground(WalkGrid.Of(new(-10, -2), new(10, 2), point => Math.Abs(point.X) > 2));
        var agent = Agent(-6, 0);
        Send(agent, 6, 0);
        Assert.Equal(Vector3.Zero, agent.DesiredVelocity);
        Ground(WalkGrid.Of(new(-2, 1), new(2, 1.4f), _ => true));
        Send(agent, 6, 0);
        Seconds(5);
        Assert.Equal(6, agent.Node.Position.X);
    }

    [Fact]
    public void AnAgentThatIsSwitchedOnStepsOntoTheGrid()
    {
        Ground(yard);
        var agent = Agent(5, 5);
        agent.Enabled = false;
        agent.Node.Position = new(30, 0, 5);
        Frames(2);
        Assert.Equal(30, agent.Node.Position.X);
        agent.Enabled = true;
        Assert.True(Vector3.Distance(new(10, Height, 5), agent.Node.Position) < 0.02f);
    }

    [Fact]
    public void AgentsThatMeetHeadOnPassEachOther()
    {
        Ground(yard);
        var (one, other) = (Agent(-6, 7), Agent(6, 7));
        Send(one, 6, 7);
        Send(other, -6, 7);
        float closest = float.MaxValue;
        for (int i = 0; i < 360; i++)
        {
            Frames(1);
            closest = Math.Min(closest, Vector3.Distance(one.Node.Position, other.Node.Position));
        }

        Assert.True(closest > 0.6f, $"They came as close as {closest}.");
        Assert.Equal((6, -6), (one.Node.Position.X, other.Node.Position.X));
    }

    [Fact]
    public void ACrowdAlwaysArrivesAndStaysOnTheGrid()
    {
        Ground(yard);
        var random = new RandomSource(7);
        var crowd = Enumerable.Range(0, 10).Select(i => Agent(i - 5, 6)).ToList();
        for (int round = 0; round < 20; round++)
        {
            crowd.ForEach(agent => Send(agent, random.Between(-5, 5), random.Between(-5, 5)));
            var walking = crowd.ToList();
            for (int i = 0; i < 900 && walking.Count > 0; i++)
            {
                Frames(1);
                walking.RemoveAll(agent => agent.RemainingDistance < 0.4f);
            }

            Assert.Empty(walking);
            Assert.All(crowd, agent => Assert.NotNull(SceneWorld.Walking.Sample(agent.Node.Position, 0.05f)));
        }
    }
}
