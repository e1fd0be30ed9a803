using Brambello.Engine.Platform;
using Raylib_cs;

namespace Brambello.Desktop;

/// <summary>The desktop's clipboard, while the window is open.</summary>
public sealed class WindowClipboard : Clipboard
{
    public override string Text
    {
        get => Raylib.GetClipboardText_() ?? "";
        set => Raylib.SetClipboardText(value);
    }
}
