using System.Numerics;
using Brambello.Engine.Touch;
using Raylib_cs;

namespace Brambello.Desktop;

/// <summary>Tells the game what the mouse does. Touch screens arrive as its left button.</summary>
internal static class Mouse
{
    /// <summary>A gesture that no mouse makes, and that Raylib replaces whenever a button goes down or up.</summary>
    private const Gesture Undisturbed = Gesture.PinchIn;

    /// <summary>Raylib's number for the event that sets the present gesture.</summary>
    private const uint GestureEvent = 17;

    private static readonly (MouseButton Native, int Id)[] buttons =
        [(MouseButton.Left, Input.Mouse), (MouseButton.Right, Input.MouseRight), (MouseButton.Middle, Input.MouseMiddle)];

    /// <summary>
    /// To be called before each poll. Raylib only compares the buttons from poll to poll, so a click between two polls would leave no trace
    /// but in its gestures.
    /// </summary>
    public static unsafe void Watch()
    {
        var mark = new AutomationEvent { Type = GestureEvent };
        mark.Params[0] = (int)Undisturbed;
        Raylib.PlayAutomationEvent(mark);
    }

    public static void Lock(bool isLocked)
    {
        if (isLocked == Raylib.IsCursorHidden()) return;
        if (isLocked) Raylib.DisableCursor();
        else Raylib.EnableCursor();
    }

    /// <param name="input">Who is told.</param>
    /// <param name="scale">Pixels of the picture for each unit the mouse counts in.</param>
    public static void Report(Input input, Vector2 scale)
    {
        var position = Raylib.GetMousePosition() * scale;
        bool isUnseenClick = Raylib.GetGestureDetected() != Undisturbed;
        foreach (var (native, id) in buttons)
        {
            if (Raylib.IsMouseButtonDown(native) || Raylib.IsMouseButtonReleased(native)) isUnseenClick = false;
            if (Raylib.IsMouseButtonPressed(native)) input.Press(id, position);
            else input.Move(id, position);
            if (Raylib.IsMouseButtonReleased(native)) input.Release(id, position);
        }
        if (isUnseenClick)
        {
            input.Press(Input.Mouse, position);
            input.Release(Input.Mouse, position);
        }
        if (Raylib.GetMouseWheelMove() is not 0 and var steps) input.Scroll(steps);
    }
}
