using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.WorldMap;

public sealed partial class WorldMapManager
{
    private WorldCamera? mWorldCamera;

    /// <summary>The manager outlives the lobby's scene; the camera doesn't.</summary>
    private WorldCamera? Rig => mWorldCamera.Alive();

    public void WorldCameraInitialized(int theme)
    {
        mWorldCamera = Rig ?? WorldScene.Camera?.Get<WorldCamera>();
        Rig?.Initialized(theme);
    }

    /// <summary>The game doesn't use it yet.</summary>
    public Camera? GetWorldCamera() => Rig?.GetCamera();

    /// <summary>The game doesn't use it yet.</summary>
    public Vector3 GetWorldCameraPosition() => Rig?.GetCameraPositon() ?? Vector3.Zero;

    public void SetClickLock(bool isLock) => Rig?.SetClickLock(isLock);

    public void ShowDirecting(bool show) => Rig?.ShowDirecting(show);

    public void SetDirectingAnmatorParametrs(int theme) => Rig?.SetDirectingAnmatorParametrs(theme);

    public void OnChangeScreenOrientation() => Rig?.ChangeScreenOrientationConfigZoom();

    public void OnScreenShot() => Rig?.ShowScreenShotUI();

    public void CamaraFocusPosition(Vector3 position, WorldUIUXType mode, Action? callback) => Rig?.CameraFocusPosition(position, mode, callback);

    public void CameraGetBackRotation(WorldUIUXType mode, Action? callback) => Rig?.CameraGetBackRotation(mode, callback);

    public void CamaraFollowTarget(Node target, WorldUIUXType mode, Action? callback) => Rig?.ChangeCamaraFollowTarget(target, mode, callback);

    /// <summary>The game doesn't use it yet.</summary>
    public void ClearFollowTarget() => Rig?.ClearFollowTarget();

    /// <summary>Points at the place of the next step and glides there.</summary>
    public void MoveBuildBegin(Vector3 position, Action? callback)
    {
        if (Current?.CreteBuildingBallon(position) is { } balloon)
            CamaraFocusPosition(balloon.Position, WorldUIUXType.NORMAL_MODE, callback);
    }
}
