using System.Diagnostics;
using System.Numerics;
using Brambello.Engine.Assets;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Text;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Ui.Events;
using SkiaSharp;

namespace Brambello.Desktop.Tests;

/// <summary>
/// A board with the game's own pieces in a real window, played like the boards of the other tests. <see cref="Film"/> takes pictures
/// of it; in the end they lie side by side on one sheet, pictures/NAME.jpg. To be made and used on the main thread.
/// </summary>
internal sealed class ShownBoard : BoardTest
{
    private const int Columns = 4;
    private const float Scale = 0.5f, Rim = 50;

    /// <summary>Letters of the game's obstacles, besides those of colours and specials.</summary>
    private static readonly (char Letter, string Icon)[] letters =
    [
        ('C', "crate"), ('K', "rock"), ('W', "gift"), ('F', "nest"), ('x', "hatchling"), ('E', "cabbage"), ('Q', "toadstool"), ('A', "acorn"), ('H', "hedgehog"),
        ('e', "egg"), ('V', "vending"), ('i', "ice"), ('w', "web"), ('f', "leaves"), ('L', "lock"), ('Z', "raccoon"), ('U', "wolf"), ('u', "ogre"),
        ('j', "jam"), ('s', "sand"), ('o', "ring"), ('c', "car"), ('g', "guitar"), ('T', "teddy"),
    ];

    private readonly GameWindow window;
    private readonly string name;
    private readonly List<SKImage> moments = [];
    private readonly List<Tile> destroyed = [];

    public ShownBoard(string name)
    {
        this.name = name;
        World.Screen.Resize((int)(Engine.Touch.Screen.DesignWidth * Scale), (int)(Engine.Touch.Screen.DesignHeight * Scale));
        window = new(World, name);
        UseContent();
        Tables.LoadEffectTable();
        var fonts = Brambello.Engine.Hosting.Run.Of<Fonts>();
        fonts.Reserve = fonts.Load(World.Assets, [.. World.Assets.Names(AssetKind.Font)]);
        foreach (var (letter, icon) in letters) Blocks[letter] = Blocks.Rows.Find(row => row.icon == icon).index;
        (Blocks['-'], Blocks['|']) = (6010, 6011);
        World.Find<Camera>()!.Node.Add<PuzzleCamera>();
        Build("""<panel layer="Default" order="-100"><sprite style="background" image="background_stage"/></panel>""");
        Build("""<use template="UIWindowStageText"/>""").Get<Game.Ui.UIBaseWindow>()!.SetInfo(null);
        Run.Set<PuzzleServices>(new Seen(World.AddRoot("effects")));
    }

    /// <summary>How many pieces of a kind left the board since it began.</summary>
    public int Gone(char letter) => destroyed.Count(tile => Is(tile, letter));

    /// <summary>How many stand on it now.</summary>
    public int Count(char letter) =>
        PuzzleTileGrid.AllLayerTypes.SelectMany(layer => Board.GetLayer(layer) ?? []).Where(tile => tile is not null && Is(tile, letter)).Distinct().Count();

    public int Gone() => destroyed.Count;

    public new TestBlocks Blocks => base.Blocks;
    public new FakeStage Stage => base.Stage;
    public new PuzzleBoard Board => base.Board;

    public new Level Read(string rows) => base.Read(rows);

    /// <summary>The level begins, refilled in six colours.</summary>
    public void Begin(Level level)
    {
        if (level.spawners.Count == 0) level.Refill(BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple, BlockColor.Orange);
        Open(level);
        Board.GetEvent<DestroyTileEvent>()!.Add(destroyed.Add);
        Board.OnStartGame();
        Seconds(1.5);
        Settle();
        Film(0, 1);
    }

    /// <summary>Plays on and takes pictures on the way.</summary>
    public void Film(double seconds, int pictures)
    {
        for (int i = 0; i < pictures; i++)
        {
            Seconds(seconds / pictures);
            if (seconds == 0) Frame();
            moments.Add(window.Take());
        }
    }

    public new void Tap(int x, int y) => base.Tap(x, y);

    public new void Drag(int fromX, int fromY, int toX, int toY) => base.Drag(fromX, fromY, toX, toY);

    public new void Settle(double atMost = 30)
    {
        base.Settle(atMost);
        Assert.Empty(Errors);
    }

    public new void Seconds(double seconds) => base.Seconds(seconds);

    public new Tile Piece(int x, int y, TileLayer layer = TileLayer.Center) => base.Piece(x, y, layer);

    public override void Dispose()
    {
        if (moments.Count > 0) SaveSheet();
        foreach (var moment in moments) moment.Dispose();
        window.Dispose();
        base.Dispose();
    }

    private bool Is(Tile tile, char letter) => Blocks.Rows.Find(row => row.index == Blocks[letter]).icon == tile.TileData.icon;

    private void SaveSheet()
    {
        var seen = new Vector2(Board.CurrentLevel!.width, Board.CurrentLevel.height) * PuzzleElements.CellSize + new Vector2(2 * Rim);
        var size = Vector2.Min(seen * Scale, new(moments[0].Width, moments[0].Height));
        int columns = Math.Min(Columns, moments.Count), rows = (moments.Count + columns - 1) / columns;
        using var sheet = SKSurface.Create(new SKImageInfo((int)size.X * columns, (int)size.Y * rows));
        for (int i = 0; i < moments.Count; i++)
        {
            var from = SKRect.Create((moments[i].Width - size.X) / 2, (moments[i].Height - size.Y) / 2, size.X, size.Y);
            sheet.Canvas.DrawImage(moments[i], from, SKRect.Create(i % columns * (int)size.X, i / columns * (int)size.Y, size.X - 4, size.Y - 4), new SKSamplingOptions(SKFilterMode.Nearest));
        }
        string file = Path.Combine(AppContext.BaseDirectory, "../../../../pictures/board", name + ".jpg");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var picture = sheet.Snapshot();
        using var stream = File.Create(file);
        picture.Encode(SKEncodedImageFormat.Jpeg, 92).SaveTo(stream);
    }

    private Node Build(string template) => World.Builder.Build(World.Templates.Read("shown", template)!);

    /// <summary>Shows the effects of the effect table, and scores.</summary>
    private sealed class Seen(Node root) : PuzzleServices
    {
        public override Node? CreateEffect(int effect, Node? parent = null, Vector3? localPosition = null)
        {
            var row = GameTableManager.GetNullableData<EffectTable>(effect) ?? throw new KeyNotFoundException($"There is no effect {effect}.");
            var made = root.World.Builder.Build(Path.GetFileNameWithoutExtension(row.fxResource), parent ?? root)
                ?? throw new KeyNotFoundException($"There is no template {row.fxResource}.");
            if (localPosition is { } place) made.LocalPosition = place;
            if (row.lifeTime > 0) made.GetOrAdd<AutoKillPooled>().Restart(row.lifeTime);
            return made;
        }

        public override void ShowScore(int score, Vector3 position, string color) => UIEvent.SendStageScore(score, position.X, position.Y, position.Z, color);
    }
}
