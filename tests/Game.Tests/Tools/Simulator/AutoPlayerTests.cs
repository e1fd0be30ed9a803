using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;
using Brambello.Game.Tools.Simulator.Player;

namespace Brambello.Game.Tests.Tools.Simulator;

public sealed class AutoPlayerTests : BoardTest
{
    private readonly AutoPlayer player = new() { MovesNoticed = 200 };

    public AutoPlayerTests()
    {
        UseContent();
        (Blocks['C'], Blocks['A'], Blocks['J']) = (1012, 1070, 3011);
    }

    [Theory]
    [InlineData("the goal before a bigger special", 'R', "RRGYBBGB\nPYRPOYBP", "2,1 2,0")]
    [InlineData("the bigger special when no goal is near", 'O', "RRGYBBGB\nPYRPOYBP", "6,1 6,0")]
    [InlineData("two hits before one", 'C', "CCPYPOC\nRRGYGBB\nPYRPBYP", "2,2 2,1")]
    [InlineData("a combo before single taps", 'C', "CChvC\nYCBCY\nGCOCP\nYCBCY", "combo")]
    [InlineData("a missile is kept when nothing asks for it", ' ', "RRGYm\nPYRPB", "2,1 2,0")]
    [InlineData("the way down for an acorn", 'A', "APYOPYO\nRRGYGBB\nPYRPBYP", "2,2 2,1")]
    [InlineData("a rainbow takes the goal's colour", 'R', "GaRYR\nYBGPB", "1,0 2,0")]
    public void It_chooses(string what, char goal, string rows, string expected)
    {
        var level = Read(rows);
        if (goal != ' ')
            level.goals = [new CollectBlockGoal { collect = Blocks.Rows.Find(row => row.index == Blocks[goal]).baseID, amount = 20 }];
        Assert.Equal($"{what}: {expected}", $"{what}: {Choice(level)}");
    }

    [Fact]
    public void It_sees_what_lies_under_a_match()
    {
        var level = Read("RRGYGBB\nPYRPBYP").Put(Blocks, TileLayer.Lower, ".....J.\n.......");
        level.goals = [new CollectBlockGoal { collect = 3010, amount = 1 }];
        Assert.Equal("4,1 4,0", Choice(level));
    }

    private string Choice(Level level)
    {
        Play(level);
        CountGoals();
        string before = Picture();
        var swap = player.Choose(Board)!;
        Assert.Equal(before, Picture());
        if (swap.tileA!.GetBlockType() == BlockType.Special)
            return swap.tileB is null ? "tap" : "combo";
        return $"{swap.tileA.mX},{swap.tileA.mY} {swap.tileB!.mX},{swap.tileB.mY}";
    }
}
