using System.Numerics;
using Brambello.Desktop.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Raylib_cs;
using SkiaSharp;

namespace Brambello.Desktop;

/// <summary>The native window: shows the world's picture and tells the world what the player does. There is one at a time, on the main thread.</summary>
public sealed class GameWindow : IDisposable
{
    private readonly World world;
    private readonly Renderer renderer;

    public GameWindow(World world, string title)
    {
        this.world = world;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.HiddenWindow;
        // Elsewhere a window counts in real pixels already.
        if (OperatingSystem.IsMacOS()) flags |= ConfigFlags.HighDpiWindow;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(540, 960, title);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException("No window can be opened: there is no screen, or it offers no OpenGL 3.3.");
        Raylib.SetExitKey(KeyboardKey.Null);
        FitDesktop();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        renderer = new();
        ReadInput();
    }

    /// <summary>The player asked to close it.</summary>
    public bool CloseAsked { get; private set; }

    public static bool Minimised => Raylib.IsWindowMinimized();

    /// <summary>Calls for the graphics card that the last picture took.</summary>
    public int DrawCalls => renderer.DrawCalls;

    private static int Width => Raylib.GetRenderWidth();
    private static int Height => Raylib.GetRenderHeight();

    /// <summary>Takes in what happened since the last call and reports it to the world.</summary>
    public void ReadInput()
    {
        Raylib.PollInputEvents();
        CloseAsked |= Raylib.WindowShouldClose();
        world.Screen.Resize(Width, Height);
        Mouse.Report(world.Input, new Vector2(Width, Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));
        Keyboard.Report(world.Input);
    }

    /// <summary>Whether the window shows the world's picture already.</summary>
    public bool IsCurrent => renderer.Shows(world.Picture, world.Screen.Visible, Width, Height);

    public void Show()
    {
        Draw();
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Writes the whole window to a PNG file.</summary>
    public unsafe void Save(string file)
    {
        Draw();
        byte* pixels = Rlgl.ReadScreenPixels(Width, Height);
        try
        {
            using var picture = SKImage.FromPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
            using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
            if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
            using var stream = File.Create(file);
            png.SaveTo(stream);
        }
        finally
        {
            Raylib.MemFree(pixels);
        }
    }

    public void Dispose()
    {
        renderer.Dispose();
        Raylib.CloseWindow();
    }

    private void Draw() => renderer.Draw(world.Picture, world.Screen.Visible, Width, Height);

    /// <summary>As large as the desktop allows, up to the size the game is designed for.</summary>
    private static void FitDesktop()
    {
        int monitor = Raylib.GetCurrentMonitor();
        int monitorWidth = Raylib.GetMonitorWidth(monitor), monitorHeight = Raylib.GetMonitorHeight(monitor);
        if (monitorWidth <= 0 || monitorHeight <= 0) return;
        float scale = Math.Min(1, 0.9f * Math.Min(monitorWidth / Screen.DesignWidth, monitorHeight / Screen.DesignHeight));
        int width = (int)(Screen.DesignWidth * scale), height = (int)(Screen.DesignHeight * scale);
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((monitorWidth - width) / 2, (monitorHeight - height) / 2);
    }
}
