using Brambello.Engine.Scenes;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>
/// Turns the toy of an animal that walks away from the player, or towards them, up to 30 degrees out of its way.
/// It would look narrow otherwise.
/// </summary>
public sealed class BroadSide : Component
{
    /// <summary>Ways that are nearer than this to the player's view are passed quickly, so that the toy never jumps.</summary>
    private const float NarrowDegrees = 15, LeastShownDegrees = 45;

    public Node mToy = null!;

    private float ownYaw;

    /// <summary>How far the toy is turned from the view, for an animal that is turned so far: both from -180 to 180.</summary>
    public static float Shown(float way)
    {
        float fromView = Math.Min(Math.Abs(way), 180 - Math.Abs(way));
        float shown = fromView < NarrowDegrees
            ? fromView * LeastShownDegrees / NarrowDegrees
            : float.Lerp(LeastShownDegrees, 90, (fromView - NarrowDegrees) / (90 - NarrowDegrees));
        return MathF.CopySign(Math.Abs(way) > 90 ? 180 - shown : shown, way);
    }

    protected override void OnCreate() => ownYaw = mToy.LocalAngles.Y;

    protected override void OnLateFrame()
    {
        float way = Angles.Signed(Node.WorldAngles.Y - SideOn.ViewYaw(SceneWorld));
        mToy.LocalAngles = mToy.LocalAngles with { Y = ownYaw + Shown(way) - way };
    }
}
