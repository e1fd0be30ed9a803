using System.Collections.Concurrent;
using Brambello.ContentBuilder.Stages;
using Brambello.Game.Tables;
using Brambello.Game.Tools.Simulator;
using static System.FormattableString;

namespace Brambello.ContentBuilder.Playing;

/// <summary>Lets the simulator play stages many times, tells their author how they went, and notes it in the table of played stages.</summary>
internal sealed class StageReport(string contentFolder, string packedFolder, ReportOptions options)
{
    private const int FewestToNote = 100;

    private readonly string common = Path.Combine(contentFolder, "stages/common.txt");

    /// <returns>0 when nothing went wrong on the way.</returns>
    public int Print()
    {
        var stages = Choose();
        var missing = options.Ranges.Where(range => !stages.Exists(one => one.Stage.Number >= range.First && one.Stage.Number <= range.Last)).ToList();
        foreach (var range in missing)
            Console.Error.WriteLine($"There is no stage {range.First}.");
        bool isSound = missing.Count == 0;

        string rates = string.Concat(options.Rates.Select(static rate => $"{rate,4}%"));
        Console.WriteLine($"stage limit   won |{rates} | near spread reshuffles bosses | scores at 10, 50, 90 % | lost in phase | misses");
        foreach (var (stage, unitsPerMove) in stages)
            isSound &= Report(stage, unitsPerMove);
        return isSound ? 0 : 1;
    }

    private List<(Stage Stage, int UnitsPerMove)> Choose()
    {
        using var reader = new StageReader(common, Path.Combine(contentFolder, "tables"));
        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        var chosen = reader.ReadAll().Values.Where(stage => options.Includes(stage.Number)).OrderBy(static stage => stage.Number);
        return [.. chosen.Select(static stage => (stage, Batch.UnitsPerMove(stage.Row)))];
    }

    private bool Report(Stage stage, int unitsPerMove)
    {
        Batch[] batches = [.. Batch.Cut(stage.Row.index, hasOwnLimit: true, options.Plays), .. Batch.Cut(stage.Row.index, hasOwnLimit: false, options.Plays)];
        var results = Play(stage, batches);
        var (withLimit, withoutLimit) = (PlaysOf(hasOwnLimit: true), PlaysOf(hasOwnLimit: false));
        if (withLimit.Count == options.Plays && withoutLimit.Count == options.Plays)
        {
            var figures = new StageFigures(stage.Number, stage.Row.limitValue / unitsPerMove, withLimit, withoutLimit);
            Console.WriteLine(Line(stage, figures, unitsPerMove));
            if (options.Plays >= FewestToNote && !stage.IsDemonstration)
                Note(stage, figures.WithLimit);
        }

        if (Array.Find(results, static result => result.Fault is not null) is not { } faulty)
            return true;

        Console.Error.WriteLine($"stage {stage.Number}, {faulty.Fault}");
        return false;

        List<PlayResult> PlaysOf(bool hasOwnLimit) =>
            [.. results.Where((_, i) => batches[i].HasOwnLimit == hasOwnLimit).SelectMany(static result => result.Plays)];
    }

    private BatchResult[] Play(Stage stage, Batch[] batches)
    {
        var results = new BatchResult[batches.Length];
        int done = 0;
        var oneByOne = Partitioner.Create(Enumerable.Range(0, batches.Length), EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(oneByOne, new() { MaxDegreeOfParallelism = options.Threads }, i =>
        {
            results[i] = batches[i].Play(packedFolder);
            ShowProgress($"{stage.Number,5} {Interlocked.Add(ref done, batches[i].Plays)} of {2 * options.Plays} plays");
        });
        ShowProgress("");
        return results;
    }

    private static void ShowProgress(string line)
    {
        if (!Console.IsErrorRedirected)
            Console.Error.Write($"\r{line,-40}\r");
    }

    /// <summary>Each stage is noted at once, so that a long report may be broken off.</summary>
    private void Note(Stage stage, Winners won)
    {
        var played = PlayedStages.Read(PlayedStages.Beside(common));
        played.Set(new(stage.Number, stage.Fingerprint, won.Percent, won.Stars()));
        played.Save(PlayedStages.Beside(common));
    }

    private string Line(Stage stage, StageFigures figures, int unitsPerMove)
    {
        var won = figures.WithLimit;
        string unit = stage.Row.limitType == LimitType.Time ? "s" : " ";
        string limits = string.Concat(options.Rates.Select(figures.WithoutLimit.Limit)
            .Select(moves => moves is null ? "   - " : $"{moves * unitsPerMove,4}{unit}"));
        string near = figures.NearMisses is { } percent ? $"{percent}%" : "-";
        string attackers = figures.Attackers is { } share ? $"{share}%" : "-";
        string losses = string.Join(' ', figures.LossesByPhase.Select(static phase => $"{phase.Key}:{phase.Value}"));

        return string.Join(" |",
            $"{stage.Number,5} {stage.Row.limitValue,4}{unit} {won.Percent,4}%",
            limits,
            Invariant($"{near,5} {figures.Spread,6:0.0} {figures.Reshuffles,10:0.00} {attackers,6}"),
            $"{won.Score(0.1),7} {won.Score(0.5),7} {won.Score(0.9),7}",
            $" {losses,-13}",
            $" {string.Join(", ", figures.Misses())}").TrimEnd();
    }
}
