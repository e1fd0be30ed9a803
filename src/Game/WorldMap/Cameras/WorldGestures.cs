using System.Numerics;
using Brambello.Engine.Cameras;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap.Cameras;

/// <summary>The player's touches on the world, as opposed to its windows.</summary>
public sealed class WorldTouch : Gestures
{
    /// <summary>The present touch began on a window, and so never moves the camera.</summary>
    public bool mUIClick => BeganOnWidget;
}

/// <summary>Pans the world, and tells of it for as long as the player's drag or its inertia lasts.</summary>
public sealed class WorldPosition : PanGesture
{
    protected override void OnMoved() => UIEvent.Invoke<EventWorldCameraMove>();
}

/// <summary>Orbits the followed animal. It only turns the pivot, which the <see cref="WorldCamera"/> then puts behind the animal again.</summary>
public sealed class WorldRotation : OrbitGesture
{
    public WorldCamera mWorldCamera = null!;

    private readonly float mMaxRoationUp = Config?.cameraRotateUp ?? 50;
    private readonly float mMaxRoationDown = Config?.cameraRotateDown ?? 330;

    protected override (float Least, float Greatest) PitchRange => (mMaxRoationDown - 360, mMaxRoationUp);

    protected override Vector2 Sensitivity
    {
        get
        {
            float[]? degrees = SceneWorld.Screen.IsLandscape ? Config?.cameraRotateLandscapeSensitivity : Config?.cameraRotatePortraitSensitivity;
            return degrees is [var x, var y, ..] ? new(x, y) : Vector2.Zero;
        }
    }

    private static ContentsConfiguration? Config => GameTableManager.Instance.ContentsConf;

    protected override void Turn(Vector2 degrees)
    {
        if (mWorldCamera.GetFollowTarget() is not null)
            base.Turn(degrees);
    }
}
