using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Triggers;

namespace Brambello.Engine.Tests.Triggers;

public sealed class TriggerTests : WorldTest
{
    private sealed class Listener(List<string> heard) : Component, ITriggered
    {
        public void OnTriggerEnter(Node other) => heard.Add("enter " + other.Name);

        public void OnTriggerExit(Node other) => heard.Add("exit " + other.Name);
    }

    private TriggerVolume Volume(string name, Vector3 size, float x = 0, float z = 0)
    {
        var node = SceneWorld.AddRoot(name);
        node.Position = new(x, 0, z);
        return (TriggerVolume)node.Add(new TriggerVolume { Size = size });
    }

    [Fact]
    public void APairThatWasSwitchedOffIsEnteredAnewWithoutAnExit()
    {
        Volume("pond", new(4, 2, 4));
        var duck = Volume("duck", Vector3.Zero).Node;
        duck.Add(new Listener(Steps));
        Frames(5);
        duck.Active = false;
        duck.Active = true;
        Frames(5);
        duck.Position = new(2.6f, 0, 0);
        Frames(5);
        Assert.Equal(["enter pond", "enter pond", "exit pond"], Steps);
        Assert.Equal(0, SettledAllocation());
    }

    [Theory]
    [InlineData(0, 3, -3, true)]
    [InlineData(0, 3, 3, false)]
    [InlineData(1, 3, -3, true)]
    [InlineData(1, 2, 2, false)]
    public void ABoxTurnsWithItsObject(float otherSize, float x, float z, bool overlaps)
    {
        var ditch = Volume("ditch", new(10, 2, 1));
        ditch.Node.LocalAngles = new(0, 45, 0);
        Assert.Equal(overlaps, ditch.Overlaps(Volume("other", new(otherSize), x, z)));
    }
}
