using System.Numerics;
using Brambello.Engine.Drawing;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;
using Flags = SDL.SDL_WindowFlags;

namespace Brambello.Desktop;

/// <summary>A window of the desktop with OpenGL in it. There is one at a time, on the main thread.</summary>
internal sealed unsafe class NativeWindow : IDisposable
{
    /// <summary>The pixels that the window has at least, upright or on its side.</summary>
    private const int SmallestSide = 320;

    /// <summary>The part of the desktop's height or width that a new window takes at most.</summary>
    private const float DesktopShare = 0.9f;

    private readonly bool isOnWayland;
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly Vector2 wanted;
    private Vector2 upright, typedAt;
    private bool isMaximisedToTurn;

    /// <param name="wanted">The size that it gets where the desktop has the room.</param>
    public NativeWindow(string title, Vector2 wanted)
    {
        this.wanted = wanted;
        Configure(title);
        Require(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO));
        isOnWayland = SDL_GetCurrentVideoDriver() == "wayland";
        AskForOpenGL(major: 3, minor: 3);
        upright = Fit(wanted, RoomOn(SDL_GetPrimaryDisplay()).Size);
        const Flags kind = Flags.SDL_WINDOW_OPENGL | Flags.SDL_WINDOW_RESIZABLE | Flags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        window = SDL_CreateWindow(title, (int)upright.X, (int)upright.Y, kind);
        Require(window is not null);
        context = SDL_GL_CreateContext(window);
        Require(context is not null);
        GL = GL.GetApi(static name => SDL_GL_GetProcAddress(name));

        // Windows without a graphics driver has OpenGL 1.1 only. SDL then hands out that, whatever was asked for.
        int version = 0;
        GL.GetInteger(GetPName.MajorVersion, &version);
        Require(version >= 3);
        SDL_SetWindowMinimumSize(window, SmallestSide, SmallestSide);

        // Waiting for a faster display would only shift frames against the pacer's.
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        SDL_GL_SetSwapInterval(mode is not null && mode->refresh_rate is > 0 and <= FramePacer.UsualRate + 1 ? 1 : 0);
    }

    public GL GL { get; }

    /// <summary>Wayland doesn't tell of it. KDE does tell when the window is minimised or on another desktop.</summary>
    public bool IsMinimised => Has(Flags.SDL_WINDOW_MINIMIZED) || (isOnWayland && Has(Flags.SDL_WINDOW_OCCLUDED));

    public bool HasFocus => Has(Flags.SDL_WINDOW_INPUT_FOCUS);

    /// <summary>Pixels for each unit that the desktop counts in.</summary>
    public float PixelDensity => SDL_GetWindowPixelDensity(window);

    public (int Width, int Height) Pixels
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (width, height);
        }
    }

    public bool IsOnX11 => OperatingSystem.IsLinux() && !isOnWayland;

    /// <summary>A locked cursor is hidden and can't leave the window.</summary>
    public void LockCursor(bool isLocked)
    {
        if (isLocked != SDL_CursorVisible())
            return;

        SDL_SetWindowMouseGrab(window, isLocked);
        if (isLocked)
            SDL_HideCursor();
        else
            SDL_ShowCursor();
    }

    /// <summary>Lets the player type text, with a screen keyboard or an input method where there is one.</summary>
    public void TakeText(bool isTaken)
    {
        if (isTaken == SDL_TextInputActive(window))
        {
            return;
        }

        if (isTaken)
        {
            SDL_StartTextInput(window);
        }
        else
        {
            SDL_StopTextInput(window);

            // Some input methods hand over what they had, which the field has kept already.
            SDL_FlushEvents((uint)SDL_EventType.SDL_EVENT_TEXT_EDITING, (uint)SDL_EventType.SDL_EVENT_TEXT_INPUT);
        }
    }

    /// <summary>
    /// Under X11, ibus hands over its unfinished letters a moment after typing has stopped.
    /// Unless SDL takes them, it keeps the next key from ibus.
    /// </summary>
    public void AwaitUnfinished()
    {
        if (!IsOnX11)
            return;

        SDL_StartTextInput(window);
        SDL_Delay(10);
        SDL_PumpEvents();
        TakeText(false);
    }

    /// <summary>An input method, as for Japanese, shows its choices below this place, whose edges are in pixels.</summary>
    public void TypeAt(Vector2 top, float bottom)
    {
        if (typedAt == top)
            return;

        typedAt = top;
        var (corner, room) = (top / PixelDensity, new Vector2(Pixels.Width - top.X, bottom - top.Y) / PixelDensity);
        var area = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)room.X, h = (int)room.Y };
        SDL_SetTextInputArea(window, &area, 0);
    }

    public static void KeepScreenOn(bool isKept)
    {
        if (isKept)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();
    }

    public void SetIcon(Sprite icon) => icon.Texture.Read(page =>
    {
        int pitch = icon.Texture.Width * 4;
        fixed (byte* corner = page[(icon.Y * pitch + icon.X * 4)..])
        {
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, (nint)corner, pitch);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    });

    /// <summary>Shows what was drawn.</summary>
    public void Swap() => SDL_GL_SwapWindow(window);

    /// <summary>
    /// Lays the window on its side around its middle, as large as a new one, or gives it back the size it had upright.
    /// A window to which the player has given the wanted shape already stays as it is.
    /// </summary>
    public void Turn(bool isWide)
    {
        if (isMaximisedToTurn)
            SDL_RestoreWindow(window);
        int width, height, left, top;
        SDL_GetWindowSize(window, &width, &height);
        bool stays = isWide != height > width || Has(Flags.SDL_WINDOW_MAXIMIZED);

        // Wayland lets no window choose its place, so one that grew would reach off the screen.
        isMaximisedToTurn = isWide && !stays && isOnWayland && SDL_MaximizeWindow(window);
        if (stays || isMaximisedToTurn)
            return;

        SDL_GetWindowPosition(window, &left, &top);
        var size = new Vector2(width, height);
        if (isWide)
            upright = size;

        var desktop = RoomOn(SDL_GetDisplayForWindow(window));
        var turned = isWide ? Fit(new(wanted.Y, wanted.X), desktop.Size) : upright;
        Lay(turned, new Vector2(left, top) + (size - turned) / 2, desktop);

        // Meanwhile it may have come to a smaller display.
        FitDisplay();
    }

    /// <summary>
    /// Makes a window smaller that was moved to a display without room for it.
    /// Windows leaves it its pixels, so from a dense display it comes twice as large.
    /// </summary>
    public void FitDisplay()
    {
        int width, height, left, top;
        SDL_GetWindowSize(window, &width, &height);
        SDL_GetWindowPosition(window, &left, &top);
        var desktop = RoomOn(SDL_GetDisplayForWindow(window));
        if (OperatingSystem.IsWindows() && !Has(Flags.SDL_WINDOW_MAXIMIZED) && (width > desktop.Size.X || height > desktop.Size.Y))
            Lay(Fit(new(width, height), desktop.Size), new(left, top), desktop);
    }

    public void Dispose()
    {
        GL.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static void Configure(string title)
    {
        SDL_SetHint(SDL_HINT_APP_NAME, title);
        SDL_SetHint(SDL_HINT_APP_ID, title);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");

        // The field shows the letters that an input method still puts together. Wayland and Macs show them nowhere else.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");

        // Wayland blurs an X11 window on a dense screen, and looking for a Wayland that isn't there prints an error.
        bool hasWayland = Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 };
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, hasWayland ? "wayland,x11" : "x11");

        // XInput2 reports a short click twice where the window manager holds clicks back to raise windows: from the device, and when it is let go.
        // Without it X11 reports no second finger.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");

        // The click that brings the window to the front is a click in the game too.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    }

    private static void AskForOpenGL(int major, int minor)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);

        // A Mac has no core profile without this flag.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);

        // Models are drawn beside the window, which so needs neither depth nor alpha.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
    }

    /// <summary>Gives the window a size, and the place on the desktop that is nearest to the wanted one.</summary>
    private void Lay(Vector2 size, Vector2 corner, (Vector2 Corner, Vector2 Size) desktop)
    {
        corner = Vector2.Max(desktop.Corner, Vector2.Min(corner, desktop.Corner + desktop.Size - size));
        SDL_SetWindowSize(window, (int)size.X, (int)size.Y);
        SDL_SetWindowPosition(window, (int)corner.X, (int)corner.Y);
    }

    private static Vector2 Fit(Vector2 size, Vector2 room) => size * Math.Min(1, DesktopShare * Math.Min(room.X / size.X, room.Y / size.Y));

    /// <summary>The part of a display that windows may use. Without an answer from the system there is no limit.</summary>
    private static (Vector2 Corner, Vector2 Size) RoomOn(SDL_DisplayID display)
    {
        SDL_Rect area;
        return SDL_GetDisplayUsableBounds(display, &area) ? (new(area.x, area.y), new(area.w, area.h)) : (default, new(float.MaxValue));
    }

    private static void Require(bool worked)
    {
        if (!worked)
            throw new IOException($"No window can be opened: the game needs a screen with OpenGL 3.3. ({SDL_GetError()})");
    }

    private bool Has(Flags flag) => (SDL_GetWindowFlags(window) & flag) != 0;
}
