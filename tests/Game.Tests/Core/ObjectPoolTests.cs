/*
 * Checks that an ObjectPool keeps no more nodes than it was made with, takes each node back to its
 * own pool, and works with AutoKillPooled to return nodes after a set time. Pool builds a filled
 * pool on a new root of the shared world, and time passes only through world.Frame.
 */
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;

namespace Brambello.Game.Tests.Core;

public sealed class ObjectPoolTests : RunTest
{
    private readonly SceneWorld world;

    /// <summary>
    /// Made in the constructor body because field initialisers would run before the RunTest
    /// constructor enters the run.
    /// </summary>
    public ObjectPoolTests() => world = new();

    private ObjectPool Pool(int size)
    {
        var pool = world.AddRoot("pool").Add<ObjectPool>();
        pool.Initialize(size, static parent => parent.AddChild("thing"));
        return pool;
    }

    [Fact]
    public void Keeps_as_many_as_it_made()
    {
        var pool = Pool(2);
        Node[] things = [pool.GetObject()!, pool.GetObject()!, pool.GetObject()!];
        Assert.Equal(0, pool.GetPoolCount());

        // Returning twice must not count twice. Of three nodes the pool keeps two, destroys the
        // third, and hands out the last one kept first.
        foreach (var thing in things)
        {
            thing.ReturnOrDestroy();
            thing.ReturnOrDestroy();
        }

        Assert.Equal(2, pool.GetPoolCount());
        Assert.Equal([false, false, true], things.Select(thing => thing.Destroyed));
        Assert.Same(things[1], pool.GetObject());
    }

    [Fact]
    public void An_object_goes_home_from_anywhere()
    {
        var (pool, other) = (Pool(1), Pool(1));
        var thing = pool.GetObject()!;
        thing.SetParent(other.Node);

        other.ReturnObject(thing);

        Assert.Equal((1, 1), (pool.GetPoolCount(), other.GetPoolCount()));
        Assert.Same(pool.Node, thing.Parent);
        Assert.False(thing.Active);
    }

    [Fact]
    public void Comes_back_by_itself_after_its_time()
    {
        var pool = Pool(1);
        for (int i = 0; i < 2; i++)
        {
            var thing = pool.GetObject()!;
            thing.GetOrAdd<AutoKillPooled>().Restart(0.5f);
            // Half a second is 30 frames at 1/60, so the node is active after 29 and gone after
            // the next.
            for (int frame = 0; frame < 29; frame++)
                world.Frame(1 / 60.0);
            Assert.True(thing.Active);
            world.Frame(1 / 60.0);
            Assert.False(thing.Active);
        }
    }

    [Fact]
    public void Its_time_can_be_halted()
    {
        var thing = Pool(1).GetObject()!;
        var timer = thing.Add<AutoKillPooled>();
        timer.Restart(0.5f);
        for (int frame = 0; frame < 80; frame++)
        {
            // Frames 0 to 9 and 60 to 79 count, 30 in all, while the 50 between must not.
            timer.onUpdate = frame is < 10 or >= 60;
            Assert.True(thing.Active);
            world.Frame(1 / 60.0);
        }

        Assert.False(thing.Active);
    }
}
