using System.Numerics;
using Brambello.Engine.Touch;
using SDL;

namespace Brambello.Desktop;

/// <summary>Tells the game what the mouse does. Touch screens arrive as its left button.</summary>
internal sealed class Mouse(NativeWindow window, InputQueue queue)
{
    /// <summary>Wayland and Macs report a whole step for ten pixels of a trackpad, which would send a list off ten times as fast as the fingers.</summary>
    private const float TrackpadShare = 0.2f;

    /// <summary>Nanoseconds for which a trackpad is expected to go on. Some of its reports look like a wheel's.</summary>
    private const ulong TrackpadPause = 200_000_000;

    private ulong trackpadUntil;

    public bool IsOnMac { get; init; } = OperatingSystem.IsMacOS();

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

    public void Report(in SDL_MouseWheelEvent wheel)
    {
        if (IsTrackpad(wheel.y))
            trackpadUntil = wheel.timestamp + TrackpadPause;
        queue.Scroll(wheel.timestamp < trackpadUntil ? wheel.y * TrackpadShare : IsOnMac ? WholeSteps(wheel.y) : wheel.y);
    }

    /// <summary>Even a fine wheel turns by whole 120ths of a step, and on a Mac by whole 65536ths. A trackpad moves by tenths there.</summary>
    private bool IsTrackpad(float steps)
    {
        float parts = steps * (IsOnMac ? 65536 : 120);
        return Math.Abs(parts - MathF.Round(parts)) > 0.01f;
    }

    /// <summary>A Mac reports a tenth of a step where a wheel turns slowly, and several steps where it turns fast.</summary>
    private static float WholeSteps(float steps) => MathF.CopySign(MathF.Ceiling(Math.Abs(steps)), steps);

    private static int? Id(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => Input.Mouse,
        SDLButton.SDL_BUTTON_RIGHT => Input.MouseRight,
        SDLButton.SDL_BUTTON_MIDDLE => Input.MouseMiddle,
        _ => null,
    };
}
