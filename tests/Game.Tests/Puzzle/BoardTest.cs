using System.Buffers;
using System.Numerics;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Core.Packing;
using Brambello.Game.Flow;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>
/// Boards on a clock that the test steps. <c>Open("RGB...")</c> builds one from rows of letters (<see cref="LevelText"/>), <see cref="Drag"/> and
/// <see cref="Tap"/> play it, <see cref="Settle"/> waits for it, <see cref="Shows"/> compares it with rows of letters again.
/// </summary>
public abstract class BoardTest : TableFixture
{
    private const double FrameTime = 1 / 60.0;

    private readonly Camera camera;
    private readonly PuzzleBoardScroller scroller;
    private bool isLoaded;

    protected BoardTest()
    {
        Run.Set<RandomSource>(new(7));
        SceneWorld = new();
        Services = new(Blocks);
        Run.Set<PuzzleServices>(Services);
        camera = SceneWorld.AddRoot("camera").Add<Camera>();
        Stage.CurrentScroller = scroller = SceneWorld.AddRoot("scroller").Add<PuzzleBoardScroller>();
        Blocks.Add('-', TestBlocks.Obstacle() with { type = BlockType.Partition, sub = BlockSubType.RowLine, layer = TileLayer.Row });
        Blocks.Add('|', TestBlocks.Obstacle() with { type = BlockType.Partition, sub = BlockSubType.ColLine, layer = TileLayer.Column });
    }

    protected SceneWorld SceneWorld { get; }
    protected TestBlocks Blocks { get; private set; } = new();
    protected TestServices Services { get; }
    protected FakeStage Stage { get; } = new();

    /// <summary>System settings as they are written in their table; to be set before the first board.</summary>
    protected Dictionary<string, string> Settings { get; } = new() { ["regenLimitCount"] = "3" };

    /// <summary>The board of the present phase.</summary>
    protected PuzzleBoard Board => scroller.GetCurPhaseBoard()!;

    /// <summary>Plays with the game's own tables and templates. To be called before the first board.</summary>
    protected void UseContent()
    {
        PackedContent.Open(SceneWorld);
        TemplateElements.AddTo(SceneWorld.Builder);
        SceneWorld.Templates.Problem = (file, line, message) => Assert.Fail($"{file}({line}): {message}");
        var levels = Run.Of<TextAssets>().FromArchives;
        Run.Of<TextAssets>().FromArchives = path => levels(path) ?? SceneWorld.Assets.Bytes(AssetKind.Text, Path.GetFileNameWithoutExtension(path));
        Play(Tables.LoadPuzzleTable());
        Tables.LoadConfigurationTableFromBundle();
        isLoaded = true;
        Blocks = new(Tables.FindTable<BlockData>()!);
        Run.Set<PuzzleServices>(new());
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var archive in SceneWorld.Assets.Archives)
            archive.Dispose();
    }

    protected Level Read(string rows) => LevelText.Read(Blocks, rows);

    protected PuzzleBoard Open(string rows) => Open(Read(rows));

    /// <summary>Builds the board of one more phase, through its level file.</summary>
    protected PuzzleBoard Open(Level level)
    {
        var board = AddBoard();
        Assert.True(board.LoadLevel(Save(level)), string.Join('\n', Log.Entries));
        return board;
    }

    /// <summary>Builds the board of one more phase, and begins the game.</summary>
    protected PuzzleBoard Play(Level level)
    {
        var board = Open(level);
        board.OnStartGame();
        return board;
    }

    protected PuzzleBoard Play(string rows) => Play(Read(rows));

    /// <summary>A board without a level.</summary>
    protected PuzzleBoard AddBoard()
    {
        LoadTables();
        var node = scroller.Node.AddChild("board");
        node.AddChild("pieces").Add<TilePools>();
        var board = node.Add<PuzzleBoard>();
        scroller.PuzzleBoards.Add(board);
        board.Initialize(Stage);
        return board;
    }

    /// <summary>Writes a level file and returns its number.</summary>
    protected int Save(Level level)
    {
        Files[$"levels/{level.id}.json"] = LevelFile.Records.Write(level);
        return level.id;
    }

    private void LoadTables()
    {
        if (isLoaded)
            return;

        isLoaded = true;
        Blocks.WriteTo(Files);
        Files["config_BE.csv"] = "index,keyword,value\n" + string.Join('\n', Settings.Select((entry, i) => $"{i + 1},{entry.Key},{entry.Value}"));
        Play(Tables.LoadPuzzleTable());
        Tables.LoadConfigurationTableFromBundle();
    }

    /// <summary>Begins to count what the boards' goals ask for.</summary>
    protected void CountGoals()
    {
        Stage.CurrentScore.SetBoardScroller(scroller);
        Stage.CurrentScore.InitLevel(scroller);
    }

    /// <summary>The board as it comes back from a file.</summary>
    protected LevelCache Save()
    {
        var file = new StageCachingFile();
        Assert.True(Board.SaveLevelCache(file.level));
        var bytes = new ArrayBufferWriter<byte>();
        Packer.Write(file, bytes, namesClasses: true);
        return Packer.Read<StageCachingFile>(bytes.WrittenMemory).level;
    }

    /// <summary>Saves the board and goes on with it as after a crash.</summary>
    protected void Resume() => Assert.True(Board.LoadLevelFromCache(Save()));

    /// <summary>One frame, with the stage handing touches to the board.</summary>
    protected void Frame()
    {
        if (scroller.GetCurPhaseBoard() is { } board)
            board.HandleInput();
        SceneWorld.Frame(FrameTime);
    }

    protected void Seconds(double seconds)
    {
        for (int i = 0; i < (int)Math.Round(seconds / FrameTime); i++)
            Frame();
    }

    /// <summary>Plays on until the board takes touches again.</summary>
    protected void Settle(double atMost = 30)
    {
        Frame();
        double end = SceneWorld.Clock.Now + atMost;
        while (!Board.CurrentlyHandleInput)
        {
            if (SceneWorld.Clock.Now > end)
                Assert.Fail($"The board does not settle:\n{Picture()}");
            Frame();
        }
    }

    protected void Press(int x, int y) => SceneWorld.Input.Press(0, Pixel(x, y));

    protected void MoveTo(int x, int y) => SceneWorld.Input.Move(0, Pixel(x, y));

    protected void Release(int x, int y) => SceneWorld.Input.Release(0, Pixel(x, y));

    protected void Drag(int fromX, int fromY, int toX, int toY)
    {
        Press(fromX, fromY);
        Frame();
        MoveTo(toX, toY);
        Frame();
        Release(toX, toY);
        Frame();
    }

    protected void Tap(int x, int y)
    {
        Press(x, y);
        Frame();
        Release(x, y);
        Frame();
    }

    protected Tile Piece(int x, int y, TileLayer layer = TileLayer.Center) => Board.GetTile(layer, x, y)!;

    /// <summary>The board as rows of letters. An obstacle past its first step shows it: "C2".</summary>
    protected string Picture(TileLayer layer = TileLayer.Center)
    {
        var level = Board.CurrentLevel!;
        return string.Join('\n', Enumerable.Range(0, level.height).Select(y => string.Join(' ', Enumerable.Range(0, level.width).Select(x => Letter(x, y)))));

        string Letter(int x, int y) => level.IsHole(x, y) ? "#" : Board.GetTile(layer, x, y).GetTile() switch
        {
            null => ".",
            ObstacleBlock { CurrentTransStep: > 1 and var step } block => $"{Blocks.Letter(block.BlockID)}{step}",
            var tile => Blocks.Letter(tile.BlockID).ToString(),
        };
    }

    protected void Shows(string rows, TileLayer layer = TileLayer.Center) =>
        Assert.Equal(string.Join('\n', LevelText.Cells(rows).Select(static row => string.Join(' ', row))), Picture(layer));

    private Vector2 Pixel(int x, int y) => camera.ToPixel(Board.GetTilePos(x, y)!.Value);
}
