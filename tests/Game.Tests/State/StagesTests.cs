using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.State;

public sealed class StagesTests : StateTest
{
    private const long FirstSeason = 1604502000, Week = 604800;

    [Theory]
    [InlineData(0, 10001, 1)]
    [InlineData(10001, 10002, 2)]
    [InlineData(10005, 10005, 5)]
    public void The_next_stage_follows_the_best(int best, int next, int number)
    {
        Start();
        Store.Stages.SetFinalStage(best);
        Assert.Equal((next, number), (Store.Stages.GetBestStageNormal(), Store.Stages.GetBestStageNormalNum()));
    }

    [Fact]
    public void An_old_stage_won_again_changes_nothing()
    {
        Start();
        Store.Stages.SetFinalStage(10003);
        Store.Stages.AddStageTryCount();
        Store.Stages.SetFinalStage(10002);
        Assert.Equal((10003, 1), (Store.Stages.GetBestClearStageNormal(), Store.Stages.GetTryCount()));
    }

    [Fact]
    public void After_the_last_stage_the_button_opens_the_challenges_next_stage()
    {
        Clock.Now = FirstSeason + 3 * Week + 5;
        Tables["special_schedule.csv"] = "index,specialStage\n4,\"{20041,20042,20043}\"\n";
        Tables["stage_special.csv"] = "index,stage\n20041,1\n20042,1\n";
        Start();
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Store.Stages.SetFinalStage(10005);
        foreach (int expected in (int[])[20041, 20042])
        {
            Store.Stages.GetBestStageInfo(out var mode, out short place);
            Store.Stages.SetLastSelectStage(mode, place);
            Store.Stages.GetLastSelectStage(out mode, out short stage);
            Assert.Equal((StageModeType.Challenge, expected), (mode, stage));
            Store.Challenge.SetChallengeStep();
        }

        Store.Stages.SetLastSelectStage(StageModeType.Challenge, 3);
        Store.Stages.GetLastSelectStage(out _, out short beyond);
        Assert.Equal(20003, beyond);
    }

    [Fact]
    public void Without_a_challenge_the_last_stage_stays_open()
    {
        Start();
        Store.Stages.SetFinalStage(10005);
        Store.Stages.GetBestStageInfo(out var mode, out short stage);
        Assert.Equal((StageModeType.Normal, 10005), (mode, stage));
    }

    [Theory]
    [InlineData(-100, 1, 1)]
    [InlineData(3 * Week + 5, 4, 4)]
    [InlineData(50 * Week, 51, 1)]
    public void Seasons_follow_each_other_and_the_schedule_repeats(long since, long week, long row)
    {
        Clock.Now = FirstSeason + since;
        Start();
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Assert.Equal((week, row), (ChallengeSeason.GetCurrentChallengeWeek(), Store.Challenge.mChallengeWeek));
        Assert.Equal(FirstSeason + week * Week, Store.Challenge.GetChallengeEndTime());
    }

    [Fact]
    public void A_new_season_begins_at_the_first_step()
    {
        Start();
        Store.Challenge.ChallengeInfoExpireRefrsh();
        for (int i = 0; i < 200; i++)
            Store.Challenge.SetChallengeStep();
        Store.Challenge.AddTrophyCount(9);
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Assert.Equal((200, true, 9), (Store.Challenge.GetChallengeStep(), Store.Challenge.IsMaxChallengeStage(), Store.Challenge.GetTrophyCount()));
        long weekBefore = Store.Challenge.mChallengeWeek, shown = 0;
        UIEvent.AddEvent<EventLobbyRefresh>(_ => shown = Store.Challenge.mChallengeWeek);
        Clock.Now += Week;
        Store.Challenge.ChallengeInfoExpireRefrsh();
        Assert.Equal(weekBefore + 1, shown);
        Assert.Equal((1, false, 0), (Store.Challenge.GetChallengeStep(), Store.Challenge.IsMaxChallengeStage(), Store.Challenge.GetTrophyCount()));
    }

    [Fact]
    public void Defeats_in_a_row_are_counted_from_the_second_on()
    {
        Start();
        for (int i = 0; i < 3; i++)
            Store.Stages.SetConsDefeat(0, 10002);
        Assert.Equal(2, Store.Stages.GetConsDefeats());
        Store.Stages.SetConsDefeat(1, 10002);
        Assert.Equal(0, Store.Stages.GetConsDefeats());
    }
}
