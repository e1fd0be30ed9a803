using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle.Matches;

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

    /// <summary>
    /// The hint shows pairs of specials, and the help praises them. A rainbow makes many of a blast or a bomb, and every other pair becomes
    /// one block that hits no less than the two alone; with a rocket, more.
    /// </summary>
    [Fact]
    public void Every_pair_of_specials_that_the_hint_shows_is_worth_merging()
    {
        Open(string.Join('\n', Enumerable.Repeat("RGBRGBRGB\nGBRGBRGBR\nBRGBRGBRG", 3)));
        var specials = Blocks.Rows.FindAll(static row => row.type is BlockType.Special or BlockType.Rainbow && row.genExplodeCheck == 0);
        int merged = 0;
        foreach (var a in specials)
            foreach (var b in specials.Where(other => Tables.GetMixhintData(a.baseID, other.baseID) is not null))
            {
                if (MakesMany(a, b) || MakesMany(b, a))
                    continue;

                var made = Tables.GetMatchBlockData(Tables.GetSwapMatchData()!.Value.index, [a.index, b.index]);
                Assert.True(made?.genExplodeCheck == 1, $"{a.index} and {b.index} don't merge.");
                int more = a.sub == BlockSubType.Missile || b.sub == BlockSubType.Missile ? 1 : 0;
                Assert.True(Cells(made.Value).Count() >= Alone(a, b) + more, $"{a.index} and {b.index} do more alone.");
                merged++;
            }

        Assert.True(merged > specials.Count);

        static bool MakesMany(in BlockData rainbow, in BlockData bomb) =>
            rainbow.type == BlockType.Rainbow && bomb.type == BlockType.Special && bomb.sub != BlockSubType.Missile;

        // A rocket hits one more piece somewhere else, and a rainbow a third of this board.
        int Alone(BlockData a, BlockData b) => Cells(a).Union(Cells(b)).Count()
            + new[] { a, b }.Sum(static one => one.type == BlockType.Rainbow ? 27 : one.sub == BlockSubType.Missile ? 1 : 0);

        IEnumerable<(int X, int Y)> Cells(BlockData block) =>
            BlastArea.Around(Board, 4, 4, block.explodeRange).Distinct().Where(cell => !Board.IsHoleTile(cell.X, cell.Y));
    }
}
