/*
 * Plays short scenes on a real board in a window, films them for a sheet of pictures and checks
 * which pieces went or came. Each test hands its scene to Show, which passes it on to the shared
 * BoardWindow and so to the main thread. In a scene Colours writes the rows and Begin starts the
 * level and takes the first picture. A move follows by touch or by a direct call to the board,
 * Film lets time pass and takes pictures, and Settle waits until the board rests. Begin has to
 * come before moves, pictures and counts, since it creates the board they work on.
 */
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Trains;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Desktop.Tests;

/// <summary>A short board for each mechanism, to be looked at in pictures/board.</summary>
[Collection<Alone>]
public sealed class BoardPictures(BoardWindow window) : IClassFixture<BoardWindow>
{
    /// <summary>
    /// Colours lays a square of Width x Width, so Middle serves as both x and y: counted from 0,
    /// the cell 3, 3 has three cells on each side.
    /// </summary>
    private const int Width = 7, Middle = 3;

    /// <param name="pieces">What stands in the middle, from left to right. One piece is tapped; of two the left one is dragged onto the other.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="hit">Pieces that it takes away at least.</param>
    [Theory]
    [InlineData("blast_row", "h", 1, 7)]
    [InlineData("blast_column", "v", 1, 7)]
    [InlineData("bomb", "t", 1, 9)]
    [InlineData("missile", "m", 1.5, 2)]
    [InlineData("rainbow", "aG", 2, 7)]
    [InlineData("combo_blasts", "hv", 1.2, 13)]
    [InlineData("combo_blast_bomb", "ht", 1.2, 20)]
    [InlineData("combo_bombs", "tt", 1.2, 20)]
    [InlineData("combo_missiles", "mm", 1.2, 13)]
    [InlineData("combo_missile_blast", "mh", 1.2, 20)]
    [InlineData("combo_missile_bomb", "mt", 1.2, 20)]
    [InlineData("combo_rainbow_blast", "ah", 3, 20)]
    [InlineData("combo_rainbow_bomb", "at", 3, 20)]
    [InlineData("combo_rainbow_missile", "am", 1.2, 40)]
    [InlineData("combo_rainbows", "aa", 3, 45)]
    public void Specials(string name, string pieces, double seconds, int hit) => Show(name, board =>
    {
        // The bars skip rows 0 to 2 and the dots skip the cells left of the middle: "hv" puts h at
        // 3, 3 and v at 4, 3.
        board.Begin(board.Read(Colours($"|||...{pieces}")));
        if (pieces.Length == 1)
            board.Tap(Middle, Middle);
        else
            board.Drag(Middle, Middle, Middle + 1, Middle);
        // Ten pictures are spread over the effect. One more is taken after Settle with no time
        // passing, to show the result at rest.
        board.Film(seconds, 10);
        board.Settle();
        board.Film(0, 1);
        // The number is a lower limit, since pieces that fall in may match and go too. For two
        // crossing blasts it is 13: a row of 7 and a column of 7 share one cell.
        Assert.InRange(board.Gone(), hit, 999);
    });

    /// <summary>What a match of each shape makes when a piece is dragged into the middle.</summary>
    [Theory]
    [InlineData("match_3", "|...R...|.RR....", 3, 2, ' ')]
    [InlineData("match_4", "|...R...|.RR.R..", 3, 2, 'h')]
    [InlineData("match_4_column", "...R...|...R...|..R....|...R...", 2, 3, 'v')]
    [InlineData("match_square", "|...R...|....R..|...RR..", 3, 2, 'm')]
    [InlineData("match_corner", "|...R...|.RR....|...R...|...R...", 3, 2, 't')]
    [InlineData("match_5", "|...R...|.RR.RR.", 3, 2, 'a')]
    public void Matches(string name, string rows, int fromX, int fromY, char made) => Show(name, board =>
    {
        // The added bar moves the rows down by one, so that the gap in the shape falls on the
        // middle. In match_3 the lone R stands at 3, 2 and the pair at 1, 3 and 2, 3; dragging it
        // down completes the three.
        board.Begin(board.Read(Colours('|' + rows)));
        board.Drag(fromX, fromY, Middle, Middle);
        board.Film(0.9, 10);
        board.Settle();
        board.Film(0.2, 1);
        // Colours lays no R of its own, so the letters in rows are the whole match. A refilled red
        // that went as well would break the equality.
        Assert.Equal(rows.Count('R'), board.Gone('R'));
        if (made != ' ')
            Assert.Equal(1, board.Count(made));
    });

    /// <summary>Obstacles stand to both sides of a column of blasts, which are set off one after the other.</summary>
    /// <param name="kinds">Letters of the obstacles in the middle row.</param>
    /// <param name="hits">How many blasts it takes.</param>
    [Theory]
    [InlineData("crates", TileLayer.Center, "CCCC", 3)]
    [InlineData("rocks", TileLayer.Center, "KKKK", 3)]
    [InlineData("gifts", TileLayer.Center, "WW", 2)]
    [InlineData("cabbages", TileLayer.Center, "EEEE", 4)]
    [InlineData("ice", TileLayer.Upper, "iiii", 3)]
    [InlineData("webs", TileLayer.Upper, "wwww", 1)]
    [InlineData("leaves", TileLayer.Upper, "ffff", 3)]
    [InlineData("jam", TileLayer.Lower, "jjjj", 2)]
    [InlineData("sand", TileLayer.Lower, "ssss", 1)]
    public void Obstacles(string name, TileLayer layer, string kinds, int hits) => Show(name, board =>
    {
        // The obstacles are split around the middle cell, which stays free for the blasts: "CCCC"
        // becomes ".CC.CC." and "WW" becomes "..W.W..".
        string row = kinds[..(kinds.Length / 2)].PadLeft(Middle, '.') + '.' + kinds[(kinds.Length / 2)..].PadRight(Middle, '.');
        // Row blasts are stacked in rows 0 to 3 of the middle column. When the lowest goes off,
        // the next falls into the middle row, so there are enough for 4 hits.
        var level = board.Read(Colours("...h|...h|...h|...h"));
        foreach (var (letter, x) in row.Select((letter, x) => (letter, x)))
            if (letter != '.')
                level.Put(layer, x, Middle, new ObstacleTile { index = board.Blocks[letter] });
        board.Begin(level);
        Blast(board, hits);
        // Gone counts a whole kind at once, so each letter may be asked for only once: "CCCC"
        // expects 4, but without Distinct the sum would be 16.
        Assert.Equal(kinds.Length, kinds.Distinct().Sum(board.Gone));
    });

    /// <summary>
    /// A nest beside the middle is struck by row blasts and has to let out at least one hatchling.
    /// </summary>
    [Fact]
    public void Nests() => Show("nest", board =>
    {
        // Begin refills only a level without spawners. This one gets a spawner of its own below,
        // so it has to call Refill itself.
        var level = board.Read(Colours("...h|...h|...h|..Fh")).Refill();
        level.spawners.Add(new GeneratorLevelSpawner { blockID = board.Blocks['F'], maxSpawnCount = 9 });
        board.Begin(level);
        Blast(board, 3);
        // Hatchlings may already have gone by the end, so those on the board and those destroyed
        // are added up.
        Assert.InRange(board.Count('x') + board.Gone('x'), 1, 9);
    });

    /// <summary>
    /// A toadstool that a move leaves unhurt spreads.
    /// </summary>
    [Fact]
    public void Toadstools() => Show("toadstools", board =>
    {
        var level = board.Read(Colours("|||..R|.R.R.....|..R")).Put(TileLayer.Center, 5, 5, new ObstacleTile { index = board.Blocks['Q'] }).Refill();
        level.spawners.Add(new ProliferationLevelSpawner { blockID = board.Blocks['Q'], proliferationCount = 1 });
        board.Begin(level);
        // The R from 2, 3 drops between those at 1, 4 and 3, 4. That match doesn't touch the
        // toadstool at 5, 5, so at the end there must be at least 2 of them.
        board.Drag(2, 3, 2, 4);
        board.Film(1.8, 11);
        board.Settle();
        Assert.InRange(board.Count('Q'), 2, 9);
    });

    /// <summary>Pieces that change with each move: a chameleon, a lock, and an egg that takes the colour beside it.</summary>
    [Fact]
    public void Changing_pieces() => Show("changing", board =>
    {
        var level = board.Read(Colours("|||..R.N.N|.R.R.N|.eee"));
        // The locks at x = 0, 2, 4 and 6 start at step 1 and 2 in turn: x = 2 gives 1 + 1 % 2 = 2,
        // and x = 4 gives 1 + 2 % 2 = 1.
        for (int x = 0; x < Width; x += 2)
            level.Put(TileLayer.Upper, x, 6, new LockTransformTile { index = board.Blocks['L'], startStep = 1 + x / 2 % 2 });
        board.Begin(level);
        // The piece is fetched once and its step copied before the move, because the same object
        // is asked again afterwards.
        var changed = board.Piece(0, 6, TileLayer.Upper) as ObstacleBlock;
        int step = changed!.CurrentTransStep;
        board.Drag(2, 3, 2, 4);
        board.Film(2, 11);
        board.Settle();
        Assert.NotEqual(step, changed.CurrentTransStep);
    });

    /// <summary>Around two corners, from the tunnel to the station.</summary>
    [Fact]
    public void Trains() => Show("train", board =>
    {
        var level = board.Read(Colours("|_||..._"));
        // Cells are numbered x + 7 * y, in the order along the rail: from 7 (0, 1) to 13 (6, 1),
        // down to 27 (6, 3) and back to 24 (3, 3). The "_" above empty the first and the last of
        // them for the tunnel and the station.
        int[] rail = [7, 8, 9, 10, 11, 12, 13, 20, 27, 26, 25, 24];
        level.trainRailGroups[1] = [.. rail];
        foreach (int cell in rail)
            Put(TileLayer.Lower, cell, "rail", new TrainRailTile());
        Put(TileLayer.Upper, rail[0], "tunnel", new ObstacleTile());
        Put(TileLayer.Upper, rail[^1], "station", new ObstacleTile());
        Put(TileLayer.Center, rail[1], "wagon", new ObstacleTile());
        Put(TileLayer.Center, rail[2], "engine", new TrainHeadTile { tailCount = 3 });
        board.Begin(level);
        // From the engine at rail[2] to the last cell, rail[11], there are nine steps, as many as
        // this run has hits. The next run has three, as many as tailCount.
        Drive(9, 4.4, 10);
        Drive(3, 2.2, 5);
        Assert.Equal(4, board.Gone('n'));

        // Hits a car directly on the board instead of by a tap, so gravity has to be started here
        // too. The car is looked up anew on each call, since the one hit before may have left.
        void Drive(int hits, double seconds, int pictures)
        {
            var car = board.Board.CenterLayer!.Find(static tile => tile is TrainBlock);
            for (int i = 0; i < hits; i++)
                board.Board.ExplodeTile(false, car);
            board.Board.StartApplyGravityWaitAsync();
            board.Film(seconds, pictures);
            board.Settle();
        }

        // Finds the piece by its resource and gives it group 1, the key of the rail in
        // trainRailGroups. The cell number is split into x and y: 20 becomes 6, 2.
        void Put(TileLayer layer, int cell, string name, LevelTile tile)
        {
            (tile.index, tile.group) = (board.Blocks.Rows.Find(row => row.resource == "block_" + name).index, 1);
            level.Put(layer, cell % Width, cell / Width, tile);
        }
    });

    /// <summary>
    /// A bomb in the middle tears down the fences around it.
    /// </summary>
    [Fact]
    public void Fences() => Show("fences", board =>
    {
        var level = board.Read(Colours("|||...t"));
        // Each round adds one fence on the Row layer, at x = 2 to 4 with y = 2, and one on the
        // Column layer, at x = 3 with y = 2 to 4. These are the 6 that must go.
        for (int i = 2; i < 5; i++)
            level.Wall(board.Blocks, TileLayer.Row, i, 2).Wall(board.Blocks, TileLayer.Column, 3, i);
        board.Begin(level);
        board.Tap(Middle, Middle);
        board.Film(1.2, 7);
        Assert.Equal(6, board.Gone('-'));
    });

    /// <summary>
    /// Toys on the lowest layer come out when the cover above them is cleared.
    /// </summary>
    [Fact]
    public void Hidden_toys() => Show("toys", board =>
    {
        var level = board.Read(Colours("...h|...h|...h|...h"));
        for (int x = 0; x < Width; x++)
            for (int y = 2; y < 5; y++)
                level.Put(TileLayer.Lower, x, y, new ObstacleTile { index = board.Blocks[y == Middle ? 's' : 'j'] });
        level.Put(TileLayer.Lowest, 0, Middle, new CollectTile { index = board.Blocks['o'] })
            .Put(TileLayer.Lowest, 1, Middle, new CollectTile { index = board.Blocks['c'] });
        level.Put(TileLayer.Lowest, 4, Middle, new CollectTile { index = board.Blocks['T'] });
        board.Begin(level);
        // One blast along row 3 clears the sand there but not the jam in rows 2 and 4. The ring
        // and the car come free, while the teddy has to stay.
        Blast(board, 1);
        Assert.Equal((1, 1, 0), (board.Gone('o'), board.Gone('c'), board.Gone('T')));
    });

    /// <summary>
    /// An acorn is collected when it comes down to the goalposts, which fill row 6: cells 42 to 48.
    /// </summary>
    [Fact]
    public void Acorns() => Show("acorns", board =>
    {
        var level = board.Read(Colours("|||..A|..v..A|||")).Refill();
        // Two acorns are asked for and one comes down, so this goal stays open during the scene.
        level.goals = [new CollectObstacleBlockGoal { collect = board.Blocks['A'], amount = 2 }];
        level.existGoalCollectBlock = true;
        for (int x = 0; x < Width; x++)
            level.SetTileGoalpost(x + 6 * Width);
        board.Begin(level);
        // The column blast clears the way below the acorn at 2, 3. The one at 5, 4 keeps what it
        // stands on, so exactly one goes.
        board.Tap(2, 4);
        board.Film(2, 11);
        board.Settle();
        Assert.Equal(1, board.Gone('A'));
    });

    /// <summary>
    /// Hedgehogs that lie under leaves are freed and leave the board.
    /// </summary>
    [Fact]
    public void Hedgehogs() => Show("hedgehog", board =>
    {
        var level = board.Read(Colours("...h|...h|...h|.HHh"));
        // The leaves spare the middle, where the blasts are tapped. They take three hits, as in
        // Obstacles, hence three blasts.
        for (int x = 0; x < Width; x++)
            if (x != Middle)
                level.Put(TileLayer.Upper, x, Middle, new ObstacleTile { index = board.Blocks['f'] });
        board.Begin(level);
        Blast(board, 3);
        Assert.Equal(2, board.Gone('H'));
    });

    /// <summary>Pieces of 2 x 2 cells, hit until they break.</summary>
    [Theory]
    [InlineData("vending", 'V', TileLayer.Center)]
    [InlineData("boss_raccoon", 'Z', TileLayer.Upper)]
    [InlineData("boss_wolf", 'U', TileLayer.Upper)]
    [InlineData("boss_ogre", 'u', TileLayer.Upper)]
    public void Large_pieces(string name, char piece, TileLayer layer) => Show(name, board =>
    {
        // A piece on the Center layer needs its cells emptied first, x = 4 and 5 in rows 2 and 3;
        // one on the Upper layer lies over the colours. Either way its lower half is in row 3,
        // where the blasts run.
        string colours = Colours(layer == TileLayer.Center ? "...h|...h|...h__|...h__" : "...h|...h|...h|...h");
        board.Begin(board.Read(colours).Put(layer, 4, 2, new ObstacleTile { index = board.Blocks[piece], shield = 2 }));
        Blast(board, 3);
        Assert.Equal(1, board.Gone(piece));
    });

    /// <summary>A boss that nobody hits attacks.</summary>
    [Fact]
    public void Attacks() => Show("boss_attack", board =>
    {
        board.Begin(board.Read(Colours("|||....v")).Put(TileLayer.Upper, 1, 2, new ObstacleTile { index = board.Blocks['Z'] }));
        // The column blast at x = 4 uses a move without hitting the raccoon, which stands at x = 1
        // and 2. No crate was laid, so those counted below come from its attack.
        board.Tap(4, 3);
        board.Settle();
        board.Film(1, 8);
        Assert.InRange(board.Count('C'), 1, 9);
    });

    /// <summary>A basket fills with frogs, and bursts when it is full.</summary>
    [Fact]
    public void Baskets() => Show("basket", board =>
    {
        var basket = new BucketTile { index = board.Blocks['b'], collectBlock = board.Blocks['G'], collectCount = 2 };
        board.Begin(board.Read(Colours("|.....__|..hG.__")).Put(TileLayer.Center, 5, 1, basket));
        // The row blast takes two greens: the G laid at 3, 2 and the one that the pattern puts at
        // 1, 2, as (1 + 2 * 2) % 5 is 0. That is just the collectCount.
        board.Tap(2, 2);
        board.Film(2.8, 11);
        Assert.Equal(1, board.Gone('b'));
    });

    /// <summary>A climber comes up on its rope after the first move, climbs after two more, and falls when its rope is hit.</summary>
    [Fact]
    public void Climbers() => Show("climber", board =>
    {
        var level = board.Read(Colours("|||...h|....vvv")).Refill();
        // The key has to equal the groupID of the spawner below.
        level.spawnerGroups[2] = [1];
        level.spawners.Add(new ClimbLevelSpawner { groupID = 2, blockID = board.Blocks['l'] });
        board.Begin(level);
        // These three moves clear columns 4 to 6. They leave alone the column of the climber, x =
        // 1, and the row blast in the middle, which is needed for the last tap.
        for (int x = 4; x < Width; x++)
        {
            board.Tap(x, 4);
            board.Settle();
            board.Film(x == 4 ? 2.4 : 0.5, x == 4 ? 6 : 2);
            board.Settle();
        }

        Assert.IsType<ClimbHeadBlock>(board.Piece(1, 5, TileLayer.Upper));
        board.Tap(Middle, Middle);
        board.Film(0.8, 4);
        Assert.Equal(1, board.Gone('l'));
    });

    /// <summary>The stage shows its boards from the last to the first, and goes on to the next when one is won.</summary>
    [Fact]
    public void Phases() => Show("phases", board =>
    {
        board.Begin(board.Read(Colours("|||..R|.R.R")), board.Read(Colours("#.....#|||...a|||#.....#")));
        // Board gives whichever board is current, so the old one is kept to compare with. The new
        // one has to stand at x = 0 at the end, give or take 1.
        var first = board.Board;
        board.Stage.CurrentScroller!.NextPhase(null);
        board.Film(1.3, 5);
        Assert.NotSame(first, board.Board);
        Assert.Equal(0, board.Board.Node.Position.X, 1f);
    });

    /// <summary>The largest board: 9 x 11 cells with holes.</summary>
    [Fact]
    public void Large_board() => Show("large", board =>
    {
        // Colours makes only 7 x 7 cells, so the rows are written out here, with two characters
        // for each cell.
        const string row = " r r r r r r r r r\n";
        string rows = string.Concat(Enumerable.Repeat(row, 4));
        board.Begin(board.Read($"{rows} r r r # # # r r r\n r r r # h # r r r\n r r r r r r r r r\n{rows}"));
        board.Tap(4, 5);
        board.Film(1.2, 6);
        // Row 5 has 9 cells, of which the two beside the blast are holes. The other 7 must go at
        // least, so the blast has to pass over holes.
        Assert.InRange(board.Gone(), 7, 99);
    });

    /// <summary>Without a touch the board shows a move, and later its cells glow.</summary>
    [Fact]
    public void Hints() => Show("hint", board =>
    {
        board.Begin(board.Read(Colours("|||..R|.R.R")));
        // A move lies ready, R from 2, 3 to 2, 4, but nobody makes it. The hint must have been
        // given exactly once in this time.
        board.Film(7.2, 17);
        Assert.Equal(1, board.Stage.Count("SuggestedMatch"));
    });

    [Fact]
    public void Reshuffle() => Show("reshuffle", board =>
    {
        board.Begin(board.Read(Colours()));
        // The kinds are joined into a string in the order of the cells, a copy that the reshuffle
        // can't change.
        string before = string.Join(' ', board.Board.CenterLayer!.Select(static tile => tile!.BlockID));
        board.Board.OnStartRegenLevel(null, true, 0);
        board.Film(1, 7);
        Assert.NotEqual(before, string.Join(' ', board.Board.CenterLayer!.Select(static tile => tile!.BlockID)));
    });

    /// <summary>The moves left after a win become specials.</summary>
    [Fact]
    public void Award() => Show("award", board =>
    {
        board.Begin(board.Read(Colours()));
        // Set after Begin, in place of the 10 moves that Play gives each scene.
        board.Stage.CurrentLimit = 6;
        board.Board.AwardSpecialBlocks();
        board.Film(3.6, 15);
        board.Seconds(3);
        Assert.Equal((0, 1), (board.Stage.CurrentLimit, board.Stage.Count("OpenResultPopup")));
    });

    /// <summary>An item is aimed at a piece and hits it.</summary>
    [Fact]
    public void Items() => Show("item", board =>
    {
        board.Begin(board.Read(Colours("|||..C.C")));
        var aim = new Aim();
        board.Board.OnBoosterInputMode(true, aim);
        board.Board.DrawDarkScreen(true);
        board.Film(0.4, 2);
        // The test ends the aiming itself and names the target in code. Of the two crates only the
        // one at 2, 3 may go.
        board.Board.OnBoosterInputMode(false);
        board.Board.DrawDarkScreen(false);
        board.Board.ExplodeGeneratedBooster([board.Piece(2, 3)], 0, 3, false, null);
        board.Film(0.8, 5);
        board.Settle();
        Assert.Equal(1, board.Gone('C'));
    });

    /// <summary>
    /// Accepts obstacles as targets and nothing else. OnInput can stay empty because no touch picks
    /// the target.
    /// </summary>
    private sealed class Aim : ISkillCastingInput
    {
        public void OnInput(Tile? tile) { }

        public bool InputAvaliave(Tile? tile) => tile is ObstacleBlock;

        public bool IsPartitionHighlight() => false;
    }

    /// <summary>Sets off the blasts in the middle column, one after the other.</summary>
    private static void Blast(ShownBoard board, int times)
    {
        // A scene gets about a dozen pictures however many blasts it has: 1, 2 or 3 rounds take
        // 12, 6 or 4 each. With 4 rounds the lower limit of 2 holds, which makes 4 each and 16 in
        // all.
        for (int i = 0; i < times; i++)
        {
            board.Tap(Middle, Middle);
            board.Film(0.45, 1);
            board.Film(0.3, Math.Max(2, 12 / times - 2));
            // The next blast has to fall into the middle before it can be tapped.
            board.Settle();
            board.Film(0.1, 1);
        }
    }

    /// <summary>A board on which nothing matches, with other pieces laid over it.</summary>
    /// <param name="pieces">Rows from the top; "." leaves what is there, "_" makes the cell empty.</param>
    private static string Colours(string pieces = "")
    {
        string[] rows = pieces.Split('|');
        return string.Join('\n', Enumerable.Range(0, Width).Select(y => string.Concat(Enumerable.Range(0, Width).Select(x => At(x, y)))));

        // The colour moves on by 1 to the right and by 2 downwards, so neighbours always differ:
        // at 3, 3 it is 9 % 5 = 4, an O. Where pieces is too short the pattern stays, and what it
        // has beyond Width is ignored.
        char At(int x, int y) => y < rows.Length && x < rows[y].Length && rows[y][x] is not '.' and var piece
            ? piece == '_' ? '.' : piece : "GBYPO"[(x + 2 * y) % 5];
    }

    private void Show(string name, Action<ShownBoard> play) => window.Play(name, play);
}
