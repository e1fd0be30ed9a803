using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Pieces.Specials;

/// <summary>What happens when a special is dragged onto another piece.</summary>
public sealed class ComboTests : TurnTest
{
    private const int SwapRule = 20;

    public ComboTests()
    {
        Blocks.Add('C', TestBlocks.Obstacle(steps: 2, score: 30) with { moveCheck = 1 });
        Blocks.Add('F', TestBlocks.Obstacle(steps: 2, score: 30));
        Blocks.Rules.Add(new(0) { index = SwapRule, type = BlockMatchType.Swap, coordinate = [0, 0] });
        Blocks.Add('s', Result(BlockSubType.SmallBomb, range: 3, 'h', 'v'));
        Blocks.Ranges.Add(new() { index = 9, coordinate1 = [new(0, -1, 0, -1)] });
        Blocks.Add('x', Result(BlockSubType.LargeBomb, range: 9, 'a', 'a'));
    }

    private BlockData Result(BlockSubType sub, int range, char a, char b) =>
        TestBlocks.Special(sub, SwapRule, range) with { recipe = [Blocks[a], Blocks[b]], genExplodeCheck = 1 };

    [Theory]
    [InlineData("hR", typeof(SpecialBombWithColorCombo))]
    [InlineData("Rh", typeof(SpecialBombWithColorCombo))]
    [InlineData("aR", typeof(RainbowBombWithColorCombo))]
    [InlineData("ha", typeof(RainbowBombWithSpecialBombCombo))]
    [InlineData("ht", typeof(SpecialBombCrossMatchCombo))]
    [InlineData("ma", typeof(SpecialBombCrossMatchCombo))]
    [InlineData("hC", typeof(SpecialBombWithObstacleCombo))]
    [InlineData("hF", null)]
    [InlineData("mR", null)]
    [InlineData("aC", null)]
    [InlineData("RG", null)]
    public void Every_pair_has_its_combo(string pair, Type? combo)
    {
        Play(pair + "\nGB");
        Assert.Equal(combo, new ComboDetector().GetCombo(Piece(0, 0), Piece(1, 0))?.GetType());
        Piece(0, 0).AddFlag(TileFlags.Exploding);
        Assert.Null(new ComboDetector().GetCombo(Piece(0, 0), Piece(1, 0)));
    }

    /// <summary>Without a block to change, the rainbow and the bomb are two specials like others.</summary>
    [Fact]
    public void A_rainbow_needs_blocks_to_change()
    {
        Play("ah");
        Assert.IsType<SpecialBombCrossMatchCombo>(new ComboDetector().GetCombo(Piece(0, 0), Piece(1, 0)));
    }

    [Fact]
    public void Two_specials_become_their_rules_block()
    {
        Begin("""
            RBGYP
            GYRBO
            BhvOG
            PGYRB
            OPBGY
            """);
        Move(1, 2, 2, 2);

        SettledAs("""
            .....
            G...O
            BR.PG
            PBGYB
            OPBGY
            """);
        Assert.Equal((220, 9, 1), (Stage.CurrentScore.score, Stage.CurrentLimit, Board.CurrentTurnAccumulNumber));
    }

    [Fact]
    public void A_rainbow_that_its_shield_saves_stands_in_its_cell()
    {
        Begin("RBGYP\nGYRBO\nBRPta");
        var rainbow = Piece(4, 2);
        rainbow.AddShield(9);
        Move(3, 2, 4, 2);
        Settle();
        Assert.Same(rainbow, Piece(3, 2));
        Assert.Equal(Board.GetTilePos(3, 2), rainbow.Node.LocalPosition);
    }

    [Fact]
    public void Neighbouring_specials_are_found_only_where_a_rule_joins_them()
    {
        Play("hvR\nGBh\nYRh");
        var grid = new MatchGrid();
        Board.CurrentPuzzleGrid!.Read(grid);
        var match = Assert.Single(new SwapSpecialMatchDetector().DetectMatches(Board, grid));
        Assert.Equal((Blocks['s'], 0, 0), (match.matchBlock, match.centerX, match.centerY));
    }

    [Fact]
    public void Two_rainbows_clear_the_board()
    {
        Begin("RBGYP\nGaaBO\nBYROG");
        Move(1, 1, 2, 1);
        SettledAs(".....\n.....\n.....");
        Assert.Equal(2 * 50 + 50 + 13 * 10, Stage.CurrentScore.score);
    }

    /// <summary>Without a rule they change places, and both explode.</summary>
    [Fact]
    public void Two_specials_without_a_rule_explode_both()
    {
        Begin("""
            RBGYP
            GYRBO
            BhhOG
            PGYRB
            """);
        Move(1, 2, 2, 2);
        SettledAs("""
            .....
            RBGYP
            GYRBO
            PGYRB
            """);
    }

    /// <summary>The swap makes a special of its own, which the blast spares.</summary>
    [Fact]
    public void A_blast_spares_what_its_swap_makes()
    {
        Begin("""
            GBYPB
            YRPBY
            RhRRG
            PYBGP
            """);
        Move(1, 2, 1, 1);
        SettledAs("""
            .....
            .B..B
            GhYPG
            PYBGP
            """);
    }

    /// <summary>A fifth of the 17 blocks of the level's colours becomes blasts like the one that the rainbow met.</summary>
    [Fact]
    public void A_rainbow_makes_many_of_its_partner()
    {
        Begin("""
            RBGYP
            GYRBO
            BahOG
            PGYRB
            OPBGY
            """);
        int blasts = 0, before = Stage.CurrentScore.score;
        Drag(1, 2, 2, 2);
        while (!Board.CurrentlyHandleInput)
        {
            blasts = Math.Max(blasts, Board.CenterLayer!.Count(tile => tile?.BlockID == Blocks['h'] && !tile.IsDestroyed()));
            Frame();
        }

        Assert.Equal(3, blasts);
        Assert.InRange(Stage.CurrentScore.score - before, 5 * 50 + 50, 1000);
        Assert.Equal(9, Stage.CurrentLimit);
    }

    [Fact]
    public void A_blast_goes_off_where_it_meets_an_obstacle()
    {
        Begin("""
            RBG
            GhC
            BGR
            """);
        Move(1, 1, 2, 1);
        SettledAs("""
            . B .
            R C2 G
            B G R
            """);
    }
}
