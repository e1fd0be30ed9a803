using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>The game's own match rules and the specials that they make.</summary>
public sealed class ContentMatchTests : BoardTest
{
    public ContentMatchTests() => UseContent();

    [Theory]
    [InlineData("RRRG\nBGBG", BlockSubType.None)]
    [InlineData("RRRG\nRRBG", BlockSubType.Missile)]
    [InlineData("RRRRG\nRRBGB", BlockSubType.Horizontal)]
    [InlineData("RRG\nRRB\nRGB\nRBG", BlockSubType.Vertical)]
    [InlineData("RRRR\nBRBG\nGRGB", BlockSubType.SmallBomb)]
    [InlineData("RRRR\nRGBG\nRBGB", BlockSubType.SmallBomb)]
    [InlineData("GRG\nRRR\nGRG", BlockSubType.SmallBomb)]
    [InlineData("RRRRR\nRGBGB\nRBGBG", BlockSubType.None, true)]
    [InlineData("RRR\nRGB\nRBG\nRGB\nRBG", BlockSubType.None, true)]
    public void A_rarer_shape_makes_a_better_special(string rows, BlockSubType special, bool rainbow = false)
    {
        Open(rows);

        var made = Blocks.Rows.Find(row => row.index == Board.DetectMatchesFromLevel()[0].matchBlock);

        Assert.Equal((rainbow ? BlockType.Rainbow : special == BlockSubType.None ? BlockType.Empty : BlockType.Special, special), (made.type, made.sub));
    }

    /// <summary>A rainbow matches nothing and doesn't go off on a tap: without a hint for the pair it would not count as a move.</summary>
    [Fact]
    public void A_rainbow_can_always_be_used()
    {
        foreach (var color in Blocks.Rows.Where(static row => row.type == BlockType.Normal))
            Assert.True(Tables.GetMixhintData(Blocks['a'], color.baseID)?.priority > 0, $"{color.index} has no hint.");
    }
}
