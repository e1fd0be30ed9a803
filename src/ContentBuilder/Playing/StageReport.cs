using System.Globalization;
using Brambello.ContentBuilder.Packing;
using Brambello.ContentBuilder.Stages;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Playing;

/// <summary>Plays stages many times, tells their author how they went, and keeps what the table of played stages holds.</summary>
internal sealed class StageReport(string contentFolder, string packedFolder)
{
    private const int UsualTimes = 200, FewestToKeep = 100;

    /// <param name="args">A stage's number, "all" or "demo", and how many times.</param>
    public int Print(string[] args)
    {
        int times = args is [_, var count] ? Number(count) : UsualTimes;
        string folder = Path.Combine(contentFolder, "stages"), common = Path.Combine(folder, "common.txt"), kept = PlayedStages.Beside(common);
        var stages = new List<Stage>();
        using (var reader = new StageReader(common, Path.Combine(contentFolder, "tables")))
            stages.AddRange(SourceFile.Find(folder, ".txt").Where(static file => file.Path != "common").Select(file => reader.Read(file.File)).OrderBy(static stage => stage.Number));
        stages = args switch
        {
            [] or ["all", ..] => stages.FindAll(static stage => !stage.IsDemonstration),
            ["demo", ..] => stages.FindAll(static stage => stage.IsDemonstration),
            [var one, ..] => stages.FindAll(stage => stage.Number == Number(one)),
        };

        Console.WriteLine("stage   won     30 50 70 90 % win with    score of winners at 10 50 90 %       lost in phase");
        var played = PlayedStages.Read(kept);
        bool isFine = stages.Count > 0;
        foreach (var stage in stages)
        {
            var results = Play(stage.Row.index, times);
            var won = new Winners(results);
            if (times >= FewestToKeep && !stage.IsDemonstration) played.Set(new(stage.Number, stage.Fingerprint, won.Percent, won.Stars()));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{stage.Number,5} {won.Percent,4}%   {won.Limit(0.3),6} {won.Limit(0.5),3} {won.Limit(0.7),3} {won.Limit(0.9),3}            {won.Score(0.1),8} {won.Score(0.5),8} {won.Score(0.9),8}        {Losses(results)}"));
            if (Array.FindIndex(results, static result => result.Trouble is not null) is >= 0 and var seed)
            {
                isFine = false;
                Console.Error.WriteLine($"stage {stage.Number}, seed {seed + 1}: {results[seed].Trouble}");
            }
        }
        played.Save(kept);
        return isFine ? 0 : 1;
    }

    /// <summary>The seeds count from 1. Each try is a game of its own, so that a seed always plays alike.</summary>
    public StageResult[] Play(int row, int times)
    {
        var results = new StageResult[times];
        Parallel.For(0, times, i =>
        {
            using var game = new PackedGame(packedFolder);
            results[i] = StagePlay.Play(game.World, (NormalStageTable)GameTableManager.Instance.GetStageTable(StageModeType.Normal, row)!, i + 1);
        });
        return results;
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static string Losses(StageResult[] results) =>
        string.Join(' ', results.Where(static result => !result.Won).CountBy(static result => result.Phase).OrderBy(static phase => phase.Key).Select(static phase => $"{phase.Key}: {phase.Value}"));
}
