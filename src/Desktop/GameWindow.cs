using System.Diagnostics;
using Brambello.Desktop.Drawing;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using SDL;
using SkiaSharp;
using Renderer = Brambello.Desktop.Drawing.Renderer;
using StringName = Silk.NET.OpenGL.StringName;

namespace Brambello.Desktop;

/// <summary>Shows the world's frames in a native window, and tells the world what the player does.</summary>
public sealed class GameWindow : IScreenshots, IDisposable
{
    private readonly SceneWorld world;
    private readonly NativeWindow native;
    private readonly Renderer renderer;
    private readonly InputQueue input;
    private readonly Fingers fingers;
    private readonly Mouse mouse;
    private readonly Keyboard keyboard;
    private readonly GraphicsCard card;
    private TextInput? typedInto;
    private bool turned;

    public GameWindow(SceneWorld world, string title)
    {
        this.world = world;
        native = new(title, new(Screen.DesignWidth, Screen.DesignHeight));
        renderer = new(native.GL);
        input = new(world.Input);
        fingers = new(native, input, world.Input);
        mouse = new(native, input);
        keyboard = new(input);
        string cardName = native.GL.GetStringS(StringName.Renderer);
        card = new(cardName);
        if (PlatformServices.Instance.Device is DesktopDevice device)
            device.GraphicsName = cardName;
        PlatformServices.Instance.Screenshots = this;
        if (DrawsInSoftware)
        {
            renderer.LimitPictures(GraphicsCard.SoftwarePictureBytes);
            NativeHeap.ReturnLargeBlocks();
        }
    }

    /// <summary>Raised once, after the first frame.</summary>
    public event Action? FirstShown;

    public bool CloseAsked { get; private set; }

    /// <summary>Whether there is no graphics card, so that the processor works out every pixel.</summary>
    public bool DrawsInSoftware => card.IsSoftware;

    public bool Minimised => native.IsMinimised;

    /// <summary>Whether another window has the focus.</summary>
    public bool InBackground => !native.HasFocus;

    /// <summary>The draw calls of the last frame.</summary>
    public int DrawCalls => renderer.DrawCalls;

    /// <summary>Shows a message in a small window of its own until the player has read it.</summary>
    public static unsafe void Alert(string message)
    {
        // A game window that could not be used would stay behind the message, black, and cover it at a click.
        SDL3.SDL_Quit();
        SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Brambello", message, null);
    }

    public void SetIcon(Sprite icon) => native.SetIcon(icon);

    /// <summary>Takes in what the player did since the last call, and reports to the world what belongs to its next frame.</summary>
    public void ReadInput()
    {
        native.LockCursor(HostSettings.Instance.LocksCursor);
        NativeWindow.KeepScreenOn(HostSettings.Instance.KeepsScreenOn && native.HasFocus);
        TakeText();

        // Under X11 SDL waits for the input method at each new place, and letters that come meanwhile change places. So it hears of the field only.
        var place = native.IsOnX11 ? world.Input.Focus?.ValueLabel : world.Input.Focus?.Caret;
        if (place is not null && world.Painter.CameraOf(place.Node) is { } camera)
            native.TypeAt(camera.ToPixel(place.WorldCorners.TopLeft), camera.ToPixel(place.WorldCorners.BottomLeft).Y);
        Poll(hearsPlayer: true);
        var (width, height) = native.Pixels;
        world.Screen.Resize(width, height);
        input.Deal();
    }

    /// <summary>Handles the desktop's events while a script plays: the world hears nothing, and its screen keeps its size.</summary>
    public void KeepAlive() => Poll(hearsPlayer: false);

    /// <summary>Whether the window shows the world's present frame already.</summary>
    public bool IsCurrent => renderer.Shows(world.DrawList, world.Screen.Visible, Area);

    public void Show()
    {
        long start = Stopwatch.GetTimestamp();
        bool isWeak = card.IsWeakFor(world.Screen);
        renderer.Draw(world.DrawList, world.Screen.Visible, Area, hurried: isWeak);
        native.Swap();
        FirstShown?.Invoke();
        FirstShown = null;
        if (!isWeak && native.HasFocus && !world.DrawList.Views.IsEmpty)
            card.NotePicture(Stopwatch.GetElapsedTime(start));
    }

    /// <summary>A screenshot in the size of the world's screen.</summary>
    public SKImage Take() => Draw(world.DrawList, hurried: false);

    Texture IScreenshots.Take(DrawList drawList)
    {
        using var image = Draw(drawList, hurried: card.IsWeakFor(world.Screen));
        using var pixmap = image.PeekPixels();
        byte[] pixels = pixmap.GetPixelSpan().ToArray();
        return new("screenshot", image.Width, image.Height, use => use(pixels));
    }

    /// <summary>Writes a screenshot to a PNG file.</summary>
    public void Save(string file)
    {
        using var picture = Take();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder)
            Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }

    public void Dispose()
    {
        renderer.Dispose();
        native.Dispose();
    }

    /// <summary>Where in the window the world's screen appears: all of it, unless that keeps a size of its own.</summary>
    private Viewport Area
    {
        get
        {
            var whole = native.Pixels;
            float scale = Math.Min((float)whole.Width / world.Screen.Width, (float)whole.Height / world.Screen.Height);
            int width = (int)MathF.Round(world.Screen.Width * scale), height = (int)MathF.Round(world.Screen.Height * scale);
            return new((whole.Width - width) / 2, (whole.Height - height) / 2, width, height);
        }
    }

    private SKImage Draw(DrawList drawList, bool hurried)
    {
        var screen = world.Screen;
        var whole = new Viewport(0, 0, screen.Width, screen.Height);
        return Snapshot.Take(native.GL, screen.Width, screen.Height, () => renderer.Draw(drawList, screen.Visible, whole, hurried));
    }

    /// <summary>
    /// A field that the player leaves keeps its unfinished letters. The input method would take them along to the next one,
    /// and forgets them when typing stops for a frame.
    /// </summary>
    private void TakeText()
    {
        bool isLeft = world.Input.Focus != typedInto && input.IsComposing;
        typedInto = world.Input.Focus;
        native.TakeText(typedInto is not null && !isLeft);
        if (isLeft)
        {
            native.AwaitUnfinished();
            input.Compose("");
        }
    }

    private unsafe void Poll(bool hearsPlayer)
    {
        if (turned != world.Screen.IsTurned)
            native.Turn(isWide: world.Screen.IsTurned);
        turned = world.Screen.IsTurned;
        for (SDL_Event next; SDL3.SDL_PollEvent(&next);)
        {
            if (next.Type == SDL_EventType.SDL_EVENT_QUIT)
                CloseAsked = true;
            else if (next.Type == SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED)
                native.FitDisplay();
            else if (hearsPlayer)
                Report(next);
        }
    }

    private void Report(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: mouse.Report(e.motion); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: mouse.Report(e.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: mouse.Report(e.wheel); break;
            case >= SDL_EventType.SDL_EVENT_FINGER_DOWN and <= SDL_EventType.SDL_EVENT_FINGER_CANCELED: fingers.Report(e.tfinger); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP: keyboard.Report(e.key); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: keyboard.Report(e.text); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: keyboard.Report(e.edit); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: input.LetGo(); break;
        }
    }
}
