using System.Globalization;
using Brambello.ContentBuilder.Stages;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Playing;

/// <summary>Plays stages many times, tells their author how they went, and notes it in the table of played stages.</summary>
internal sealed class StageReport(string contentFolder, string packedFolder)
{
    private const int UsualTimes = 200, FewestToNote = 100;
    private const string Columns = "stage   won     30 50 70 90 % win with    score of winners at 10 50 90 %       lost in phase";

    private readonly string common = Path.Combine(contentFolder, "stages/common.txt");

    /// <param name="args">A stage's number, "all" or "demo", and how many times.</param>
    /// <returns>0 when nothing went wrong on the way.</returns>
    public int Print(string[] args)
    {
        int times = args is [_, var count] ? int.Parse(count, CultureInfo.InvariantCulture) : UsualTimes, troubles = 0;
        var played = PlayedStages.Read(PlayedStages.Beside(common));
        var stages = Choose(args is [var which, ..] ? which : "all");
        Console.WriteLine(stages.Count > 0 ? Columns : "There is no such stage.");
        foreach (var stage in stages)
        {
            var results = Play(stage.Row.index, times);
            var won = new Winners(results);
            Console.WriteLine(Line(stage, won) + Losses(results));
            if (times >= FewestToNote && !stage.IsDemonstration) played.Set(new(stage.Number, stage.Fingerprint, won.Percent, won.Stars()));

            int seed = 1 + Array.FindIndex(results, static result => result.Trouble is not null);
            if (seed == 0) continue;
            troubles++;
            Console.Error.WriteLine($"stage {stage.Number}, seed {seed}: {results[seed - 1].Trouble}");
        }
        played.Save(PlayedStages.Beside(common));
        return troubles == 0 ? 0 : 1;
    }

    private List<Stage> Choose(string which)
    {
        using var reader = new StageReader(common, Path.Combine(contentFolder, "tables"));
        return [.. reader.ReadAll().Values.Where(stage => which switch
        {
            "all" => !stage.IsDemonstration,
            "demo" => stage.IsDemonstration,
            _ => stage.Number.ToString(CultureInfo.InvariantCulture) == which,
        })];
    }

    /// <summary>The seeds count from 1. Each try is a game of its own, so that a seed always plays alike.</summary>
    private StageResult[] Play(int row, int times)
    {
        var results = new StageResult[times];
        Parallel.For(0, times, i =>
        {
            using var game = new PackedGame(packedFolder);
            results[i] = StagePlay.Play(game.SceneWorld, (NormalStageTable)GameTableManager.Instance.GetStageTable(StageModeType.Normal, row)!, i + 1);
        });
        return results;
    }

    private static string Line(Stage stage, Winners won) => string.Create(CultureInfo.InvariantCulture,
        $"{stage.Number,5} {won.Percent,4}%   {won.Limit(0.3),6} {won.Limit(0.5),3} {won.Limit(0.7),3} {won.Limit(0.9),3}            {won.Score(0.1),8} {won.Score(0.5),8} {won.Score(0.9),8}        ");

    private static string Losses(StageResult[] results) =>
        string.Join(' ', results.Where(static result => !result.Won).CountBy(static result => result.Phase)
            .OrderBy(static phase => phase.Key).Select(static phase => $"{phase.Key}: {phase.Value}"));
}

