using Brambello.Engine.Touch;
using SDL;
using static SDL.SDL_Keycode;

namespace Brambello.Desktop;

/// <summary>Tells the game which keys go down and up, and what is typed with them.</summary>
internal sealed class Keyboard(InputQueue queue)
{
    /// <summary>The left control key is two keys to the game: itself, and either control key.</summary>
    private static readonly (SDL_Keycode Native, Key Key)[] keys =
    [
        (SDLK_ESCAPE, Key.Escape), (SDLK_AC_BACK, Key.Escape), (SDLK_RETURN, Key.Enter), (SDLK_KP_ENTER, Key.Enter),
        (SDLK_BACKSPACE, Key.Backspace), (SDLK_DELETE, Key.Delete), (SDLK_TAB, Key.Tab), (SDLK_SPACE, Key.Space),
        (SDLK_LEFT, Key.Left), (SDLK_RIGHT, Key.Right), (SDLK_UP, Key.Up), (SDLK_DOWN, Key.Down), (SDLK_HOME, Key.Home), (SDLK_END, Key.End),
        (SDLK_LCTRL, Key.Control), (SDLK_RCTRL, Key.Control), (SDLK_LGUI, Key.Command), (SDLK_RGUI, Key.Command),
        (SDLK_LSHIFT, Key.LeftShift), (SDLK_LCTRL, Key.LeftControl),
        .. Row(SDLK_A, Key.A, Key.Z),
        .. Row(SDLK_F1, Key.F1, Key.F12),
    ];

    public void Report(in SDL_KeyboardEvent stroke)
    {
        foreach (var (native, key) in keys)
        {
            if (native != stroke.key)
                continue;

            if (!stroke.down)
                queue.KeyUp(key);
            else if (!stroke.repeat || Edits(key))
                queue.KeyDown(key);
        }
    }

    public void Report(in SDL_TextInputEvent typed) => queue.Type(typed.GetText() ?? "");

    public void Report(in SDL_TextEditingEvent composed) => queue.Compose(composed.GetText() ?? "");

    /// <summary>Keys that go on working in a text while they are held.</summary>
    private static bool Edits(Key key) => key is Key.Backspace or Key.Delete or Key.Left or Key.Right or Key.Up or Key.Down;

    /// <summary>Keys that follow each other in both lists.</summary>
    private static IEnumerable<(SDL_Keycode, Key)> Row(SDL_Keycode native, Key first, Key last) =>
        Enumerable.Range(0, last - first + 1).Select(i => (native + (uint)i, first + i));
}
