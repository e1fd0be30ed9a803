using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>
/// Hands drags on its object to the scroll view around it. Two fingers, the wheel or the right mouse button zoom the content
/// around the middle of the view. The game doesn't use it yet.
/// </summary>
public sealed class UIDragScrollViewCustom : ScrollForwarder
{
    /// <summary>The change for one notch of the wheel.</summary>
    private const float WheelNotch = 0.1f;

    private bool mIsDecidedDirection;
    private Vector2? mLastMousePos;
    private long zoomedFrame = -1;

    /// <summary>A second one, which gets the same drags.</summary>
    public ScrollView? mScrollView_Horizontal;

    public CentreOnChild? mCenterChild;

    /// <summary>A drag keeps to the direction that it begins in.</summary>
    public bool mIsOnlyOneWayScroll;

    /// <summary>The object that is zoomed; there is no zoom without one.</summary>
    public Node? mScaleRoot;

    public float mMaxScale = 1.5f, mMinScale = 0.3f, mWheelMultiplier = 0.5f;

    /// <summary>The change of scale for each pixel that the fingers move apart.</summary>
    public float mPinchMultiplier = 0.5f;

    protected override void OnPress(bool pressed)
    {
        if (View is not { } view)
            return;

        if (pressed && Running)
        {
            view.Movement = Movement.Unrestricted;
            view.Momentum = default;
            if (view.Get<PanelSpring>() is { Running: true } spring)
                spring.Finish();
        }

        if (Running)
            ForBoth(v => v.Press(pressed));
        if (pressed)
            return;

        mLastMousePos = null;
        mIsDecidedDirection = false;
        if (mIsOnlyOneWayScroll)
            view.Movement = Movement.Vertical;
    }

    protected override void OnDrag(Vector2 delta)
    {
        if (!Running || View is not { } view || Zoom(view))
            return;

        if (!mIsOnlyOneWayScroll)
        {
            ForBoth(v => v.Drag(delta));
            return;
        }

        if (!mIsDecidedDirection)
        {
            mIsDecidedDirection = true;
            bool horizontal = MathF.Abs(delta.X) > MathF.Abs(delta.Y);
            (view.Movement, view.CentreOnChild) = horizontal ? (Movement.Horizontal, null) : (Movement.Vertical, mCenterChild);
        }

        view.Drag(delta);
    }

    protected override void OnScroll(float steps)
    {
        if (Running && View is { } view && !Zoom(view))
            ForBoth(v => v.Scroll(steps));
    }

    private void ForBoth(Action<ScrollView> action)
    {
        if (View is { } view)
            action(view);
        if (!mScrollView_Horizontal.Gone())
            action(mScrollView_Horizontal);
    }

    /// <summary>True when what came in belongs to a zoom, also when its limits allow no more.</summary>
    private bool Zoom(ScrollView view)
    {
        if (mScaleRoot.Gone())
            return false;

        // Each of two fingers brings a drag in the same frame.
        if (zoomedFrame == SceneWorld.Clock.FrameNumber)
            return true;

        float wheel = SceneWorld.Input.Wheel * WheelNotch;
        if ((wheel != 0 ? wheel * mWheelMultiplier : Pinch() * mPinchMultiplier) is not { } change)
            return false;

        zoomedFrame = SceneWorld.Clock.FrameNumber;
        ZoomTo(view, Math.Clamp(mScaleRoot.LocalScale.X + change, mMinScale, mMaxScale));
        if (wheel == 0)
            return true;

        view.Movement = Movement.Vertical;
        mCenterChild.Alive()?.Recenter();
        return true;
    }

    /// <summary>Keeps the point in the middle of the view where it is.</summary>
    private void ZoomTo(ScrollView view, float scale)
    {
        float before = mScaleRoot!.LocalScale.X;
        if (scale == before || view.Panel is not { } panel)
            return;

        var middle = (panel.WorldCorners.Centre - mScaleRoot.Position) * (scale / before);
        mScaleRoot.LocalScale = new(scale);
        view.ScrollToTarget(mScaleRoot.Position + middle, isImmediately: true);
    }

    /// <summary>Pixels that two fingers moved apart, or the mouse from the middle of the screen with its right button held.</summary>
    private float? Pinch()
    {
        Pointer? first = null, second = null;
        Vector2? mouse = null;
        int fingers = 0;
        foreach (ref readonly var pointer in SceneWorld.Input.Pointers)
        {
            if (pointer.WentUp)
                continue;

            if (pointer.Id == Input.MouseRight)
                mouse = pointer.Position;
            if (pointer.Id < 0)
                continue;
            fingers++;
            (first, second) = (second, pointer);
        }

        var before = mLastMousePos;
        mLastMousePos = mouse;
        if (fingers == 2 && first is { } a && second is { } b)
            return Vector2.Distance(a.Position, b.Position) - Vector2.Distance(a.Position - a.Moved, b.Position - b.Moved);
        var middle = new Vector2(SceneWorld.Screen.Width / 2, SceneWorld.Screen.Height / 2);
        return mouse is { } now && before is { } last ? Vector2.Distance(middle, now) - Vector2.Distance(middle, last) : null;
    }
}
