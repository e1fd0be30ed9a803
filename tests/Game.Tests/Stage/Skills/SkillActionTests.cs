using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage.Skills;

/// <summary>Every kind of action and of targeting works as soon as a row names it. Skills that are aimed are aimed at the green piece in cell 2.</summary>
public sealed class SkillActionTests : SkillTest
{
    private void Fire(string targeting, string action, string targets, int targetCount, int actionValue, LimitType limitType = LimitType.Moves)
    {
        EnterWith($"{Item},{targeting},{action},{targets.Replace("#B", $"{Blocks['B']}")},{targetCount},{actionValue},0,", limitType);
        Settle();
        Skills.UseSkill(Item);
        if (targeting.StartsWith("Input"))
        {
            TapCell(2);
            TapCell(2);
        }

        UntilSkillEnds();
        Assert.Equal(1, Owned);
        Assert.True(Session.CurrentlyHandleInput);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("InputLoc", "BlockMainType,{Normal}", 1, 1, "G")]
    [InlineData("InputId", "BlockMainType,{Normal}", 1, 2, "GG")]
    [InlineData("InputColor", "BlockSubType,{Green}", 1, 5, "GG")]
    [InlineData("PastId", "None,", 1, 3, "")]
    [InlineData("PastLoc", "None,", 1, 3, "")]
    [InlineData("RandomBlock", "BlockSubType,{Red}", 3, 1, "RRR")]
    [InlineData("RandomBlock", "BaseId,{#B}", 0, 2, "BB")]
    [InlineData("MissionBlock", "None,", 0, 2, "RR")]
    [InlineData("MinBlock", "None,", 3, 1, "Y")]
    [InlineData("MaxBlock", "None,", 2, 1, "RR")]
    public void Destroy_hits_what_its_targeting_finds(string targeting, string targets, int targetCount, int actionValue, string destroyed)
    {
        Fire(targeting, "Destroy", targets, targetCount, actionValue);
        Assert.Equal(destroyed, Destroyed);
    }

    [Theory]
    [InlineData("InputLoc", "BlockMainType,{Normal}", "GRR")]
    [InlineData("RandomBlock", "BlockSubType,{Yellow}", "BGY")]
    [InlineData("MinBlock", "None,", "BGY")]
    [InlineData("MissionBlock", "BlockSubType,{Yellow}", "BGY")]
    public void A_bomb_hits_the_range_around_its_cell(string targeting, string targets, string destroyed)
    {
        Fire(targeting, "Bomb", targets, targetCount: 1, actionValue: 4);
        Assert.Equal(destroyed, Destroyed);
    }

    [Theory]
    [InlineData("InputLoc", "BlockMainType,{Normal}", 1, "RR[^G.]RBYGRB|....BYGRB")]
    [InlineData("RandomBlock", "BlockSubType,{Yellow}", 3, "RRGRB[^Y.]GRB")]
    [InlineData("RandomBlock", "BaseId,{#B}", 5, "RRGR[^B.]YGR[^B.]")]
    [InlineData("MinBlock", "None,", 1, "RRGRB[^Y.]GRB")]
    [InlineData("MissionBlock", "None,", 1, Row)]
    public void Replace_gives_its_pieces_another_colour(string targeting, string targets, int actionValue, string pattern)
    {
        Fire(targeting, "Replace", targets, targetCount: 1, actionValue);
        Assert.Matches($"^({pattern})$", Letters);
    }

    [Theory]
    [InlineData("InputId", "BlockMainType,{Normal}", 2, "002000200")]
    [InlineData("RandomBlock", "BaseId,{#B}", 3, "000030003")]
    [InlineData("MinBlock", "None,", 1, "000001000")]
    public void Lock_shields_its_pieces(string targeting, string targets, int actionValue, string shields)
    {
        Fire(targeting, "Lock", targets, targetCount: 1, actionValue);
        Assert.Equal(shields, string.Concat(Row.Select((_, x) => Board.GetCenterAvailableTile(x, 0)!.CurrentShield)));
    }

    [Theory]
    [InlineData(LimitType.Moves, 13)]
    [InlineData(LimitType.Time, 25)]
    public void Added_turns_are_worth_more_seconds(LimitType limitType, int limit)
    {
        Fire("None", "AddTurn", "None,", targetCount: 0, actionValue: 3, limitType);
        Assert.Equal(limit, Session.CurrentLimit);
        Assert.Equal(limit, StageCachingFile.Read()!.mCrashPuzzleCache.CurrentLimit);
    }

    [Fact]
    public void A_shuffled_board_is_saved_with_its_new_colours()
    {
        Fire("None", "Regen", "None,", targetCount: 0, actionValue: 0);
        var saved = StageCachingFile.Read()!.level.tiles[TileLayer.Center];
        Assert.NotEqual(Row, Letters);
        Assert.Equal(Letters, string.Concat(Row.Select((_, x) => Blocks.Letter(saved[x].index))));
    }

    [Theory]
    [InlineData("Switch")]
    [InlineData("None")]
    public void An_item_whose_action_cannot_be_played_is_never_spent(string action)
    {
        EnterWith($"{Item},None,{action},None,,1,1,0,");
        Settle();
        Skills.UseSkill(Item);
        Assert.Equal((true, 2), (Skills.CanSkillUse(), Owned));
    }
}
