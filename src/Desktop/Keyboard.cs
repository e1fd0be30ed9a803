using Brambello.Engine.Touch;
using Raylib_cs;

namespace Brambello.Desktop;

/// <summary>Tells the game which keys go down and up, and what is typed with them.</summary>
internal static class Keyboard
{
    /// <summary>The left control key is two keys to the game: itself, and either control key.</summary>
    private static readonly (KeyboardKey Native, Key Key)[] keys = [.. Known()];

    public static void Report(Input input)
    {
        // Raylib queues letters and keys apart, sixteen of each. Letters go first: Return usually ends a text.
        for (int typed; (typed = Raylib.GetCharPressed()) != 0;) input.Type(char.ConvertFromUtf32(typed));

        // Only the queue knows of a key that went down and up again between two polls.
        for (KeyboardKey pressed; (pressed = (KeyboardKey)Raylib.GetKeyPressed()) != KeyboardKey.Null;)
            foreach (var (native, key) in keys)
                if (native == pressed) input.KeyDown(key);

        foreach (var (native, key) in keys)
        {
            if (Raylib.IsKeyPressedRepeat(native) && Edits(key)) Repeat(input, key);
            if (input.Held(key) && !IsDown(key)) input.KeyUp(key);
        }
    }

    private static bool IsDown(Key wanted)
    {
        foreach (var (native, key) in keys)
            if (key == wanted && Raylib.IsKeyDown(native)) return true;
        return false;
    }

    /// <summary>Keys that go on working in a text while they are held.</summary>
    private static bool Edits(Key key) => key is Key.Backspace or Key.Delete or Key.Left or Key.Right or Key.Up or Key.Down;

    private static void Repeat(Input input, Key key)
    {
        input.KeyUp(key);
        input.KeyDown(key);
    }

    private static IEnumerable<(KeyboardKey, Key)> Known()
    {
        foreach (var key in Enum.GetValues<Key>())
            if (key is not (Key.None or Key.Control or Key.Command)) yield return (Enum.Parse<KeyboardKey>(key.ToString()), key);
        yield return (KeyboardKey.LeftControl, Key.Control);
        yield return (KeyboardKey.RightControl, Key.Control);
        yield return (KeyboardKey.LeftSuper, Key.Command);
        yield return (KeyboardKey.RightSuper, Key.Command);
        yield return (KeyboardKey.KpEnter, Key.Enter);
        yield return (KeyboardKey.Back, Key.Escape);
    }
}
