using Brambello.Engine.Cameras;
using Brambello.Engine.Hosting;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Cameras;

/// <summary>Zooms the world's virtual camera, within the limits of the configuration.</summary>
public sealed class WorldZoom : ZoomGesture
{
    /// <summary>A screen on its side is lower, so the view comes closer; the second factor takes that back.</summary>
    private const float ToLandscape = 0.7f, ToPortrait = 1.429f;

    public VirtualCamera? mCinemaCamera;

    private bool fitsLandscape;

    private static ContentsConfiguration? Config => GameTableManager.Instance.ContentsConf;

    private float Factor => fitsLandscape ? ToLandscape : 1;

    /// <summary>The game doesn't use it yet.</summary>
    public float GetCurrentZoom() => mCinemaCamera is not { } lens ? 0 : lens.IsPerspective ? lens.FieldOfView : lens.HalfHeight;

    public override void SetZoom(float value)
    {
        if (mCinemaCamera is null)
            Log.Error("No virtual camera was found.");
        else if (mCinemaCamera.IsPerspective)
            mCinemaCamera.FieldOfView = value;
        else
            mCinemaCamera.HalfHeight = value;
    }

    public void SetDefaultZoom()
    {
        if (Config is { } config)
            SetCurrentZoom(config.cameraZoomDefault * Factor);
    }

    /// <summary>Takes the limits that the configuration has.</summary>
    public void SetConfigZoom()
    {
        if (Config?.cameraClamp is [var least, ..])
            ClampMin = least * Factor;
        if (Config?.cameraClamp is [_, var greatest, ..])
            ClampMax = greatest * Factor;
    }

    /// <summary>Adapts the zoom and its limits to a screen that has turned. Being told twice of the same orientation changes nothing.</summary>
    public void FitOrientation()
    {
        if (Config is null || fitsLandscape == SceneWorld.Screen.IsLandscape)
            return;

        fitsLandscape = !fitsLandscape;
        Zoom *= fitsLandscape ? ToLandscape : ToPortrait;
        SetConfigZoom();
    }
}
