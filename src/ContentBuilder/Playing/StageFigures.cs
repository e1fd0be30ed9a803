using Brambello.Game.Tools.Simulator;

namespace Brambello.ContentBuilder.Playing;

/// <summary>What the plays of a stage say about it, and where it is less pleasant than it should be.</summary>
/// <param name="limit">The stage's limit in moves.</param>
internal sealed class StageFigures(int number, int limit, List<PlayResult> withLimit, List<PlayResult> withoutLimit)
{
    private const int LastEarlyStage = 20, LeastNearMisses = 50, FewestLossesToJudge = 10, FewestAttackers = 70;
    private const double NearMiss = 0.2, WidestSpread = 2.2, MostReshuffles = 0.1, Epsilon = 1e-9;

    private readonly List<PlayResult> lost = withLimit.FindAll(static play => !play.Won);

    /// <summary>Rate and scores come from the plays with the stage's own limit, because the award grows with the moves that are left.</summary>
    public Winners WithLimit { get; } = new(withLimit);

    public Winners WithoutLimit { get; } = new(withoutLimit);

    /// <summary>How many of a hundred lost plays came close to their goals; null when too few were lost to tell.</summary>
    public int? NearMisses => lost.Count < FewestLossesToJudge ? null : 100 * lost.Count(static play => play.GoalLeft <= NearMiss + Epsilon) / lost.Count;

    /// <summary>How many times more moves an unlucky play takes than a lucky one; null when the unlucky ones never reach the goals.</summary>
    public double? Spread => (double?)WithoutLimit.Limit(80) / Math.Max(1, WithoutLimit.Limit(20) ?? 1);

    /// <summary>How many of a hundred bosses attacked at least once; null where there are none.</summary>
    public int? Attackers =>
        withLimit.Sum(static play => play.Bosses) is > 0 and var bosses ? 100 * withLimit.Sum(static play => play.Attackers) / bosses : null;

    public double Reshuffles => withLimit.Average(static play => play.Reshuffles);

    public IEnumerable<KeyValuePair<int, int>> LossesByPhase => lost.CountBy(static play => play.Phase).OrderBy(static phase => phase.Key);

    public IEnumerable<string> Misses()
    {
        var (shortest, longest) = number <= LastEarlyStage ? (14, 28) : (17, 34);

        if (limit < shortest)
            yield return "short";
        if (limit > longest)
            yield return "long";
        if (NearMisses < LeastNearMisses)
            yield return "far";
        if (Spread is null or > WidestSpread)
            yield return "luck";
        if (Attackers < FewestAttackers)
            yield return "tame";
        if (Reshuffles >= MostReshuffles)
            yield return "reshuffles";
        if (lost.Exists(play => play.Reshuffles > 0 && play.Moves < limit))
            yield return "stuck";
        if (withLimit.Concat(withoutLimit).Any(static play => play.Trouble is not null))
            yield return "fault";
    }
}
