using System.Globalization;
using System.Text;

namespace Brambello.Game.Tests.Economy;

/// <summary>Where goods come from and where they go.</summary>
public enum Source { Start, Stages, Steps, Animals, Gifts, Missions, Pass, Events, Ads, Themes, Continues, Items, Hearts, Bags, Exchange }

/// <summary>Income and spending by source. It watches what the player holds, so it depends on no report of the game's own.</summary>
public sealed class Ledger
{
    private readonly Dictionary<int, long> held = [];
    private readonly List<(Source Source, int Item, long Change)> entries = [];

    /// <summary>Whether the player holds just what was booked.</summary>
    public bool IsBalanced => Goods.Counted.All(item => Goods.Held(item) == held.GetValueOrDefault(item));

    /// <summary>Books all that has changed since the last entry.</summary>
    public void Book(Source source)
    {
        foreach (int item in Goods.Counted)
        {
            long change = Goods.Held(item) - held.GetValueOrDefault(item);
            if (change != 0)
                entries.Add((source, item, change));
            held[item] = Goods.Held(item);
        }
    }

    public long Earned(int item, Source? source = null) => Changes(item, source).Where(static change => change > 0).Sum();

    public long Spent(int item, Source? source = null) => -Changes(item, source).Where(static change => change < 0).Sum();

    /// <summary>All that a source has brought, in gold.</summary>
    public double Worth(Source source) => Goods.Counted.Sum(item => Goods.Worth(item, Earned(item, source)));

    /// <summary>The share of all income in that currency that was spent, on one thing or on all.</summary>
    public double ShareSpent(int item, Source? source = null) => (double)Spent(item, source) / Earned(item);

    public override string ToString()
    {
        int[][] columns = [[Goods.Gold], [Goods.Diamond], Goods.Items, [Goods.Apple], [Goods.Medicine]];
        var table = new StringBuilder("| | gold | diamonds | items | apples | medicine | income in gold |\n");
        foreach (var source in Enum.GetValues<Source>())
        {
            var cells = columns.Select(items => $"+{items.Sum(item => Earned(item, source))} -{items.Sum(item => Spent(item, source))}");
            table.Append(CultureInfo.InvariantCulture, $"| {source} | {string.Join(" | ", cells)} | {Worth(source):0} |\n");
        }

        return table + $"| left | {string.Join(" | ", columns.Select(items => items.Sum(held.GetValueOrDefault)))} | |";
    }

    private IEnumerable<long> Changes(int item, Source? source) =>
        entries.Where(entry => entry.Item == item && (source is null || entry.Source == source)).Select(static entry => entry.Change);
}
