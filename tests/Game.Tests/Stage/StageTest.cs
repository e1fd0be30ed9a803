using System.Numerics;
using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Stage;

/// <summary>
/// Whole stages with the game's own boards and pieces, without textures. <see cref="Level"/> writes a phase, <see cref="Enter"/> begins the stage.
/// Windows are there when the test defines them.
/// </summary>
public abstract class StageTest : GameTest
{
    protected const short FirstStage = 10001;

    private readonly List<int> levels = [];
    private TestBlocks? blocks;

    protected StageTest()
    {
        Run.Set<RandomSource>(new(7));
        PackedContent.Open(SceneWorld);
        Run.Of<TextAssets>().FromArchives = path =>
            Files.TryGetValue(path.Replace("tables/", ""), out string? text)
                ? Encoding.UTF8.GetBytes(text)
                : SceneWorld.Assets.Bytes(AssetKind.Text, Path.GetFileNameWithoutExtension(path));
    }

    /// <summary>Tables and levels in place of the game's own.</summary>
    protected Dictionary<string, string> Files { get; } = [];

    /// <summary>Settings in place of the game's own, with their values as in the tables.</summary>
    protected Dictionary<string, string> Settings { get; } = new()
    {
        ["heartMax"] = "5",
        ["heartRegen"] = "1800",
        ["continueCost"] = "\"{9,19}\"",
        ["continueLimit"] = "5",
        ["continueExtraTurn"] = "5",
        ["continueExtraTime"] = "15",
        ["gameRestore"] = "1",
        ["noticeLobbyOpen"] = "0",
        ["checkDisk"] = "1",
    };

    protected FakeScreen Screen { get; private set; } = null!;

    protected static PuzzleStageManager Session => PuzzleStageManager.Instance;

    protected static CachingManager Store => CachingManager.Instance;

    protected static PuzzleBoard Board => Session.CurrentPhaseBoard!;

    protected TestBlocks Blocks
    {
        get
        {
            if (blocks is not null)
                return blocks;

            foreach (object? _ in GameTableManager.Instance.LoadPuzzleTable())
            {
            }

            return blocks = new(GameTableManager.Instance.FindTable<BlockData>()!);
        }
    }

    /// <summary>Adds a phase that asks for this many red blocks.</summary>
    protected void Level(string rows, int reds)
    {
        var level = LevelText.Read(Blocks, rows);
        (level.id, level.goals) = (levels.Count + 1, [new CollectColorBlockGoal { collect = Blocks['R'], amount = reds }]);
        Add(level);
    }

    protected void Add(Level level)
    {
        levels.Add(level.id);
        Files[$"levels/{level.id}.json"] = LevelFile.Records.Write(level);
    }

    /// <summary>Starts the game and its first stage.</summary>
    protected void Enter(LimitType limitType = LimitType.Moves, int limit = 10, string columns = "", string values = "")
    {
        Load(limitType, limit, columns, values);
        Begin();
        Session.LastSelectedStage = FirstStage;
        Store.Stages.SetLastSelectStage(StageModeType.Normal, FirstStage);
        Session.OnEnterScene();
    }

    private void Load(LimitType limitType, int limit, string columns, string values)
    {
        _ = Blocks;
        Files["stage.csv"] = $"index,bossStage,mapId\n1,0,\"{{{string.Join(',', levels)}}}\"";
        Files["stage_normal.csv"] = $"index,stage,limitType,limitValue,gold,starGold,starScore{columns}\n"
            + $"{FirstStage},1,{limitType},{limit},10,\"{{5,10,20}}\",\"{{1000,3000,5000}}\"{values}";
        Files["config_FE.csv"] = "index,keyword,value\n" + string.Join('\n', Settings.Select(static (entry, i) => $"{i + 1},{entry.Key},{entry.Value}"));
        var tables = GameTableManager.Instance;
        tables.LoadConfigurationTableFromBundle();
        foreach (object? _ in tables.LoadStageTable())
        {
        }

        SystemManager.Instance.Initialize();
        Store.Initialize();
        _ = GameSceneManager.Instance;
        Session.Initialize();
        SceneWorld.AddRoot("camera").Add<Camera>();
        SceneWorld.AddRoot("scroller").Add<PuzzleBoardScroller>();
        Screen = SceneWorld.AddRoot("screen").Add<FakeScreen>();
    }

    /// <summary>Swaps two neighbours.</summary>
    protected void Swap(int x, int y, int toX, int toY)
    {
        SceneWorld.Input.Press(0, Pixel(x, y));
        Frames(1);
        SceneWorld.Input.Move(0, Pixel(toX, toY));
        Frames(1);
        SceneWorld.Input.Release(0, Pixel(toX, toY));
        Frames(1);
    }

    /// <summary>Plays until the stage takes touches again.</summary>
    protected void Settle() => Until(static () => Session.CurrentStageState == StageState.Started && Board.CurrentlyHandleInput);

    /// <summary>Makes the best moves until the stage has its result.</summary>
    protected PlayLogData PlayOut()
    {
        var hopping = new Hopping(SceneWorld);
        while (Store.LogsCache.newPlays.Count == 0)
        {
            if (SceneWorld.Clock.RealNow > 1200)
                throw new TimeoutException($"The stage is {Session.CurrentStageState} with {Session.CurrentLimit} left.");

            if (Session.CurrentStageState == StageState.Started && Session.CurrentlyHandleInput && Board.CurrentlyHandleInput)
                Board.SimulatorInput();
            hopping.Play();
        }

        return Assert.Single(Store.LogsCache.newPlays);
    }

    protected static T Shown<T>() where T : UIBaseWindow => Windows.FindUIWindow<T>(active: true)
        ?? throw new InvalidOperationException($"No {typeof(T).Name} is shown.");

    private Vector2 Pixel(int x, int y) => SceneWorld.Find<Camera>()!.ToPixel(Board.GetTilePos(x, y)!.Value);
}
