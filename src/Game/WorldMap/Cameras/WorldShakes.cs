using Brambello.Engine.Cameras;

namespace Brambello.Game.WorldMap.Cameras;

public static class WorldShakes
{
    /// <summary>The long rumble of a ground that comes out of its clouds.</summary>
    public static Shake LandOpen()
    {
        var shake = Shake.Once(magnitude: 1, roughness: 8, fadeIn: 3, fadeOut: 4);
        shake.PositionInfluence = new(1.2f, 1.2f, 0);
        shake.RotationInfluence = new(0, 0, 0.5f);
        return shake;
    }
}
