using Brambello.Game.Puzzle.Board;

namespace Brambello.Game.Tests.Puzzle;

public sealed class BoardFrameTests : BoardTest
{
    [Fact]
    public void A_counted_condition_holds_until_the_last_lets_go()
    {
        var board = Open("RG");
        board.AddPBConditionARC(PBCondiType.Rearranging);
        board.AddPBConditionARC(PBCondiType.Rearranging);

        Assert.False(board.RemovePBConditionARC(PBCondiType.Rearranging));
        Assert.False(board.CurrentlyHandleInput);
        Assert.True(board.RemovePBConditionARC(PBCondiType.Rearranging));
        Assert.True(board.RemovePBConditionARC(PBCondiType.Rearranging));
        Assert.True(board.CurrentlyHandleInput);

        board.AddPBCondition(PBCondiType.AwardSkiped);
        Assert.True(board.CurrentlyHandleInput);
        board.AddPBCondition(PBCondiType.Awarding);
        Assert.False(board.CurrentlyHandleInput);
        board.LoadLevel(1);
        Assert.True(board.CurrentlyHandleInput);
    }

    [Theory]
    [InlineData(false, "end True, post True", "ShowCompliment, CheckEndGame")]
    [InlineData(true, "end True", "")]
    public void A_settled_move_is_told_in_order(bool ended, string events, string calls)
    {
        var board = Open("RG");
        var heard = new List<string>();
        board.GetEvent<LevelRearrangePostEvent>()!.Add(move => heard.Add($"post {move}"));
        board.GetEvent<LevelRearrangeEndEvent>()!.Add(move => heard.Add($"end {move}"));
        Stage.Ended = ended;

        board.OnLevelWasRearranged(true);

        Assert.Equal(events, string.Join(", ", heard));
        Assert.Equal(calls, string.Join(", ", Stage.Calls));
    }

    [Fact]
    public void An_ended_phase_is_left_by_its_listeners()
    {
        var board = Open("RG");
        int heard = 0;
        board.GetEvent<LevelRearrangeEndEvent>()!.Add(_ => heard++);
        board.GetEvent<BoardPhaseEnd>()!.Add(_ => heard += 10);

        board.OnEndPhase();
        board.OnLevelWasRearranged(true);

        Assert.Equal(10, heard);
    }
}
