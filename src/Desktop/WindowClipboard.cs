using Brambello.Engine.Platform;
using static SDL.SDL3;

namespace Brambello.Desktop;

/// <summary>The desktop's clipboard, while the window is open.</summary>
public sealed class WindowClipboard : Clipboard
{
    public override string Text
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }
}
