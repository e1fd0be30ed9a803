namespace Brambello.Engine.Hosting;

/// <summary>A random generator; the same seed gives the same numbers.</summary>
public sealed class RandomSource(int seed)
{
    private const int Steps = 1 << 24;

    private readonly Random random = new(seed);

    public RandomSource() : this(Environment.TickCount ^ Random.Shared.Next())
    {
    }

    /// <summary>The generator that the whole run uses. A host or test that wants a known game puts in a seeded one first.</summary>
    public static RandomSource Instance => Run.Of<RandomSource>();

    public int Seed => seed;

    /// <summary>A whole number from <paramref name="from"/> up to but not including <paramref name="to"/>.</summary>
    public int Next(int from, int to) => random.Next(from, to);

    /// <summary>A number between the two, either of which can come out.</summary>
    public float Between(float from, float to) => (float)(from + ((double)to - from) * random.Next(Steps + 1) / Steps);
}
