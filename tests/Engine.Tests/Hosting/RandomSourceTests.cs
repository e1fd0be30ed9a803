using Brambello.Engine.Hosting;

namespace Brambello.Engine.Tests.Hosting;

public class RandomSourceTests
{
    [Fact]
    public void A_seed_repeats_itself()
    {
        var (a, b) = (new RandomSource(5), new RandomSource(5));
        for (int i = 0; i < 100; i++)
        {
            int whole = a.Next(-2, 3);
            Assert.InRange(whole, -2, 2);
            Assert.Equal(whole, b.Next(-2, 3));
            float number = a.Between(0.1f, 0.3f);
            Assert.InRange(number, 0.1f, 0.3f);
            Assert.Equal(number, b.Between(0.1f, 0.3f));
        }
    }
}
