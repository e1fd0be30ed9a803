using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;

namespace Brambello.Game.Tests.Core;

public sealed class CollectionTests : RunTest
{
    [Fact]
    public void A_missing_container_is_empty()
    {
        List<int>? list = null;
        Assert.True(list.IsNullOrEmpty());
        Assert.False(list.IsAny() || list.IsInOfRange(0) || list.AddNotNull(1) || ((int[]?)null).IsInOfCount(0));
        Assert.True(new Stack<string>(["a"]).IsAny() && new Dictionary<int, int> { [1] = 1 }.IsAny() && Array.Empty<int>().IsInOfCount(0));
        Assert.Equal(0, list.GetRandomItem());
    }

    [Fact]
    public void Only_the_first_excluded_element_is_left_out()
    {
        Assert.Equal(0, new List<int> { 5 }.GetRandomWithoutItem(5));
        Assert.Equal(5, new List<int> { 5, 5 }.GetRandomWithoutItem(5));
        List<int> list = [1, 2];
        Assert.Contains(list.GetRandomWithoutItem(3), list);
        Assert.Equal(2, list.Count);
    }

    [Fact]
    public void Shuffling_leaves_the_runs_other_draws_alone()
    {
        Run.Set(new RandomSource(1));
        int expected = new RandomSource(1).Next(0, int.MaxValue);
        int[] shuffled = [1, 2, 3, 4, 5];
        shuffled.ShuffleRandom();
        Assert.Equal([1, 2, 3, 4, 5], shuffled.Order());
        Assert.Equal(expected, RandomSource.Instance.Next(0, int.MaxValue));
    }

    [Fact]
    public void The_same_seed_shuffles_alike()
    {
        Assert.Equal(Shuffled(), Shuffled());

        static List<int> Shuffled()
        {
            using var run = new Run().Enter();
            Run.Set(new RandomSource(7));
            List<int> list = [.. Enumerable.Range(0, 20)];
            list.ShuffleRandom();
            return list;
        }
    }

    [Fact]
    public void Destroyed_objects_are_not_added()
    {
        var node = new SceneWorld().AddRoot("gone");
        node.Destroy();
        List<Node> nodes = [];
        nodes.AddRangeIfNotNull([node, null]);
        Assert.False(nodes.AddIfNotContains(node));
        Assert.Empty(nodes);
    }

    [Fact]
    public void A_stretch_is_overwritten_whole_or_not_at_all()
    {
        List<string> list = ["a", "b", "c"];
        Assert.False(list.SetRangeItem(1, ["x", "y", "z"]));
        Assert.Equal(["a", "b", "c"], list);
        Assert.True(list.SetRangeItem(-2, ["x", "y", "z"]));
        Assert.Equal(["x", "y", "z"], list);
    }

    [Fact]
    public void Changes_to_lists_and_maps()
    {
        List<int> list = [1, 1, 2];
        GenericExtensions.RemoveRange(list, [1]);
        list.AddRangeNotContains([2, 3, 3]);
        Assert.Equal([1, 2, 3], list);
        Assert.Equal("123", GenericExtensions.ToString(list));
        Assert.Equal("{a,b}", new[] { "a", "b" }.ToStringShowInner());

        List<int> old = [7];
        var map = new Dictionary<int, List<int>> { [1] = old };
        map.AddNotContains(1, []);
        Assert.Same(old, map[1]);
        map.AddOrOverride(1, list);
        Assert.Empty(old);
        Assert.Same(list, map[1]);
    }

    [Fact]
    public void A_pool_hands_out_the_longest_free()
    {
        var pool = new PoolList<string>();
        pool.Add("a");
        pool.Add("a");
        pool.Add("b");
        Assert.Equal("a", pool.Use());
        pool.Collect("a");
        Assert.Equal("b", pool.Use());
        Assert.True(pool.IsUsed("b"));
        Assert.Equal((1, 1), (pool.GetAvailableCount(), pool.GetUsedCount()));
        Assert.Null(pool.GetUsedObject(1));
        Assert.Null(new PoolList<string>().Use());
    }
}
