using Brambello.Game.Tools.Simulator;

namespace Brambello.ContentBuilder.Playing;

/// <summary>Figures of the plays that were won.</summary>
internal sealed class Winners(IReadOnlyCollection<PlayResult> plays)
{
    private const int Step = 100;

    private readonly int[] moves = [.. plays.Where(static play => play.Won).Select(static play => play.Moves).Order()];
    private readonly int[] scores = [.. plays.Where(static play => play.Won).Select(static play => play.Score).Order()];

    public int Percent => (int)Math.Round(100.0 * scores.Length / plays.Count);

    /// <summary>The moves with which so many of a hundred plays would have been won; null when fewer were won at all.</summary>
    public int? Limit(int percent)
    {
        int needed = Math.Max(1, (percent * plays.Count + 99) / 100);
        return needed <= moves.Length ? moves[needed - 1] : null;
    }

    public int Score(double part) => scores.Length == 0 ? 0 : scores[(int)Math.Round(part * (scores.Length - 1))];

    /// <summary>Every winner gets the first star, a player of less skill too; half of them the second, and one in eight all three.</summary>
    public int[] Stars()
    {
        int one = Round(Score(0) * 3 / 4), two = Math.Max(Round(Score(0.5)), one + Step);
        return [one, two, Math.Max(Round(Score(0.87)), two + Step)];
    }

    private static int Round(int score) => Math.Max(score / Step * Step, Step);
}
