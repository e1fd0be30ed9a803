/*
 * Checks which pieces a line blast, bomb or rainbow reaches, how long it takes and what is left
 * after the fall. Some tests play a real tap or drag and step frames until the score changes;
 * others ask Explode directly for the pieces it hits. The constructor registers the crates and ice
 * that the drawn boards use, and single tests add or replace blocks before they open theirs.
 */
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Specials;

/// <summary>Line blasts, bombs and rainbows, alone and in chains.</summary>
public sealed class SpecialTests : TurnTest
{
    public SpecialTests()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 3, score: 30));
        Blocks.Add('K', TestBlocks.Obstacle(steps: 3, score: 30) with { specialExplodeCheck = 0 });
        Blocks.Add('I', TestBlocks.Cover());
        Blocks.Hints.Add(new() { index = 1, mixA = Blocks['a'], mixB = Blocks['R'], priority = 1 });
    }

    /// <summary>A row sets off a column and that a bomb. What two of them reach takes one hit; K takes none.</summary>
    [Fact]
    public void Blasts_set_off_one_another()
    {
        Begin("""
            R B G Y P
            G Y R B O
            h R1 O v G
            P G Y C B
            O P B t K
            """);
        double begun = 0;
        Tap(0, 2);
        while (Stage.CurrentScore.score == 0)
        {
            // The clock starts when the tapped piece is locked for its explosion, not at the tap,
            // so the delay of the input itself stays out of the measured time.
            if (begun == 0 && Piece(0, 2).HasFlag(TileFlags.ExplodeLocked))
                begun = SceneWorld.Clock.Now;
            Frame();
        }

        // Three specials at 0.075 seconds each and a last 0.4 make 0.625 seconds.
        Assert.Equal(3 * 0.075 + 0.4, SceneWorld.Clock.Now - begun, 0.07);
        Assert.Equal(0, Piece(1, 2).CurrentShield);
        Settle();

        SettledAs("""
            . . . . .
            R Y . . .
            G R B . .
            P G G C2 P
            O P R O K
            """);
        // Three specials give 150. The row adds O and G, the column Y and B, the bomb Y, B and B:
        // seven blocks of 10. The shielded R and the crate, shown as C2 after one of its three
        // hits, add nothing.
        Assert.Equal(220, Stage.CurrentScore.score);
        Assert.Contains("UpdateCompliment 1", Stage.Calls);
    }

    [Fact]
    public void Every_explosion_of_a_lasting_bomb_is_seen_and_heard()
    {
        const int bang = 77;
        // The file has to exist before AddTable reads it, and the changed bomb has to be
        // registered before Begin reads the letter t.
        Files["effect.csv"] = $"index,lifeTime\n{bang},1\n";
        Tables.AddTable<EffectTable>("effect.csv");
        Blocks.Add('t', Blocks.Rows.Find(row => row.index == Blocks['t']) with { explodeFX = [0, 0, bang] });
        Begin("RBGYP\nGYtBO\nBRPGY\nPGYRB");
        // Two shields let the bomb outlive two explosions, so it goes off three times in all.
        Piece(2, 1).AddShield(2);
        for (int bangs = 1; bangs <= 3; bangs++)
        {
            // The bomb falls as the cells below it empty, so it is looked up anew before each tap.
            var at = Board.CenterLayer!.Single(tile => tile?.BlockID == Blocks['t'] && !tile.IsDestroyed())!;
            Tap(at.mX, at.mY);
            Settle();
            Assert.Equal(bangs, Services.Effects.Count(effect => effect == bang));
        }
    }

    /// <summary>Cut off at the edge, and walls break where the blast passes them.</summary>
    [Theory]
    [InlineData(2, 2, 9, 12)]
    [InlineData(0, 0, 4, 4)]
    public void A_bomb_hits_the_square_around_it(int x, int y, int cells, int walls)
    {
        const string rows = "RBGYP\nGYRBO\nBRPGY\nPGYRB\nOPBGR";
        var level = Read(rows);
        level.tileLayers[TileLayer.Center][x + y * 5] = Read("t").tileLayers[TileLayer.Center][0];
        // Walls go between neighbouring cells only, hence none after the last column or below the
        // last row: 20 of each kind.
        for (int i = 0; i < 25; i++)
        {
            if (i % 5 < 4)
                level.Wall(Blocks, TileLayer.Column, i % 5, i / 5);
            if (i / 5 < 4)
                level.Wall(Blocks, TileLayer.Row, i % 5, i / 5);
        }

        Play(level);

        var hit = Piece(x, y).Explode(false);

        // In the middle the square has 9 cells with 6 column and 6 row walls between them. In the
        // corner 2 by 2 cells remain, with 2 and 2 walls.
        Assert.Equal((cells, walls), (hit.Count(tile => !tile.IsPartition()), hit.Count(tile => tile.IsPartition())));
    }

    /// <summary>One hit for each crate, however many reds it touches; ice takes the hit of what it covers.</summary>
    [Fact]
    public void A_rainbow_clears_the_colour_of_its_partner()
    {
        var level = Read("""
            GBYBR
            BGRGY
            YRCRB
            GCBYG
            aRGBY
            """).Put(Blocks, TileLayer.Upper, "....I");
        Begin(level);
        double begun = 0;
        Drag(0, 4, 1, 4);
        while (Stage.CurrentScore.score == 0)
        {
            if (begun == 0 && Piece(1, 4).HasFlag(TileFlags.ExplodeLocked))
                begun = SceneWorld.Clock.Now;
            Frame();
        }

        // The parts add up to 1.145 seconds.
        Assert.Equal(0.25 + 4 * 0.08 + 0.175 + 0.4, SceneWorld.Clock.Now - begun, 0.12);
        Settle();

        SettledAs("""
            . . . . R
            G . Y B Y
            B B C2 G B
            Y C2 G Y G
            G B G B Y
            """);
        Assert.Equal(130, Stage.CurrentScore.score);
        Assert.Equal(9, Stage.CurrentLimit);
    }

    /// <summary>After a win it takes the colour that is there most often, else any.</summary>
    [Fact]
    public void A_rainbow_alone_chooses_its_colour()
    {
        Begin("RGBRG\nGaRBG\nBRGRB");
        // Asking sixty times makes it all but certain that each of the three colours turns up. The
        // full counts come back each time, so Explode here names the pieces without removing them.
        var chosen = Enumerable.Range(0, 60).Select(_ => Colours()).ToHashSet();
        Assert.Equal(["Blue4", "Green5", "Red5"], chosen.Order());

        Board.AddPBCondition(Game.Puzzle.Board.PBCondiType.Awarding);
        // Red and green both have five blocks; the tie goes to green.
        Assert.Equal("Green5", Colours());

        string Colours() =>
            string.Join(' ', Piece(1, 1).Explode(false).OfType<ColorBlock>().GroupBy(block => block.color).Select(group => $"{group.Key}{group.Count()}"));
    }

    /// <summary>A special whose shape is nothing but its own cell.</summary>
    [Fact]
    public void A_bomb_without_an_area_hits_itself()
    {
        Blocks.Add('e', TestBlocks.Special(BlockSubType.MiddleBomb, 0, range: 99));
        Begin("RGB\nGeR\nBRG");
        Assert.Equal([Piece(1, 1)], Piece(1, 1).Explode(false));
    }
}
