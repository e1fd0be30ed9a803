using System.Globalization;
using Brambello.ContentBuilder.Stages;

namespace Brambello.ContentBuilder.Playing;

/// <summary>The command line options of <c>ContentBuilder stage</c>.</summary>
internal sealed record ReportOptions
{
    public const string Usage = "ContentBuilder stage [17, 31-40, 3,8,12-15, all or demo] [PLAYS] [--rate PERCENT,...] [--threads N]";

    /// <summary>The win rate of so many plays is within about three points of the truth, which is less than one move is worth.</summary>
    private const int UsualPlays = 300;

    /// <summary>Ranges of stage numbers.</summary>
    public (int First, int Last)[] Ranges { get; private init; } = [(1, Stage.FirstDemonstration - 1)];

    public int Plays { get; private init; } = UsualPlays;

    /// <summary>The win rates for which the report tells the limit.</summary>
    public int[] Rates { get; private init; } = [30, 50, 70, 90];

    public int Threads { get; private init; } = Environment.ProcessorCount;

    /// <exception cref="ArgumentException">Tells what is wrong.</exception>
    public static ReportOptions Parse(ReadOnlySpan<string> words)
    {
        var read = new ReportOptions();
        for (int plain = 0; words.Length > 0;)
        {
            (read, int used) = words switch
            {
                ["--rate", var rates, ..] => (read with { Rates = [.. rates.Split(',').Select(static rate => Number(rate, most: 100))] }, 2),
                ["--threads", var threads, ..] => (read with { Threads = Number(threads) }, 2),
                [var stages, ..] when plain == 0 => (read with { Ranges = RangesOf(stages) }, 1),
                [var plays, ..] when plain == 1 => (read with { Plays = Number(plays) }, 1),
                _ => throw Wrong(words[0]),
            };
            if (used == 1)
                plain++;
            words = words[used..];
        }

        return read;
    }

    public bool Includes(int number) => Ranges.Any(range => number >= range.First && number <= range.Last);

    private static (int, int)[] RangesOf(string stages) => stages switch
    {
        "all" => new ReportOptions().Ranges,
        "demo" => [(Stage.FirstDemonstration, int.MaxValue)],
        _ => [.. stages.Split(',').Select(static range => range.Split('-', 2)).Select(static ends => (Number(ends[0]), Number(ends[^1])))],
    };

    private static int Number(string word, int most = int.MaxValue) =>
        int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= 1 && number <= most ? number : throw Wrong(word);

    private static ArgumentException Wrong(string word) => new($"\"{word}\" doesn't fit here.\n{Usage}");
}
