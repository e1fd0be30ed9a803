using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;
using Brambello.Game.Tools.Simulator;

namespace Brambello.ContentBuilder.Playing;

/// <param name="Fault">The first thing that the game did wrong, with what it takes to see it again.</param>
internal sealed record BatchResult(List<PlayResult> Plays, string? Fault);

/// <summary>
/// Some plays of one stage in a game of their own. A play depends on those before it, so the seed fixes the batch as a whole.
/// All batches are cut to one size, and therefore no figure depends on the number of threads.
/// </summary>
/// <param name="HasOwnLimit">Without its limit a stage is played to its goals, which tells what each limit would be enough for.</param>
internal sealed record Batch(int Row, bool HasOwnLimit, int Seed, int Plays)
{
    public const int Size = 25;

    /// <summary>A play without a limit is given up after so many moves.</summary>
    public const int MostMoves = 60;

    public static IEnumerable<Batch> Cut(int row, bool hasOwnLimit, int plays) =>
        Enumerable.Range(0, (plays + Size - 1) / Size).Select(i => new Batch(row, hasOwnLimit, Seed: i + 1, Math.Min(Size, plays - i * Size)));

    /// <summary>Plays on the present thread.</summary>
    public BatchResult Play(string packedFolder)
    {
        using var game = new PackedGame(packedFolder);
        Run.Set(new RandomSource(Seed));
        game.SceneWorld.AddRoot("boards").Add<PuzzleBoardScroller>();
        var plays = new List<PlayResult>(Plays);
        string? fault = null;
        Log.Sink = entry =>
        {
            if (entry.Level != LogLevel.Info)
                fault ??= $"seed {Seed}, play {plays.Count + 1} {(HasOwnLimit ? "with" : "without")} its limit: {entry}";
        };

        var simulator = PuzzleSimulator.Instance;
        SetUp(simulator);
        simulator.PlayFinished.Add(plays.Add);
        simulator.StartEvent();
        var hopping = new Hopping(game.SceneWorld);
        while (simulator.IsBusy)
            hopping.Play();
        return new(plays, fault);
    }

    private void SetUp(PuzzleSimulator simulator)
    {
        var tables = GameTableManager.Instance;
        var stage = tables.GetStageTable(StageModeType.Normal, Row);
        simulator.IsWatched = false;
        simulator.IsMeasuring = true;
        simulator.CurrentConfig.mRegenLimitCount = tables.SystemConf!.regenLimitCount;
        simulator.CurrentConfig.mDefaultLimitCount = HasOwnLimit && stage is not null ? stage.limitValue / UnitsPerMove(stage) : MostMoves;
        simulator.mPSimulateTasks.Add(new()
        {
            AwardSpecialBlocks = HasOwnLimit,
            CurrentProperty = PuzzleSimulateProperty.OneStage(Row, Plays),
        });
    }

    /// <summary>A stage with a clock is measured in moves, each of which takes the seconds that the game itself trades for one.</summary>
    public static int UnitsPerMove(StageTableBase stage) => stage.limitType == LimitType.Time ? GameTableManager.Instance.SystemConf!.exchangeTime : 1;
}
