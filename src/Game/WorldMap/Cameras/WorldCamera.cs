using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Cameras;
using Brambello.Engine.Drawing;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Device;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap.Cameras;

/// <summary>The camera is free to pan, follows an animal, or glides.</summary>
public enum CameraState { WORLD, FOLLOW, CHANGE }

/// <summary>
/// The rig of the lobby's world. Gestures and glides move one pivot, at which a virtual camera looks from a fixed distance.
/// A glide locks all input while it runs; a new one stops the old one, whose callback then never comes.
/// </summary>
public sealed class WorldCamera : Component
{
    /// <summary>The pivot lies this far beyond a followed animal, which brings the camera close.</summary>
    private const float FollowDepth = 30;

    private const float LongestGlide = 0.5f, LongestGlideDistance = 35;
    private const int ShutterSound = 114;

    public Curve mCurve = Curve.SineInOut;
    public Camera mWorldCamera = null!;
    public WorldTouch mTouch = null!;
    public WorldPosition mWorldDragPositionCamera = null!;
    public WorldRotation mWorldRotationCamera = null!;
    public WorldZoom mWorldZoomCamera = null!;
    public BoxConstraint mConstrainToBox = null!;
    public Node? mBaseGroup, mDirectingGroup;
    public Animator? mDirectingAnimator;

    private Node? mTarget, mFollowTarget;
    private bool glideHoldsLocks;

    public CameraState mState { get; private set; }

    private Node Pivot => mWorldDragPositionCamera.Node;

    /// <summary>The real camera is placed only at the end of a frame, so the present direction comes from the virtual one.</summary>
    private Node Eye => mWorldZoomCamera.mCinemaCamera?.Node ?? mWorldCamera.Node;

    private Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Eye.Rotation);

    private static WorldMapManager Map => WorldMapManager.Instance;

    public Camera GetCamera() => mWorldCamera;

    public Node? GetFollowTarget() => mFollowTarget.Alive();

    public Vector3 GetCameraPositon() => Pivot.Position;

    /// <summary>The game doesn't use it yet.</summary>
    public Vector3 GetCameraLeft() => Vector3.Transform(-Vector3.UnitX, Pivot.Rotation);

    /// <summary>Returns where the pivot stands for a close look at an object.</summary>
    public static Vector3 GetTargetPos(Node? target, Vector3 forward) => target is null ? Vector3.Zero : target.Position + FollowDepth * forward;

    /// <summary>The same angle from 0 to 360 degrees.</summary>
    public static float GetRotationFloat(float angle) => angle < 0 ? angle % 360 + 360 : angle % 360;

    public static Vector3 GetQuaternionRotationVector(Vector3 angles) =>
        new(GetRotationFloat(angles.X), GetRotationFloat(angles.Y), GetRotationFloat(angles.Z));

    /// <summary>The level orientation that is nearest to these angles.</summary>
    public static Vector3 GetInitRotateEuler(Vector3 angles) => new(angles.X > 180 ? 360 : 0, angles.Y > 180 ? 360 : 0, angles.Z > 180 ? 360 : 0);

    /// <summary>Sets the rig up for a theme. Nothing is left of what it did in the theme before.</summary>
    public void Initialized(int worldIndex)
    {
        StopGlide();
        mTarget = mFollowTarget = null;
        Pivot.LocalRotation = Quaternion.Identity;
        if (GameTableManager.GetData<WorldTable>(worldIndex, out var theme))
        {
            mConstrainToBox.Size = theme.cameraSize;
            mConstrainToBox.Center = theme.cameraCenter;
            mConstrainToBox.Node.Position = theme.camPosition;
        }

        SetCameraState(CameraState.WORLD);
        ShowDirecting(show: false);
        mWorldZoomCamera.SetDefaultZoom();
    }

    public void SetCameraState(CameraState state)
    {
        mState = state;
        mWorldDragPositionCamera.Enabled = state != CameraState.FOLLOW;
        mWorldRotationCamera.Enabled = state == CameraState.FOLLOW;
        UIEvent.Invoke<EventCameraState>(new IntEventData((int)state));
    }

    /// <summary>Swaps the player's camera for the one that shows a finished theme, or back.</summary>
    public void ShowDirecting(bool show)
    {
        mBaseGroup?.Active = !show;
        mDirectingGroup?.Active = show;
    }

    public void SetDirectingAnmatorParametrs(int theme) => mDirectingAnimator.SetIntegerEvent("theme", theme);

    public void SetClickLock(bool isLock) => mTouch.Enabled = !isLock;

    public void Shake(Shake shake) => mWorldCamera.Node.GetOrAdd<CameraShaker>().Add(shake);

    public void ChangeScreenOrientationConfigZoom() => mWorldZoomCamera.FitOrientation();

    /// <summary>Glides until a point lies in the middle of the screen.</summary>
    public void CameraFocusPosition(Vector3 point, WorldUIUXType lobbyState, Action? callback)
    {
        mTarget = mFollowTarget = null;
        if (lobbyState == WorldUIUXType.ACTOR_MODE)
            Map.SetWorldUIUXType(lobbyState);
        BeginGlide(GlideToPoint(point), lobbyState, callback);
    }

    /// <summary>Glides close to an object and leaves the camera free there.</summary>
    public void ChangeCamaraFocusTarget(Node target, WorldUIUXType lobbyState, Action? callback)
    {
        if (target == mTarget)
        {
            callback?.Invoke();
            return;
        }

        mTarget = target;
        if (lobbyState != WorldUIUXType.NORMAL_MODE)
            Map.SetWorldUIUXType(lobbyState);
        BeginGlide(GlideToObject(target), lobbyState, callback);
    }

    /// <summary>Glides close to an object and stays with it.</summary>
    public void ChangeCamaraFollowTarget(Node target, WorldUIUXType lobbyState, Action? callback)
    {
        if (target == mFollowTarget)
        {
            callback?.Invoke();
            return;
        }

        mFollowTarget = target;
        ChangeCamaraFocusTarget(target, lobbyState, () =>
        {
            SetCameraState(CameraState.FOLLOW);
            callback?.Invoke();
        });
    }

    /// <summary>Stops following and glides back to the plain view, with the animal in its middle.</summary>
    public void CameraGetBackRotation(WorldUIUXType lobbyState, Action? callback)
    {
        if (lobbyState == WorldUIUXType.ACTOR_MODE)
            Map.SetWorldUIUXType(lobbyState);
        BeginGlide(mFollowTarget is { } followed ? GlideBack(followed) : null, lobbyState, callback);
    }

    public void ClearFollowTarget()
    {
        mFollowTarget = null;
        SetCameraState(CameraState.WORLD);
        Map.SetWorldUIUXType(WorldUIUXType.NORMAL_MODE);
    }

    public void ShowScreenShotUI()
    {
        if (UIManager.Instance.OpenModalWindow<UIScreenShot>() is not { } window)
            return;
        SoundManager.Instance.PlaySound(ShutterSound);
        window.SetScreenShotImage(ScreenShot());
    }

    /// <summary>Takes a screenshot of the world alone, without windows and balloons. It is null when the game runs without a window.</summary>
    public Texture? ScreenShot()
    {
        if (PlatformServices.Instance.Screenshots is not { } screenshots)
            return null;

        Map.ShowActorAllBalloon(show: false);
        var picture = screenshots.Take(SceneWorld.Painter.PaintAlone(mWorldCamera));
        Map.ShowActorAllBalloon(Map.GetWorldUIUXType() != WorldUIUXType.SCREEN_SHOT_MODE);
        return picture;
    }

    protected override void OnCreate()
    {
        SetCameraState(CameraState.WORLD);
        mWorldZoomCamera.SetConfigZoom();
    }

    /// <summary>The locks and the view mode outlive the lobby's scene, and must not be left behind in it.</summary>
    protected override void OnDisable()
    {
        StopGlide();
        Map.SetWorldUIUXType(WorldUIUXType.NORMAL_MODE);
    }

    protected override void OnLateFrame()
    {
        if (mState == CameraState.FOLLOW && GetFollowTarget() is { } followed)
            Pivot.Position = GetTargetPos(followed, Forward);
    }

    private void BeginGlide(IEnumerator<Wait>? motion, WorldUIUXType lobbyState, Action? callback)
    {
        StopGlide();
        SetCameraState(CameraState.CHANGE);
        Start(Glide(motion, lobbyState, callback));
    }

    private void StopGlide()
    {
        StopAll();
        HoldLocks(hold: false);
        mWorldDragPositionCamera.Halt();
    }

    private void HoldLocks(bool hold)
    {
        if (glideHoldsLocks == hold)
            return;

        glideHoldsLocks = hold;
        UIUtils.SetClickLock(hold);
        SetClickLock(hold);
    }

    private IEnumerator<Wait> Glide(IEnumerator<Wait>? motion, WorldUIUXType lobbyState, Action? callback)
    {
        if (motion is not null)
        {
            yield return Wait.Physics;
            HoldLocks(hold: true);
            mWorldDragPositionCamera.Halt();
            yield return Wait.For(motion);
            HoldLocks(hold: false);
        }

        mTarget = null;
        SetCameraState(CameraState.WORLD);
        if (lobbyState == WorldUIUXType.NORMAL_MODE)
            Map.SetWorldUIUXType(lobbyState);
        callback?.Invoke();
    }

    private IEnumerator<Wait> GlideToPoint(Vector3 point)
    {
        var end = point + Forward * ((Pivot.Position.Y - point.Y) / Forward.Y);
        yield return Wait.For(MovePivot(() => end));
    }

    private IEnumerator<Wait> GlideToObject(Node target)
    {
        var forward = Forward;
        yield return Wait.For(MovePivot(() => GetTargetPos(target, forward)));
    }

    private IEnumerator<Wait> GlideBack(Node followed)
    {
        var turned = Pivot.LocalAngles;
        var level = GetInitRotateEuler(turned);
        var plainForward = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(Pivot.LocalRotation) * Eye.Rotation);
        float height = followed.Position.Y - Node.Position.Y;
        var end = followed.Position + plainForward * (height / Math.Abs(plainForward.Y));
        yield return Wait.For(MovePivot(() => end, part => Pivot.LocalAngles = GetQuaternionRotationVector(Vector3.Lerp(turned, level, part))));
        mFollowTarget = null;
    }

    /// <summary>The end is asked for at every step, so that a glide keeps up with a walking animal.</summary>
    private IEnumerator<Wait> MovePivot(Func<Vector3> end, Action<float>? alongside = null)
    {
        var start = Pivot.Position;
        float seconds = LongestGlide * Math.Min(1, Vector3.Distance(start, end()) / LongestGlideDistance);
        for (float elapsed = 0; elapsed < seconds - Clock.Epsilon;)
        {
            elapsed += SceneWorld.Clock.Delta;
            float part = mCurve.At(elapsed / seconds);
            Pivot.Position = Vector3.Lerp(start, end(), part);
            alongside?.Invoke(part);
            yield return Wait.Physics;
        }
    }
}
