using Brambello.ContentBuilder.Playing;
using Brambello.Game.Tools.Simulator;

namespace Brambello.ContentBuilder.Tests.Playing;

public sealed class MeasuringTests
{
    [Theory]
    [InlineData(70, 0, 19)]
    [InlineData(95, 0, 30)]
    [InlineData(50, 10, 30)]
    [InlineData(51, 10, null)]
    public void The_limit_for_a_rate_is_read_from_the_sorted_moves(int rate, int lost, int? limit) =>
        Assert.Equal(limit, new Winners([.. Won(18, 30, 14, 15, 21, 15, 17, 18, 19, 24), .. Lost(lost, goalLeft: 1)]).Limit(rate));

    [Theory]
    [InlineData(20, 14, 0.2, 22, "")]
    [InlineData(21, 14, 0.2, 22, "short")]
    [InlineData(20, 29, 0.25, 23, "long far luck")]
    public void What_is_not_pleasant_is_marked(int stage, int limit, double goalLeft, int unluckyMoves, string misses)
    {
        var figures = new StageFigures(stage, limit, [.. Won(10), .. Lost(10, goalLeft)], [.. Won(10, 12, 15, unluckyMoves, 50)]);
        Assert.Equal(misses, string.Join(' ', figures.Misses()));
    }

    [Theory]
    [InlineData(19, 1, "reshuffles stuck")]
    [InlineData(20, 1, "reshuffles")]
    [InlineData(19, 0, "")]
    public void A_board_that_runs_out_of_matches_too_early_is_marked(int moves, int reshuffles, string misses)
    {
        PlayResult lost = new() { Moves = moves, Reshuffles = reshuffles };
        Assert.Equal(misses, string.Join(' ', new StageFigures(number: 30, limit: 20, [lost, .. Won(20)], [.. Won(20)]).Misses()));
    }

    /// <summary>Each play met two bosses.</summary>
    [Theory]
    [InlineData(7, 7, "")]
    [InlineData(10, 3, "tame")]
    [InlineData(10, 0, "tame")]
    public void A_boss_that_seldom_attacks_is_marked(int first, int second, string misses)
    {
        List<PlayResult> plays = [.. Won(20, 20, 20, 20, 20, 20, 20, 20, 20, 20)
            .Select((play, i) => play with { Bosses = 2, Attackers = (i < first ? 1 : 0) + (i < second ? 1 : 0) })];
        var figures = new StageFigures(number: 30, limit: 20, plays, plays);
        Assert.Equal(((first + second) * 5, misses), (figures.Attackers, string.Join(' ', figures.Misses())));
    }

    [Fact]
    public void Batches_give_the_same_plays_alone_and_side_by_side()
    {
        Batch[] batches = [.. Batch.Cut(10001, hasOwnLimit: true, plays: Batch.Size + 3)];
        var alone = batches.SelectMany(static batch => batch.Play(RealContent.Packed).Plays).ToList();
        Assert.Equal(Batch.Size + 3, alone.Count);
        Assert.Equal(alone, batches.AsParallel().AsOrdered().SelectMany(static batch => batch.Play(RealContent.Packed).Plays));
        Assert.NotEqual(alone[..3], alone[^3..]);
    }

    [Fact]
    public void A_stage_that_cannot_be_played_is_a_fault_with_its_seed() =>
        Assert.Matches("seed 4, play 1 .* 19999", new Batch(19999, HasOwnLimit: true, Seed: 4, Plays: 2).Play(RealContent.Packed).Fault);

    [Fact]
    public void Options_name_stages_plays_rates_and_threads()
    {
        var options = ReportOptions.Parse(["3,12-14", "--threads", "2", "50", "--rate", "60,75"]);
        Assert.Equal([3, 12, 13, 14], Enumerable.Range(1, 20).Where(options.Includes));
        Assert.Equal((50, 2), (options.Plays, options.Threads));
        Assert.Equal([60, 75], options.Rates);
        foreach (string wrong in (string[])["x", "3 0", "3 --rate 101", "3 --threads", "3 50 7"])
            Assert.Throws<ArgumentException>(() => ReportOptions.Parse(wrong.Split(' ')));
    }

    private static IEnumerable<PlayResult> Won(params int[] moves) => moves.Select(static count => new PlayResult { Won = true, Moves = count });

    private static IEnumerable<PlayResult> Lost(int count, double goalLeft) => Enumerable.Repeat(new PlayResult { GoalLeft = goalLeft }, count);
}
