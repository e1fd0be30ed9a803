using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class StageReferenceTests : RealTablesTest
{
    /// <summary>Who plays every day gets about so far in a week, and finds other stages in the next.</summary>
    private const int DailyPlayersSteps = 50;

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
    public void The_weeks_of_the_challenge_go_round_one_ring_of_stages_in_waves_that_end_on_a_reward()
    {
        Load();
        var weeks = Rows<ChallengeSchedule>().OrderBy(static week => week.index).ToList();
        Assert.Equal(Enumerable.Range(1, 50), weeks.Select(static week => week.index));
        var ring = weeks[0].specialStage!.Distinct().ToList();
        Assert.True(ring.Count > 2 * DailyPlayersSteps);
        Assert.All(ring.Index(), static step =>
            Assert.Equal((step.Item, (step.Index + 1) % Wave == 0), (step.Item, Tables.GetStageTable(StageModeType.Challenge, step.Item)!.rewardId > 0)));

        // Every wave begins some week, so no week comes back soon.
        Assert.Equal(ring.Count / Wave, weeks.Select(static week => week.specialStage![0]).Distinct().Count());

        foreach (var (before, week) in weeks.Prepend(weeks[^1]).Zip(weeks))
        {
            int start = ring.IndexOf(week.specialStage![0]);
            Assert.Equal(0, start % Wave);
            Assert.Equal(Enumerable.Range(start, Tables.ContentsConf!.maxChallengeStep).Select(place => ring[place % ring.Count]), week.specialStage);
            Assert.Empty(week.specialStage.Take(DailyPlayersSteps).Intersect(before.specialStage!.Take(DailyPlayersSteps)));
        }
    }
}
