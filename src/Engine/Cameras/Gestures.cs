using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Engine.Cameras;

/// <summary>Where a dragging pointer is and how far it has come in this frame, in window pixels with y down.</summary>
public readonly record struct Drag(Vector2 Position, Vector2 Moved);

/// <summary>
/// Reads drags, pinches and the wheel for the components that move a camera. Gestures that begin on a widget are ignored.
/// Switching it off locks the camera, whatever the lock of the widgets says.
/// </summary>
public class Gestures : Component
{
    /// <summary>One step of the wheel counts as a pinch by this factor.</summary>
    private const float WheelStep = 1.1f;

    private long readIn = -1;
    private bool accepted, dragging;
    private Drag? primary, secondary;
    private float pinch = 1;

    /// <summary>The drag of a single finger or of the left button, if there is one.</summary>
    public Drag? Primary => Read() ? primary : null;

    /// <summary>The drag of the right button, if there is one.</summary>
    public Drag? Secondary => Read() ? secondary : null;

    /// <summary>The factor by which two fingers have spread in this frame; the wheel counts too.</summary>
    public float Pinch => Read() ? pinch : 1;

    /// <summary>The pointers that are down began on a widget.</summary>
    protected bool BeganOnWidget { get; private set; }

    protected internal override double DueIn => double.PositiveInfinity;

    protected internal override void OnFrame() => Read();

    protected internal override void OnDisable() => accepted = false;

    /// <summary>Reads the input once a frame, for whoever asks first.</summary>
    private bool Read()
    {
        if (!Running)
            return false;
        if (readIn == SceneWorld.Clock.FrameNumber)
            return true;

        readIn = SceneWorld.Clock.FrameNumber;

        var input = SceneWorld.Input;
        primary = secondary = null;
        pinch = input.Wheel != 0 && !SceneWorld.Touches.IsOverWidget(input.Position) ? MathF.Pow(WheelStep, input.Wheel) : 1;
        if (input.Pointers.IsEmpty)
            BeganOnWidget = accepted = false;
        else if (input.Pointers[0].WentDown)
            Begin(input.Pointers[0]);
        if (input.Pinch != 1 && !BeganOnWidget)
        {
            pinch *= input.Pinch;

            // The first of two fingers no longer pans, nor does it click the animal on which it rests.
            accepted = false;
            SceneWorld.Touches.SpoilClicks();
        }

        if (accepted && input.Pointers is [var only])
            ReadDrag(only);
        return true;
    }

    private void Begin(in Pointer pointer)
    {
        BeganOnWidget = SceneWorld.Touches.IsOverWidget(pointer.Position - pointer.Dragged);
        accepted = !BeganOnWidget;
        dragging = false;
    }

    /// <summary>A pointer that moves too little to spoil a click does not move the camera either.</summary>
    private void ReadDrag(in Pointer pointer)
    {
        var drag = new Drag(pointer.Position, dragging ? pointer.Moved : pointer.Dragged);
        dragging |= pointer.Dragged.Length() / SceneWorld.Screen.Scale > TouchDispatcher.DragThreshold;
        if (!dragging)
            return;

        if (pointer.Id == Input.MouseRight)
            secondary = drag;
        else if (pointer.Id != Input.MouseMiddle)
            primary = drag;
    }
}
