using System.Diagnostics;
using System.Globalization;
using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;

namespace Brambello.Bench;

/// <summary>A board of 9 x 9 with the game's own pieces and rules: its frames, and a whole stage without a window.</summary>
internal static class TurnBench
{
    private const int Size = 9;

    public static void Run()
    {
        using var run = new Run().Enter();
        Engine.Hosting.Run.Set<RandomSource>(new(7));
        var (world, board) = Open();
        var stage = (PlainStage)board.CurrentPuzzleStage!;
        Settle(world, board);
        Meter.Measure("settled board, one frame", () => OneFrame(world, board), 20_000);
        Refill(world, board);

        const int moves = 25;
        int frames = 0;
        Meter.Measure($"stage of {moves} moves, headless", () =>
        {
            var hopping = new Hopping(world);
            for (stage.CurrentLimit = moves; stage.CurrentLimit > 0; frames++)
            {
                if (board.CurrentlyHandleInput)
                    board.SimulatorInput();
                hopping.Play();
            }
        }, 20);
    }

    /// <summary>Empties the whole board again and again, and looks for the frame that takes longest until it has settled.</summary>
    private static void Refill(SceneWorld world, PuzzleBoard board)
    {
        const int times = 200;
        var worst = new List<double>();
        for (int i = 0; i < times; i++)
        {
            double longest = 0;
            foreach (var tile in board.CenterLayer!.ToArray())
                tile?.Destroy(true, true);
            board.StartApplyGravityWaitAsync();
            do
            {
                long start = Stopwatch.GetTimestamp();
                OneFrame(world, board);
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            while (!board.CurrentlyHandleInput);
            if (i >= times / 2)
                worst.Add(longest);
        }

        worst.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{"whole board falls in anew, longest frame",-50} {worst[worst.Count / 2],9:0.000} ms  "
            + $"({worst[0]:0.000} to {worst[^1]:0.000} in {worst.Count} times)"));
    }

    private static void OneFrame(SceneWorld world, PuzzleBoard board)
    {
        board.HandleInput();
        world.Frame(1 / 60.0);
    }

    private static void Settle(SceneWorld world, PuzzleBoard board)
    {
        for (int i = 0; i < 300 || !board.CurrentlyHandleInput; i++)
            OneFrame(world, board);
    }

    private static (SceneWorld SceneWorld, PuzzleBoard Board) Open()
    {
        var world = new SceneWorld();
        string content = ContentFiles.FindFolder();
        foreach (string file in Directory.EnumerateFiles(content + "/assetbundles").Append(content + "/resources"))
            if (!file.EndsWith(".txt"))
                world.Assets.Open(Archive.Open(file));
        TemplateElements.AddTo(world.Builder);

        var level = new Level
        {
            id = 1,
            width = Size,
            height = Size,
            availableColors = [BlockColor.Blue, BlockColor.Green, BlockColor.Purple, BlockColor.Red, BlockColor.Yellow],
        };
        level.tileLayers[TileLayer.Center] =
            [.. Enumerable.Range(0, Size * Size).Select(static i => new ColorTile { x = i % Size, y = i / Size, color = BlockColor.Random, index = 1 })];
        level.SetDefaultSpawnerGroup(1);
        level.spawners.Add(new ColorLevelSpawner { groupID = 1 });
        Engine.Hosting.Run.Of<TextAssets>().FromArchives = path => path == "levels/1.json"
            ? Encoding.UTF8.GetBytes(LevelFile.Records.Write(level)) : world.Assets.Bytes(AssetKind.Text, Path.GetFileNameWithoutExtension(path));
        foreach (object? _ in GameTableManager.Instance.LoadPuzzleTable())
        {
        }

        world.AddRoot("camera").Add<Camera>();
        var node = world.AddRoot("board");
        node.AddChild("pieces").Add<TilePools>();
        var board = node.Add<PuzzleBoard>();
        board.Initialize(new PlainStage(board));
        if (!board.LoadLevel(1))
            throw new InvalidOperationException(string.Join('\n', Log.Entries));
        board.OnStartGame();
        return (world, board);
    }

    /// <summary>Counts moves, and gives new colours when none is left.</summary>
    private sealed class PlainStage(PuzzleBoard board) : IPuzzleStage
    {
        public bool TakesMoves => true;
        public int CurrentLimit { get; set; }
        public int ContinueRegenCount => 0;
        public GameState CurrentScore { get; } = new();
        public StageTableBase CurrentStage { get; } = new NormalStageTable();
        public StageMapTable CurrentMap => default;
        public PuzzleBoardScroller? CurrentScroller => null;
        public IPuzzleScreen? CurrentScreen => null;

        public bool IsEndGame() => false;
        public bool IsGoalsComplete() => false;
        public void LoseGame(float delay) { }
        public void CheckEndGame() { }
        public void StopCheckEndGame() { }
        public void SetLimit(int limit) => CurrentLimit = limit;
        public void UpdateScore(int score) { }
        public void StartRegenLevel() => board.OnStartRegenLevel(board.OnEndRegenLevel, false, 0);
        public void SuggestedMatch() { }
        public int UpdateBonusScore(int turnCount) => 0;
        public void ShowCompliment() { }
        public void UpdateCompliment(int consecutiveCount) { }
        public void OpenResultPopup(short result, Action? callback) { }
    }
}
