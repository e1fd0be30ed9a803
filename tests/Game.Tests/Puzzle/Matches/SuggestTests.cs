using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Matches;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Matches;

public sealed class SuggestTests : BoardTest
{
    private PuzzleSuggest Suggest => Board.CurrentSuggest!;

    /// <summary>Lists the colour moves as "from>to priority", with "(to)" for an empty cell.</summary>
    private string Moves() => string.Join(", ", Suggest.PossibleColorSwaps.Select(static swap =>
        $"{swap.tileA!.mX}{swap.tileA.mY}>{(swap.tileB is { } other ? $"{other.mX}{other.mY}" : $"({swap.tx}{swap.ty})")} {swap.priority}"));

    private string Hint() => string.Join(' ', Suggest.SuggestedMatch.OrderBy(static entry => entry.Key.GetCoord())
        .Select(static entry => $"{entry.Key.mX}{entry.Key.mY}:{entry.Value}"));

    [Theory]
    [InlineData("RGB\nGRY", "")]
    [InlineData("RRGR\nGBYB", "30>20 1")]
    [InlineData("RRGRR\nGBYBG", "10>20 1, 30>20 1")]
    [InlineData("GBRYP\nRRGRR\nYPBBG\nBGYPY", "20>21 50, 11>21 1, 31>21 1")]
    [InlineData("GGRYP\nRRGRP\nYPRBG\nBGRPY", "21>20 1, 20>21 30, 11>21 20, 31>21 30, 22>21 20")]
    [InlineData("RG\nRB\nGR\nRB", "12>02 20, 03>02 1")]
    [InlineData("RRGY\nRGRB", "10>11 1, 21>20 1, 21>11 10")]
    [InlineData("RGY\nRGB\nGRY", "12>02 1, 02>12 1")]
    [InlineData("RR.R\nGBYB", "30>(20) 1")]
    [InlineData("RR.G\nGYRB", "21>(20) 1")]
    [InlineData("BGRG\nRR.Y", "")]
    public void Every_move_that_matches_is_found(string rows, string expected)
    {
        Open(Keep(rows));

        Assert.Equal(expected, Moves());
    }

    [Fact]
    public void Walls_locks_and_covers_forbid_moves()
    {
        Blocks.Add('L', TestBlocks.Cover(2) with { sub = BlockSubType.LockTransform, transitionAnimStep = [1, 2] });
        var open = new LockTransformTile { index = Blocks['L'], startStep = 2 };
        Blocks.Add('K', TestBlocks.Cover());
        const string row = "RRGR\nGBYB";

        Assert.Equal("", In(Keep(row).Wall(Blocks, TileLayer.Column, 2, 0)));
        Assert.Equal("", In(Keep(row).Put(TileLayer.Upper, 2, 0, open)));
        Assert.Equal("", In(Keep(row).Put(Blocks, TileLayer.Upper, "...K\n....")));
        Assert.Equal("30>20 1", In(Keep(row).Put(Blocks, TileLayer.Upper, "K...\n....")));
        Assert.Equal("21>20 1", In(Keep("RRGB\nGBRY").Put(TileLayer.Upper, 2, 0, open)));
        Assert.Equal("", In(Keep("RRGB\nGBRY").Wall(Blocks, TileLayer.Row, 2, 0)));

        string In(Level level)
        {
            Stage.CurrentScroller!.PuzzleBoards.Clear();
            Open(level);
            return Moves();
        }
    }

    [Fact]
    public void A_drag_is_checked_in_either_order()
    {
        Open("RRGR\nGBYB");

        Assert.True(Suggest.IsPossibleColorSwaps(Piece(2, 0), Piece(3, 0)) && Suggest.IsPossibleColorSwaps(Piece(3, 0), Piece(2, 0)));
        Assert.False(Suggest.IsPossibleColorSwaps(Piece(0, 0), Piece(0, 1)));
        Assert.False(Suggest.IsPossibleColorSwaps(Piece(3, 0), null));
    }

    [Theory]
    [InlineData("GBRYP\nRRGRR\nYPBBG\nBGYPY", "20:Bottom 01:Center 11:Center 31:Center 41:Center")]
    [InlineData("RRGY\nRGRB", "00:Center 10:Center 01:Center 21:Left")]
    [InlineData("RR.R\nGBYB", "00:Center 10:Center 30:Left")]
    [InlineData("RRGR\nGhYB", "11:Center")]
    [InlineData("RRGR\nGhvB", "11:Right 21:Left")]
    [InlineData("RRGR\nGvvB", "11:Center")]
    [InlineData("RRGR\nGBaB", "00:Center 10:Center 30:Left")]
    public void The_best_move_is_shown_to_a_player_who_waits(string rows, string expected)
    {
        Blocks.Hints.Add(new() { index = 1, mixA = Blocks['h'], mixB = Blocks['v'], priority = 5 });
        Play(Keep(rows));

        Seconds(1.4);
        Assert.Equal("", Hint());
        Seconds(0.2);

        Assert.Equal(expected, Hint());
        Assert.Equal(["Suggestion"], Services.Shown);
        Assert.Equal(1, Stage.Count("SuggestedMatch"));
        var (first, _) = Suggest.SuggestedMatch.First();
        Assert.True(Suggest.ContainsSuggestedMatch(first.mX, first.mY));
        Suggest.StopSuggestedMatch();
        Assert.Equal("", Hint());
        Board.OnBoosterActionMode(false); // after an item it comes sooner
        Seconds(1.1);
        Assert.Equal(expected, Hint());
    }

    [Fact]
    public void The_cells_of_a_hint_glow_wherever_the_effects_parent_stands()
    {
        Files["effect.csv"] = $"index\n{BoardEffects.Hint}";
        Tables.LoadEffectTable();
        var effects = Services.EffectRoot = SceneWorld.AddRoot("effects");
        effects.Position = new(3, 4, 0);
        Play(Keep("RRGR\nGBYB"));
        Seconds(6);

        Assert.Equal(3, effects.ChildCount);
        Assert.All(Suggest.SuggestedMatch.Keys, (tile, i) => Assert.Equal(Board.GetTilePos(tile.mX, tile.mY), effects.ChildAt(i).Position));
    }

    [Fact]
    public void A_move_puts_an_end_to_a_hint_that_is_about_to_come()
    {
        Play(Keep("RRGR\nGhYB"));
        Seconds(1.45);
        Board.HandleSelected(Piece(1, 1));
        Seconds(0.5);
        Assert.DoesNotContain("Suggestion", Services.Shown);
    }

    [Fact]
    public void A_hint_waits_until_the_board_takes_a_move()
    {
        var board = Play(Keep("RRGR\nGBYB"));
        Stage.TakesMoves = false;
        board.AddPBCondition(PBCondiType.TileSwapping);
        Seconds(3);
        Assert.Equal("", Hint());
        Stage.TakesMoves = true;
        Seconds(0.1);
        Assert.Equal("", Hint());

        board.RemovePBCondition(PBCondiType.TileSwapping);
        Seconds(0.1);
        Assert.Equal("00:Center 10:Center 30:Left", Hint());
    }

    [Fact]
    public void A_board_without_a_move_asks_for_new_colours()
    {
        var board = Play(Keep("RGB\nGRY"));
        Seconds(1.6);
        Assert.Equal(1, Stage.Count("StartRegenLevel"));

        board.AddPBCondition(PBCondiType.Awarding);
        Suggest.StartSuggestedMatch(1);
        Seconds(1.1);

        Assert.Equal(1, Stage.Count("StartRegenLevel"));
        Assert.Equal(0, Stage.Count("SuggestedMatch"));
    }

    /// <summary>A board that keeps its colours though it may have no move.</summary>
    private Level Keep(string rows)
    {
        var level = Read(rows);
        level.availableColors = [BlockColor.Brown];
        return level;
    }
}
