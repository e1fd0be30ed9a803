using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class StageReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<StageMapTable>()) Check(row.mapId is { Length: > 0 }, $"stage {row.index}: no level");
        foreach (var row in Rows<NormalStageTable>().Concat<StageTableBase>(Rows<SpecialStageTable>()))
        {
            Named<StageMapTable>("stage", row.stage);
            Named<SoundData>("stage", row.bgmSound!);
            Named<ItemTable>("stage", row.rewardId);
            Check(row.starScore is [> 0, _, _] stars && stars[0] < stars[1] && stars[1] < stars[2], $"stage {row.index}: three rising star scores");
            Check(row.limitValue is > 0 and < 100, $"stage {row.index}: a limit of one or two digits");
        }
        foreach (var row in Rows<ChallengeSchedule>()) Named<SpecialStageTable>("special_schedule", row.specialStage!);
        foreach (var row in Rows<StageScheduleTable>()) Named<NormalStageTable>("stage_schedule", row.openStage);
        foreach (var row in Rows<ChallengeRankingRward>()) Named<ItemTable>("stage_special_reward", row.rewardId);
        Assert.Empty(Faults);
    }

    [Fact]
    public void Every_week_of_the_challenge_has_a_stage_of_its_own_for_each_step()
    {
        Load();
        var weeks = Rows<ChallengeSchedule>().ToList();

        Assert.Equal(Enumerable.Range(1, 50), weeks.Select(static week => week.index).Order());
        Assert.All(weeks, static week => Assert.Equal(GameTableManager.Instance.ContentsConf!.maxChallengeStep, week.specialStage!.Distinct().Count()));
    }
}
