using Brambello.Engine.Scenes;
using Brambello.Engine.Walking;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>A toy looks narrow from ahead and from behind, so a resting animal turns its side to the player.</summary>
public static class SideOn
{
    private const float NearEnoughDegrees = 25, DegreesPerSecond = 160;

    /// <summary>Turns as far as one frame allows.</summary>
    public static void TurnSideOn(this Node animal, bool isAsleep)
    {
        float viewYaw = ViewYaw(animal.SceneWorld);
        float yaw = Angles.Signed(animal.WorldAngles.Y - viewYaw);

        // A sleeper falls on its left side, so it has to look to the right or it would lie with its feet up on the screen.
        float sideOn = yaw < 0 && !isAsleep ? -90 : 90;
        if (Math.Abs(Angles.Signed(yaw - sideOn)) <= NearEnoughDegrees)
            return;

        animal.TurnTowards(viewYaw + sideOn, DegreesPerSecond * animal.SceneWorld.Clock.Delta);
    }

    /// <summary>The way that the player looks at the world, in degrees.</summary>
    public static float ViewYaw(SceneWorld world) => world.Painter.MainCamera?.Node.WorldAngles.Y ?? 0;
}
