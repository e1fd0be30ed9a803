using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Tests.Puzzle;

public sealed class AwardTests : BoardTest
{
    private static readonly int[] awards = [500, 550, 605];

    /// <summary>A board that is won with three moves left.</summary>
    private void Win(string rows = "RGRRB", string specials = "h")
    {
        Settings["awardSpecialBlocks"] = $"\"{{{string.Join(',', specials.Select(letter => Blocks[letter]))}}}\"";
        Open(rows);
        Stage.CurrentLimit = 3;
        Stage.Calls.Clear();
        Board.AwardSpecialBlocks();
        Board.AwardSpecialBlocks();
    }

    private bool Done => Stage.Count("OpenResultPopup") > 0;

    [Fact]
    public void Moves_become_specials_that_explode()
    {
        Win();
        Assert.Equal(1 / 7f, Board.AwardedExplodeDelayTime);
        Seconds(2);
        Assert.False(Done);
        Seconds(0.6);

        Assert.Equal(["OpenResultPopup 1"], Stage.Calls.Where(call => call.StartsWith("OpenResult")));
        Assert.Equal(["SetLimit 2", "SetLimit 1", "SetLimit 0"], Stage.Calls.Where(call => call.StartsWith("SetLimit")));
        Assert.Equal(awards.Sum() + 2 * 10 + 3 * 50, Stage.CurrentScore.score);
        Assert.Equal(awards.Select(score => $"Score {score}"), Services.Shown.Where(shown => shown.StartsWith("Score ") && shown != "Score 50"));
        Assert.Equal(1, Services.Shown.Count(shown => shown == "StopSound 10022"));
        Shows(".....");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    [InlineData(0.7)]
    [InlineData(1)]
    [InlineData(1.6)]
    public void A_skipped_award_ends_with_the_same_score(double after)
    {
        Win();
        Seconds(after);
        Board.AddPBCondition(PBCondiType.AwardSkiped);
        Seconds(1);

        Assert.True(Done);
        Assert.Equal(1825, Stage.CurrentScore.score);
        Assert.Equal(0, Stage.CurrentLimit);
    }

    /// <summary>What lies above falls and is refilled, and nothing matches any more.</summary>
    [Fact]
    public void A_skipped_award_leaves_every_piece_in_its_cell()
    {
        Settings["awardSpecialBlocks"] = $"{Blocks['h']}";
        Open(Read("""
            R G B Y
            G h Y B
            B Y G v
            R B G G
            """).Refill());
        Board.AwardSpecialBlocks();
        Board.AddPBCondition(PBCondiType.AwardSkiped);
        Seconds(1);

        Assert.True(Done);
        Assert.All(Board.CenterLayer!, (tile, i) => Assert.Equal(Board.GetTilePos(i % 4, i / 4), tile!.Node.Position));
    }

    [Fact]
    public void Without_blocks_to_turn_or_specials_to_make_only_points_are_left()
    {
        Blocks.Add('C', TestBlocks.Obstacle());
        Win("C..G.", specials: "");
        Seconds(3);

        Assert.True(Done);
        Assert.Equal((500, 2), (Stage.CurrentScore.score, Stage.CurrentLimit));
        Shows("C....");
    }
}
