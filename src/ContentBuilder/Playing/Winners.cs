namespace Brambello.ContentBuilder.Playing;

/// <summary>What the tries that were won have in common.</summary>
internal sealed class Winners(StageResult[] results)
{
    private const int Step = 100;

    private readonly int[] left = [.. results.Where(static result => result.Won).Select(static result => result.Left).Order()];
    private readonly int[] scores = [.. results.Where(static result => result.Won).Select(static result => result.Score).Order()];

    public int Percent => (int)Math.Round(100.0 * scores.Length / results.Length);

    public int Left(double part) => At(left, part);

    public int Score(double part) => At(scores, part);

    /// <summary>Nearly every winner gets the first star, and one in eight all three.</summary>
    public int[] Stars()
    {
        int one = Round(Score(0.03)), two = Math.Max(Round(Score(0.5)), one + Step);
        return [one, two, Math.Max(Round(Score(0.87)), two + Step)];
    }

    private static int Round(int score) => Math.Max(score / Step * Step, Step);

    private static int At(int[] sorted, double part) => sorted.Length == 0 ? 0 : sorted[(int)Math.Round(part * (sorted.Length - 1))];
}
