using System.Numerics;
using Brambello.Engine.Touch;
using SDL;

namespace Brambello.Desktop;

/// <summary>Tells the game what the mouse does. Touch screens arrive as its left button.</summary>
internal sealed class Mouse(NativeWindow window, InputQueue queue)
{
    public void Report(in SDL_MouseMotionEvent motion) => queue.Move(new Vector2(motion.x, motion.y) * window.PixelDensity);

    public void Report(in SDL_MouseButtonEvent button)
    {
        if (Id(button.Button) is not { } id)
            return;

        var position = new Vector2(button.x, button.y) * window.PixelDensity;

        // SDL keeps quiet about the next press of a button that was released over another window: only that click's release arrives.
        if (button.down || (window.HasFocus && !queue.IsPressed(id)))
            queue.Press(id, position);
        if (!button.down)
            queue.Release(id, position);
    }

    public void Report(in SDL_MouseWheelEvent wheel) => queue.Scroll(wheel.y);

    private static int? Id(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => Input.Mouse,
        SDLButton.SDL_BUTTON_RIGHT => Input.MouseRight,
        SDLButton.SDL_BUTTON_MIDDLE => Input.MouseMiddle,
        _ => null,
    };
}
