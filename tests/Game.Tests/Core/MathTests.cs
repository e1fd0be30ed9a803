using System.Numerics;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tests.Core;

public sealed class MathTests : RunTest
{
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(-0.5f, -1)]
    [InlineData(1.49f, 1)]
    [InlineData(2.5f, 3)]
    public void Halves_go_away_from_zero(float value, int expected) => Assert.Equal(expected, Math.RoundFromZeroToInt(value));

    [Theory]
    [InlineData(50, 5, 2)]
    [InlineData(70, 5, 4)]
    [InlineData(70, 0, 0)]
    public void Percent_of_a_rate(float percent, float rate, float expected) => Assert.Equal(expected, Math.Rate2Percent(percent, rate));

    [Fact]
    public void Draws()
    {
        Assert.Equal([2, 3, 4, 5], Enumerable.Range(0, 200).Select(_ => Math.RandomInt(5, 2, false)).Distinct().Order());
        Assert.Equal(int.MaxValue, Math.RandomInt(int.MaxValue, int.MaxValue, false));
        Assert.True(100.ToRandomProb());
        Assert.False((-5).ToRandomProb());

        Run.Set(new RandomSource(3));
        Assert.False(0.ToRandomProb() || 0.001f.ToRandomProb());
        Assert.Equal(new RandomSource(3).Next(0, 1000), RandomSource.Instance.Next(0, 1000));
    }

    [Fact]
    public void Percentages() => Assert.Equal((29, -1, 290), (0.29f.ToPercentage(), (-0.001f).ToPercentage(), 0.29f.ToPercentage2()));

    [Fact]
    public void Angles_and_planes()
    {
        Assert.Equal(90, Math.HorizontalAngle(Vector3.UnitX), 0.001);
        Assert.Equal(180, Math.HorizontalAngle(new(0, 0, -1)), 0.001);
        Assert.Equal(2 * Math.PI - 0.5, Math.RadianIn2PI(-0.5f), 0.0001);
        Assert.Equal(7 - 2 * Math.PI, Math.RadianIn2PI(7), 0.0001);
        Assert.Equal(-90, Math.AngleAroundAxis(new(1, 5, 0), new(0, -3, 1), Vector3.UnitY), 0.001);
        Assert.True(Math.SightAngle(new(0, 0.05f, 0), 3));
        Assert.True(Math.BetweenPlaneSide(default, Vector3.UnitX, new(0.5f, 9, 0)));
        Assert.False(Math.BetweenPlaneSide(default, Vector3.UnitX, new(1, 0, 0)));
        Assert.Equal(new Vector3(1, 2, 3), MathExtensions.MultiplyPosition(null, new(1, 2, 3)));
    }
}
