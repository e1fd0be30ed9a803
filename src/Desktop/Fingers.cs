using System.Numerics;
using Brambello.Engine.Touch;
using SDL;

namespace Brambello.Desktop;

/// <summary>Tells the game when two fingers spread on a touch screen. SDL makes a mouse of the first one only.</summary>
internal sealed class Fingers(NativeWindow window, InputQueue queue, Input input)
{
    private readonly Dictionary<SDL_FingerID, Vector2> down = [];

    /// <summary>Pixels between two fingers; 0 when there are more or fewer.</summary>
    private float Span => down.Count == 2 ? Vector2.Distance(down.Values.First(), down.Values.Last()) : 0;

    public void Report(in SDL_TouchFingerEvent finger)
    {
        // A Mac's trackpad reports its fingers too, but in no window.
        if (finger.windowID == default)
            return;

        // The first finger holds the left button. With it all are forgotten, even one whose end was never reported.
        if (!queue.IsPressed(Input.Mouse))
            down.Clear();

        float before = Span;
        if (finger.type is SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION)
            down[finger.fingerID] = new(finger.x * window.Pixels.Width, finger.y * window.Pixels.Height);
        else
            down.Remove(finger.fingerID);
        if (before > 0 && Span > 0)
            input.Spread(Span / before);
    }
}
