/*
 * Keeps a test board in a real window, plays scenes on it and turns the screenshots into sheets.
 * BoardWindow holds one ShownBoard for a class of tests and sends its construction, its scenes and
 * its disposal through MainThread. Play resets the shared state, runs a scene and clears up after
 * it. Within the scene Begin creates the boards and listens for destroyed tiles, and Film gathers
 * screenshots in moments. SaveSheet hands these to a background task, and Dispose waits for those
 * tasks.
 */
using System.Numerics;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Text;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using SkiaSharp;

namespace Brambello.Desktop.Tests;

/// <summary>
/// Boards with the game's own pieces in a real window, played like the boards of the other tests. What <see cref="Film"/> takes of one
/// lies side by side on a sheet, pictures/board/NAME.jpg. To be made and used on the main thread.
/// </summary>
public sealed class ShownBoard : BoardTest
{
    private const int Columns = 4;
    /// <summary>
    /// Scale turns design units into pixels of the window; Rim is the space in design units kept
    /// around the board on a picture.
    /// </summary>
    private const float Scale = 0.5f, Rim = 50;

    /// <summary>Letters of the game's obstacles, besides those of colours and specials.</summary>
    private static readonly (char Letter, string Icon)[] letters =
    [
        ('C', "crate"), ('K', "rock"), ('W', "gift"), ('F', "nest"), ('x', "hatchling"), ('E', "cabbage"), ('Q', "toadstool"), ('A', "acorn"),
        ('H', "hedgehog"), ('e', "egg"), ('V', "vending"), ('i', "ice"), ('w', "web"), ('f', "leaves"), ('L', "lock"), ('Z', "raccoon"),
        ('U', "wolf"), ('u', "ogre"), ('j', "jam"), ('s', "sand"), ('o', "ring"), ('c', "car"),
            ('g', "guitar"), ('T', "teddy"), ('-', "fence"), ('n', "engine"),
        ('b', "basket"), ('l', "climber"),
    ];

    private readonly GameWindow window;
    private readonly Node effects;
    private readonly List<SKImage> moments = [];
    /// <summary>
    /// Filled by the listener that Begin adds and emptied by Play, so the counts of Gone belong to
    /// one scene.
    /// </summary>
    private readonly List<Tile> destroyed = [];
    private readonly List<Task> sheets = [];

    public ShownBoard()
    {
        // The screen is sized before the window is made from this world; at half scale the
        // pictures stay small.
        SceneWorld.Screen.Resize((int)(Engine.Touch.Screen.DesignWidth * Scale), (int)(Engine.Touch.Screen.DesignHeight * Scale));
        window = new(SceneWorld, "Boards");
        UseContent();
        Tables.LoadEffectTable();

        var fonts = Brambello.Engine.Hosting.Run.Of<Fonts>();
        fonts.Set(fonts.Language, FontRole.Number, fonts.Load(SceneWorld.Assets, [.. SceneWorld.Assets.Names(AssetKind.Font)]));

        foreach (var (letter, icon) in letters)
            Blocks[letter] = Blocks.Rows.Find(row => row.icon == icon).index;
        // No icon is looked up for this letter: it stands for the first row on the Column layer.
        Blocks['|'] = Blocks.Rows.Find(static row => row.layer == TileLayer.Column).index;

        SceneWorld.Find<Camera>()!.Node.Add<PuzzleCamera>();
        Build("""<panel layer="Default" order="-100"><use template="stage_meadow"/></panel>""");
        Build("""<use template="UIWindowStageText"/>""").Get<UIBaseWindow>()!.SetInfo(null);
        effects = SceneWorld.AddRoot("effects");
        // The effects need their root node, so the services are set after it has been added.
        Brambello.Engine.Hosting.Run.Set<PuzzleServices>(new Seen(effects));
    }

    public new TestBlocks Blocks => base.Blocks;
    public new FakeStage Stage => base.Stage;
    public new PuzzleBoard Board => base.Board;

    /// <summary>Plays one board after another as if each were the first, and keeps what was filmed.</summary>
    public void Play(string name, Action<ShownBoard> play)
    {
        // A new source with the same number for each scene keeps the refills the same, whatever
        // ran before. Exact counts in the tests rest on this.
        Brambello.Engine.Hosting.Run.Set<RandomSource>(new(7));
        Stage.CurrentScore.Reset();
        Stage.Calls.Clear();
        Stage.CurrentLimit = 10;
        destroyed.Clear();

        // Errors gather over the life of the window, so only those added from here on count
        // against this scene.
        int known = Errors.Count();
        try
        {
            play(this);
            Assert.Empty(Errors.Skip(known));
        }
        finally
        {
            // A scene that failed gets its sheet as well. This has to come before the boards are
            // removed, because the size of the pictures is read from the current level.
            if (moments.Count > 0)
                SaveSheet(name);
            Stage.CurrentScroller!.RemoveAllBoards();
            // Goes backwards, so that a child that leaves the list doesn't shift those still to
            // come.
            for (int i = effects.ChildCount - 1; i >= 0; i--)
                effects.ChildAt(i).Destroy();
            Seconds(1); // what still floats clears
        }
    }

    /// <summary>The phases of a stage begin as they do in the game, refilled in six colours unless they say otherwise.</summary>
    public void Begin(params Level[] phases)
    {
        for (int i = 0; i < phases.Length; i++)
        {
            // The ids have to match mapId below: two phases get 1 and 2.
            phases[i].id = i + 1;
            if (phases[i].spawners.Count == 0)
                phases[i].Refill(BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple, BlockColor.Orange);
            Save(phases[i]);
        }

        Stage.CurrentMap = new() { mapId = [.. Enumerable.Range(1, phases.Length)] };
        Assert.True(Stage.CurrentScroller!.CreateBoards(Stage));
        if (phases.Length > 1)
        {
            Stage.CurrentScroller.StartPhase(null);
            // Several phases are shown before the game starts, which takes longer the more there
            // are: two take 3.4 seconds.
            Film(phases.Length * 1.7, 6);
        }

        CountGoals();
        // Listens before the game starts, so that nothing destroyed from then on is missed.
        Board.GetEvent<DestroyTileEvent>()!.Add(destroyed.Add);
        Board.OnStartGame();
        Seconds(1.5);
        Settle();
        Film(0, 1);
    }

    /// <summary>Plays on and takes screenshots on the way.</summary>
    public void Film(double seconds, int pictures)
    {
        for (int i = 0; i < pictures; i++)
        {
            // A picture comes at the end of its share of the time: 1.2 seconds in 10 pictures
            // gives one after every 0.12.
            Seconds(seconds / pictures);
            // When no time passes, a frame is still run so that the window shows the present
            // state.
            if (seconds == 0)
                Frame();
            moments.Add(window.Take());
        }
    }

    /// <summary>How many pieces of a kind left the board since it began.</summary>
    public int Gone(char letter) => destroyed.Count(tile => Is(tile, letter));

    public int Gone() => destroyed.Count;

    /// <summary>How many pieces of a kind stand on the board now.</summary>
    public int Count(char letter) =>
        PuzzleTileGrid.AllLayerTypes.SelectMany(layer => Board.GetLayer(layer) ?? []).Where(tile => tile is not null && Is(tile, letter)).Distinct().Count();

    public new Level Read(string rows) => base.Read(rows);

    public new void Tap(int x, int y) => base.Tap(x, y);

    public new void Drag(int fromX, int fromY, int toX, int toY) => base.Drag(fromX, fromY, toX, toY);

    public new void Settle(double atMost = 30) => base.Settle(atMost);

    public new void Seconds(double seconds) => base.Seconds(seconds);

    public new Tile Piece(int x, int y, TileLayer layer = TileLayer.Center) => base.Piece(x, y, layer);

    public override void Dispose()
    {
        // The sheets are written in the background. Waiting here makes sure they are finished, and
        // an error in one of them comes out.
        Task.WaitAll(sheets);
        window.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Compares icons and not indexes, so rows of the table that share an icon count as one kind.
    /// </summary>
    private bool Is(Tile tile, char letter) => Blocks.Rows.Find(row => row.index == Blocks[letter]).icon == tile.TileData.icon;

    private void SaveSheet(string name)
    {
        var seen = new Vector2(Board.CurrentLevel!.width, Board.CurrentLevel.height) * PuzzleElements.CellSize + new Vector2(2 * Rim);
        // The board with its rim is scaled to pixels, but no more can be cut out than a screenshot
        // holds.
        var size = Vector2.Min(seen * Scale, new(moments[0].Width, moments[0].Height));
        // The task works on a copy, since moments is cleared at once for the next scene.
        SKImage[] taken = [.. moments];
        moments.Clear();
        sheets.Add(Task.Run(() => SaveSheet(taken, (int)size.X, (int)size.Y, name)));
    }

    /// <param name="width">The width of the part that is kept from the middle of each screenshot.</param>
    private static void SaveSheet(SKImage[] moments, int width, int height, string name)
    {
        // Rounds up, so that a last row that isn't full gets its space: 13 pictures need (13 + 3)
        // / 4 = 4 rows.
        int rows = (moments.Length + Columns - 1) / Columns;
        using var sheet = SKSurface.Create(new SKImageInfo(width * Math.Min(Columns, moments.Length), height * rows));
        for (int i = 0; i < moments.Length; i++)
        {
            // The sheet owns the screenshots by now and frees each one after it is drawn.
            using var moment = moments[i];
            var from = SKRect.Create((moment.Width - width) / 2, (moment.Height - height) / 2, width, height);
            // Picture 5 goes to column 1, row 1. Each is drawn 4 pixels smaller than its place,
            // which leaves a gap to the next.
            sheet.Canvas.DrawImage(moment, from, SKRect.Create(i % Columns * width, i / Columns * height, width - 4, height - 4), SKSamplingOptions.Default);
        }

        string file = Path.Combine(AppContext.BaseDirectory, "../../../../pictures/board", name + ".jpg");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var picture = sheet.Snapshot();
        using var stream = File.Create(file);
        picture.Encode(SKEncodedImageFormat.Jpeg, 90).SaveTo(stream);
    }

    private Node Build(string template) => SceneWorld.Builder.Build(SceneWorld.Templates.Read("shown", template)!);

    /// <summary>Shows the effects of the effect table, and scores.</summary>
    private sealed class Seen(Node root) : PuzzleServices
    {
        /// <summary>
        /// Builds the template named in the effect table, below the given parent or else below the
        /// effects node that Play empties. An unknown effect or template throws, so a gap in the
        /// data fails the scene instead of just missing from the picture.
        /// </summary>
        public override Node? GetFxInstanceObject(int effect, Node? parent = null, Vector3? localPosition = null)
        {
            var row = GameTableManager.GetNullableData<EffectTable>(effect) ?? throw new KeyNotFoundException($"There is no effect {effect}.");
            var made = root.SceneWorld.Builder.Build(Path.GetFileNameWithoutExtension(row.fxResource), parent ?? root)
                ?? throw new KeyNotFoundException($"There is no template {row.fxResource}.");
            if (localPosition is { } place)
                made.LocalPosition = place;
            // Effects without a lifetime get no timer and stay until their parent is cleared.
            if (row.lifeTime > 0)
                made.GetOrAdd<AutoKillPooled>().Restart(row.lifeTime);
            return made;
        }

        public override void ShowScore(int score, Vector3 position, string color) => UIEvent.SendStageScore(score, position.X, position.Y, position.Z, color);
    }
}

/// <summary>The one window of a class of tests, which no other test may share the time with.</summary>
public sealed class BoardWindow : IDisposable
{
    private ShownBoard board = null!;

    /// <summary>
    /// The board is made on the main thread, and Run waits for it, so the field is set before a
    /// test can use it.
    /// </summary>
    public BoardWindow() => MainThread.Run(() => board = new());

    public void Play(string name, Action<ShownBoard> play) => MainThread.Run(() => board.Play(name, play));

    public void Dispose() => MainThread.Run(board.Dispose);
}

[CollectionDefinition(DisableParallelization = true)]
public sealed class Alone;
