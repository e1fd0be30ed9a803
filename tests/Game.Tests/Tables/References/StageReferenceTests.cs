using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class StageReferenceTests : RealTablesTest
{
    private const int Wave = 10;

    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<StageMapTable>())
            Check(row.mapId is { Length: > 0 }, $"stage {row.index}: no level");
        foreach (var row in Rows<NormalStageTable>().Concat<StageTableBase>(Rows<SpecialStageTable>()))
        {
            Named<StageMapTable>("stage", row.stage);
            Named<SoundData>("stage", row.bgmSound!);
            Named<ItemTable>("stage", row.rewardId);
            Check(row.starScore is [> 0, _, _] stars && stars[0] < stars[1] && stars[1] < stars[2], $"stage {row.index}: three rising star scores");
            Check(row.limitValue is > 0 and < 100, $"stage {row.index}: a limit of one or two digits");
        }

        foreach (var row in Rows<ChallengeSchedule>())
            Named<SpecialStageTable>("special_schedule", row.specialStage!);
        foreach (var row in Rows<StageScheduleTable>())
            Named<NormalStageTable>("stage_schedule", row.openStage);
        foreach (var row in Rows<ChallengeRankingRward>())
            Named<ItemTable>("stage_special_reward", row.rewardId);
        Assert.Empty(Faults);
    }

    [Fact]
    public void Every_week_of_the_challenge_has_new_stages_in_waves_that_end_on_a_reward()
    {
        Load();
        var weeks = Rows<ChallengeSchedule>().OrderBy(static week => week.index).ToList();
        Assert.Equal(Enumerable.Range(1, 50), weeks.Select(static week => week.index));

        foreach (var (before, week) in weeks.Prepend(weeks[^1]).Zip(weeks))
        {
            Assert.Equal(Tables.ContentsConf!.maxChallengeStep, week.specialStage!.Distinct().Count());
            Assert.Empty(week.specialStage!.Intersect(before.specialStage!));
            Assert.All(week.specialStage!.Index(), static step =>
                Assert.Equal((step.Item, (step.Index + 1) % Wave == 0), (step.Item, Tables.GetStageTable(StageModeType.Challenge, step.Item)!.rewardId > 0)));
        }
    }
}
