using System.Numerics;
using Brambello.Engine.Touch;
using Raylib_cs;

namespace Brambello.Desktop;

/// <summary>Tells the game what the mouse does. Touch screens arrive as its left button.</summary>
internal static class Mouse
{
    private static readonly (MouseButton Native, int Id)[] buttons =
        [(MouseButton.Left, Input.Mouse), (MouseButton.Right, Input.MouseRight), (MouseButton.Middle, Input.MouseMiddle)];

    /// <param name="input">Who is told.</param>
    /// <param name="scale">Pixels of the picture for each unit the mouse counts in.</param>
    public static void Report(Input input, Vector2 scale)
    {
        var position = Raylib.GetMousePosition() * scale;
        foreach (var (native, id) in buttons)
        {
            if (Raylib.IsMouseButtonPressed(native)) input.Press(id, position);
            else input.Move(id, position);
            if (Raylib.IsMouseButtonReleased(native)) input.Release(id, position);
        }
        if (Raylib.GetMouseWheelMove() is not 0 and var steps) input.Scroll(steps);
    }
}
