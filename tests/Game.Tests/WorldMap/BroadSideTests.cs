using Brambello.Engine.Scenes;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.Tests.WorldMap;

public sealed class BroadSideTests
{
    [Fact]
    public void A_toy_keeps_its_side_and_never_jumps_while_its_animal_turns_around()
    {
        for (int way = -180; way < 180; way++)
        {
            float shown = BroadSide.Shown(way);
            Assert.InRange(Math.Abs(Angles.Signed(BroadSide.Shown(way + 1) - shown)), 0, 4);
            Assert.InRange(Math.Abs(Angles.Signed(shown - way)), 0, 31);
            if (Math.Abs(way) is >= 15 and <= 165)
                Assert.InRange(MathF.Abs(shown), 45, 135);
        }
    }
}
