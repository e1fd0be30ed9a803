namespace Brambello.ContentBuilder.Playing;

/// <summary>What the tries that were won have in common.</summary>
internal sealed class Winners(StageResult[] results)
{
    private const int Step = 100;

    private readonly int[] used = [.. results.Where(static result => result.Won).Select(static result => result.Used).Order()];
    private readonly int[] scores = [.. results.Where(static result => result.Won).Select(static result => result.Score).Order()];

    public int Percent => (int)Math.Round(100.0 * scores.Length / results.Length);

    /// <summary>The limit with which this part of all tries would have been won; null when even the present one is too low.</summary>
    public int? Limit(double part) => (int)Math.Ceiling(part * results.Length) is var count && count <= used.Length ? used[Math.Max(0, count - 1)] : null;

    public int Score(double part) => scores.Length == 0 ? 0 : scores[(int)Math.Round(part * (scores.Length - 1))];

    /// <summary>Every winner gets the first star, a player of less skill too; half of them the second, and one in eight all three.</summary>
    public int[] Stars()
    {
        int one = Round(Score(0) * 3 / 4), two = Math.Max(Round(Score(0.5)), one + Step);
        return [one, two, Math.Max(Round(Score(0.87)), two + Step)];
    }

    private static int Round(int score) => Math.Max(score / Step * Step, Step);
}
