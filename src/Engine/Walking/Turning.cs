using Brambello.Engine.Scenes;

namespace Brambello.Engine.Walking;

public static class Turning
{
    /// <summary>Turns an upright object the short way towards a yaw, by at most so many degrees.</summary>
    public static void TurnTowards(this Node node, float yaw, float most)
    {
        float present = node.WorldAngles.Y;
        node.WorldAngles = new(0, present + Math.Clamp(Angles.Signed(yaw - present), -most, most), 0);
    }
}
