using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Game.Core;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap.Cameras;

/// <summary>The few buttons that are left while the player only looks at the world, which stays touchable behind them.</summary>
public sealed class UIViewMode : UIBaseWindow
{
    private const float LandscapeScale = 1.45f;
    private const float OpenDelay = 0.01f, LobbyLeavesSeconds = 0.1f, TurnSeconds = 0.25f;

    /// <summary>The hint at orbiting and the way back to the whole world, which are shown while an animal is followed.</summary>
    public Node? mAngleGroup, mChangeCameraWorld;

    public Node? mViewModeButton, mViewModeScale;

    private static WorldMapManager Map => WorldMapManager.Instance;

    /// <summary>Sends the lobby's widgets and the balloons away, and then opens the window.</summary>
    public static void Open() => UIUtils.DelayUnScaledTime(OpenDelay, static () =>
    {
        if (WorldScene.Camera is null)
            return;

        UIUtils.SetClickLock(isLock: true);
        UIEvent.Invoke<EventWorldCameraMove>();
        Map.SetWorldUIUXType(WorldUIUXType.SCREEN_SHOT_MODE);
        UIUtils.DelayUnScaledTime(LobbyLeavesSeconds, static () =>
        {
            // A glide that runs keeps the lock until it ends, and a lobby that has gone meanwhile has ended the mode.
            if (WorldScene.Camera?.Get<WorldCamera>() is not { mState: CameraState.CHANGE })
                UIUtils.SetClickLock(isLock: false);
            if (Map.GetWorldUIUXType() == WorldUIUXType.SCREEN_SHOT_MODE)
                UIManager.Instance.OpenModalWindow<UIViewMode>();
        });
    });

    public override bool IsKeyEscapeExcute() => true;

    public override bool OnKeyEscapeExcute()
    {
        Close();
        return true;
    }

    public override void Close()
    {
        Map.CameraGetBackRotation(WorldUIUXType.NORMAL_MODE, callback: null);
        base.Close();
    }

    [Operation]
    public void OnClose() => Close();

    [Operation]
    public void OnSelectCancel() => Map.CameraGetBackRotation(WorldUIUXType.SCREEN_SHOT_MODE, callback: null);

    [Operation]
    public void OnScreenShot() => Map.OnScreenShot();

    [Operation]
    public void OnViewModeChange()
    {
        var screen = SceneWorld.Screen;
        screen.Orientation = screen.IsLandscape ? ScreenOrientation.Portrait : ScreenOrientation.LandscapeLeft;
        UIUtils.DelayUnScaledTime(TurnSeconds, () =>
        {
            ChangeUIScale();
            Map.OnChangeScreenOrientation();
        });
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<EventCameraState>(OnCameraState);

        // The glide to an animal in the middle of the screen ends before this window opens.
        ShowFollowing(WorldScene.Camera?.Get<WorldCamera>() is { mState: CameraState.FOLLOW });
        mViewModeButton?.Active = true;
        ChangeUIScale();
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        if (SceneWorld.Screen.IsLandscape)
            OnViewModeChange();
    }

    private void OnCameraState(IEvent? data)
    {
        if (data is IntEventData state)
            ShowFollowing((CameraState)state.mValue == CameraState.FOLLOW);
    }

    private void ShowFollowing(bool following)
    {
        mAngleGroup?.Active = following;
        mChangeCameraWorld?.Active = following;
    }

    private void ChangeUIScale() => mViewModeScale?.LocalScale = new(SceneWorld.Screen.IsLandscape ? LandscapeScale : 1);

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIViewMode>()?.ShowFollowing(following: true);
}
