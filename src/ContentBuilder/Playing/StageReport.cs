using System.Collections.Concurrent;
using System.Globalization;
using Brambello.Game.Tables;

namespace Brambello.ContentBuilder.Playing;

/// <summary>Tells the author of a stage how it plays: <c>stage 12</c> for one, <c>stage</c> for all, and how many times each.</summary>
internal static class StageReport
{
    private const int FirstRow = 10000, UsualTimes = 200;

    public static int Print(string packedFolder, string[] args)
    {
        int times = args is [_, var count] ? int.Parse(count, CultureInfo.InvariantCulture) : UsualTimes;
        int[] stages;
        using (new PackedGame(packedFolder)) stages = [.. GameTableManager.Instance.FindTable<NormalStageTable>()!.Select(static row => row.index - FirstRow)];
        if (args is [var one, ..] && one != "all") stages = [int.Parse(one, CultureInfo.InvariantCulture)];

        Console.WriteLine("stage   won   left (median, best)   score of winners at 10 50 90 %       lost in phase");
        foreach (int stage in stages) Console.WriteLine(Line(stage, Play(packedFolder, stage, times)));
        return 0;
    }

    /// <summary>Side by side on the cores, each with a game of its own.</summary>
    public static List<StageResult> Play(string packedFolder, int stage, int times)
    {
        var results = new ConcurrentBag<StageResult>();
        Parallel.ForEach(Partitioner.Create(0, times, Math.Max(1, times / Environment.ProcessorCount)), range =>
        {
            using var game = new PackedGame(packedFolder);
            var row = GameTableManager.Instance.GetStageTable(StageModeType.Normal, FirstRow + stage) as NormalStageTable
                ?? throw new ArgumentException($"there is no stage {stage}");
            for (int seed = range.Item1; seed < range.Item2; seed++) results.Add(StagePlay.Play(game.World, row, seed + 1));
        });
        return [.. results];
    }

    private static string Line(int stage, List<StageResult> results)
    {
        var won = results.FindAll(static result => result.Won);
        int[] left = [.. won.Select(static result => result.Left).Order()], scores = [.. won.Select(static result => result.Score).Order()];
        string lost = string.Join(' ', results.Where(static result => !result.Won).CountBy(static result => result.Phase).OrderBy(static phase => phase.Key).Select(static phase => $"{phase.Key}: {phase.Value}"));
        return string.Create(CultureInfo.InvariantCulture,
            $"{stage,5} {100.0 * won.Count / results.Count,4:0}%   {At(left, 0.5),6} {At(left, 1),6}          {At(scores, 0.1),8} {At(scores, 0.5),8} {At(scores, 0.9),8}        {lost}");
    }

    private static int At(int[] sorted, double part) => sorted.Length == 0 ? 0 : sorted[(int)Math.Round(part * (sorted.Length - 1))];
}
