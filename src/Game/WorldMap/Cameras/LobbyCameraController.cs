using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Tweens;

namespace Brambello.Game.WorldMap.Cameras;

/// <summary>Pans and zooms the flat camera on its object by fingers or the mouse, softly and inside a box. The game doesn't use it yet.</summary>
public sealed class LobbyCameraController : Component
{
    /// <summary>Units of the world for a drag across the whole screen.</summary>
    private const float PanSpeed = 16;

    /// <summary>Change of the size for a pixel of a pinch, and for a step of the wheel.</summary>
    private const float ZoomSpeedTouch = 0.2f, ZoomSpeedMouse = 7.5f;

    public float mPanSmooth = 12.5f, mZoomSmooth = 10;

    /// <summary>The least and the greatest half height of the view.</summary>
    public Vector2 mZoomBounds = new(10, 85);

    /// <summary>The area that the view stays in.</summary>
    public TouchArea? mBoxCollider;

    public Camera mCamera = null!;

    private Vector2 mLastPanPosition;
    private int mPanFingerId;
    private bool mWasZoomingLastFrame, mCanPanCamera;
    private float lastPinchDistance;

    /// <summary>The size and place that the camera is on its way to. The place may lie outside of the box.</summary>
    private float mCurrentZoom = 1;

    private Vector3 mCurrentMovePos;

    protected override void OnCreate()
    {
        mCurrentZoom = mCamera.HalfHeight;
        mCurrentMovePos = Node.Position;
    }

    protected override void OnFrame()
    {
        var input = SceneWorld.Input;
        if (input.Pointers is [{ Id: >= 0 }, ..])
            HandleTouch(input.Pointers);
        else
            HandleMouse(input);

        float seconds = SceneWorld.Clock.Delta;
        mCamera.HalfHeight = Smoothing.Blend(mCamera.HalfHeight, mCurrentZoom, seconds * mZoomSmooth);
        Node.Position = InsideBox(Smoothing.Blend(Node.Position, mCurrentMovePos, seconds * mPanSmooth));
    }

    private void HandleTouch(ReadOnlySpan<Pointer> fingers)
    {
        if (fingers is [var one, var other])
        {
            Pinch(one.Position, other.Position);
            return;
        }

        mWasZoomingLastFrame = false;
        if (fingers is [var only])
            Drag(only);
        else
            mCanPanCamera = false;
    }

    private void HandleMouse(Input input)
    {
        mWasZoomingLastFrame = false;
        foreach (ref readonly var pointer in input.Pointers)
            if (pointer.Id == Input.Mouse)
                Drag(pointer);
        if (input.Wheel != 0 && !SceneWorld.Touches.IsOverWidget(input.Position))
            ZoomCamera(input.Wheel, ZoomSpeedMouse);
    }

    private void Pinch(Vector2 one, Vector2 other)
    {
        float distance = Vector2.Distance(one, other);
        if (mWasZoomingLastFrame)
            ZoomCamera(distance - lastPinchDistance, ZoomSpeedTouch);
        else
            mWasZoomingLastFrame = mCanPanCamera = !SceneWorld.Touches.IsOverWidget(one) && !SceneWorld.Touches.IsOverWidget(other);
        lastPinchDistance = distance;
    }

    private void Drag(in Pointer pointer)
    {
        if (pointer.WentDown)
        {
            mCanPanCamera = !SceneWorld.Touches.IsOverWidget(pointer.Position);
            mLastPanPosition = pointer.Position;
            mPanFingerId = pointer.Id;
        }
        else if (mCanPanCamera && pointer.Id == mPanFingerId && (pointer.Id == Input.Mouse || pointer.Moved != Vector2.Zero))
        {
            PanCamera(pointer.Position);
        }
    }

    private void PanCamera(Vector2 position)
    {
        var share = (mLastPanPosition - position) / new Vector2(SceneWorld.Screen.Width, -SceneWorld.Screen.Height);
        mCurrentMovePos = Node.Position + new Vector3(share * PanSpeed, 0);
        mLastPanPosition = position;
    }

    private void ZoomCamera(float offset, float speed)
    {
        if (offset != 0)
            mCurrentZoom = Clamp(mCamera.HalfHeight - offset * speed, mZoomBounds.X, mZoomBounds.Y);
    }

    private Vector3 InsideBox(Vector3 position)
    {
        if (mBoxCollider is not { } area)
            return position;

        var box = Bounds.Of(new(area.Centre - area.Size / 2, area.Centre.X + area.Size.X / 2, area.Centre.Y + area.Size.Y / 2), area.Node.ToWorld);
        var half = SceneWorld.Screen.Visible * (mCamera.HalfHeight / Screen.DesignHeight);
        return new(Clamp(position.X, box.Min.X + half.X, box.Max.X - half.X), Clamp(position.Y, box.Min.Y + half.Y, box.Max.Y - half.Y), position.Z);
    }

    /// <summary>The bounds cross when the view is larger than the box, which the usual clamp refuses.</summary>
    private static float Clamp(float value, float least, float greatest) => value < least ? least : Math.Min(value, greatest);
}
