using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Tools.Simulator;

namespace Brambello.Game.Tests.Tools.Simulator;

/// <summary>The simulator without panels, on the game's own pieces. It plays the game's stages unless the test adds some.</summary>
public abstract class SimulatorTest : GameTest
{
    private readonly Dictionary<string, string> files = [];
    private int lastLevel;

    protected SimulatorTest()
    {
        Run.Set<RandomSource>(new(7));
        Run.Set<TimeProvider>(new SetClock());
        PackedContent.Open(SceneWorld);
        Run.Of<TextAssets>().FromArchives = path => files.TryGetValue(path, out string? text)
            ? Encoding.UTF8.GetBytes(text)
            : SceneWorld.Assets.Bytes(AssetKind.Text, Path.GetFileNameWithoutExtension(path));
        foreach (object? _ in GameTableManager.Instance.LoadPuzzleTable())
        {
        }

        GameTableManager.Instance.LoadConfigurationTableFromBundle();
        (GameTableManager.Instance.SystemConf!.awardBonusScore, GameTableManager.Instance.SystemConf.awardRatioRevise) = (500, 1.1f);
        Blocks = new(GameTableManager.Instance.FindTable<BlockData>()!);
        SceneWorld.AddRoot("boards").Add<PuzzleBoardScroller>();
        Host.IsWatched = false;
        Host.PlayFinished.Add(Plays.Add);
    }

    protected static PuzzleSimulator Host => PuzzleSimulator.Instance;

    protected TestBlocks Blocks { get; }

    protected List<PlayResult> Plays { get; } = [];

    protected static string[] Reports => Directory.Exists(SimulatorFiles.UsualLogFolder)
        ? [.. Directory.GetFiles(SimulatorFiles.UsualLogFolder).Order(StringComparer.Ordinal)]
        : [];

    /// <summary>A phase that asks for so many red blocks and gets no new ones.</summary>
    protected Level Phase(string rows, int reds = 3)
    {
        var level = LevelText.Read(Blocks, rows);
        level.id = ++lastLevel;
        level.goals = [new CollectColorBlockGoal { collect = Blocks['R'], amount = reds }];
        return level;
    }

    protected void AddStage(int index, int limit, params Level[] phases) => AddStage(index, LimitType.Moves, limit, phases);

    protected void AddStage(int index, LimitType type, int limit, params Level[] phases)
    {
        foreach (var level in phases)
            files[$"levels/{level.id}.json"] = LevelFile.Records.Write(level);
        Append("tables/stage.csv", "index,mapId", $"{index},\"{{{string.Join(',', phases.Select(static level => level.id))}}}\"");
        Append("tables/stage_normal.csv", "index,stage,limitType,limitValue", $"{index},{index},{type},{limit}");

        void Append(string table, string header, string row) => files[table] = $"{files.GetValueOrDefault(table, header)}\n{row}";
    }

    /// <summary>Adds a task that plays with the stages' own limits.</summary>
    protected static PuzzleSimulateTask AddTask(int plays = 1, StageStepType step = StageStepType.Single, params int[] stages)
    {
        var task = new PuzzleSimulateTask { CurrentProperty = PuzzleSimulateProperty.OneStage(10001, plays) };
        task.CurrentProperty.mStageLimitTurnType = StageLimitTurnType.Limit;
        task.CurrentProperty.mStageStepType = step;
        if (stages.Length > 0)
            task.CurrentProperty.mStageStepRange = stages;
        Host.mPSimulateTasks.Add(task);
        return task;
    }

    protected static void Start()
    {
        foreach (object? _ in GameTableManager.Instance.LoadStageTable())
        {
        }

        Host.StartEvent();
    }

    /// <param name="longestHop">The frames that may be left out at once; with 1 every frame is played.</param>
    protected void Finish(int longestHop = 60)
    {
        var hopping = new Hopping(SceneWorld);
        for (int i = 0; i < 1_000_000 && Host.IsBusy; i++)
            hopping.Play(longestHop);
        Assert.Equal(SimulatorState.Terminated, Host.CurrentState);
    }

    protected void PlayAll()
    {
        Start();
        Finish();
    }

    /// <summary>Returns the named cells of the first row of the only report.</summary>
    protected static string Row(params string[] columns)
    {
        string[][] lines = [.. File.ReadLines(Assert.Single(Reports)).Select(static line => line.Split(','))];
        return string.Join(' ', columns.Select(column => lines[1][Array.IndexOf(lines[0], column)]));
    }
}
