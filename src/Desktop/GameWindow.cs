using System.Diagnostics;
using System.Numerics;
using Brambello.Desktop.Drawing;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Raylib_cs;
using SkiaSharp;
using Renderer = Brambello.Desktop.Drawing.Renderer;
using Sprite = Brambello.Engine.Drawing.Sprite;

namespace Brambello.Desktop;

/// <summary>The native window: shows the world's picture and tells the world what the player does. There is one at a time, on the main thread.</summary>
public sealed class GameWindow : IScreenshots, IDisposable
{
    /// <summary>After so many slow pictures of models in a row, the graphics card counts as a weak one.</summary>
    private const int SlowPictures = 5;

    private const double SlowSeconds = 0.04;

    /// <summary>The pixels that the window has at least, upright or on its side.</summary>
    private const int SmallestSide = 320;

    private static readonly string[] softwareRenderers = ["llvmpipe", "softpipe", "swiftshader", "software", "basic render driver"];

    private readonly SceneWorld world;
    private readonly Renderer renderer;
    private int slowInARow;
    private bool turned;

    public GameWindow(SceneWorld world, string title)
    {
        this.world = world;
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | ConfigFlags.HiddenWindow;
        // Elsewhere a window counts in real pixels already.
        if (OperatingSystem.IsMacOS()) flags |= ConfigFlags.HighDpiWindow;
        Raylib.SetConfigFlags(flags);
        OpeningGuard.On();
        Raylib.InitWindow(540, 960, title);
        OpeningGuard.Off();
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(SmallestSide, SmallestSide);
        FitDesktop();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        if (Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and <= FramePacer.UsualRate + 1) Raylib.SetWindowState(ConfigFlags.VSyncHint);
        renderer = new();
        PlatformServices.Instance.Screenshots = this;
    }

    /// <summary>The player asked to close it.</summary>
    public bool CloseAsked { get; private set; }

    /// <summary>There is no graphics card: the processor works out every pixel.</summary>
    public static bool DrawsInSoftware => softwareRenderers.Any(static name => OpeningGuard.RendererLine.Contains(name, StringComparison.OrdinalIgnoreCase));

    public static bool Minimised => Raylib.IsWindowMinimized();

    /// <summary>The player works with another window.</summary>
    public static bool InBackground => !Raylib.IsWindowFocused();

    /// <summary>Calls for the graphics card that the last picture took.</summary>
    public int DrawCalls => renderer.DrawCalls;

    private static int Width => Raylib.GetRenderWidth();
    private static int Height => Raylib.GetRenderHeight();

    /// <summary>The picture by which the desktop shows the window.</summary>
    public unsafe void SetIcon(Sprite? icon) => icon?.Texture.Read(page =>
    {
        fixed (byte* pixels = page)
        {
            var (width, height) = (icon.Texture.Width, icon.Texture.Height);
            var whole = new Image { Data = pixels, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            var image = Raylib.ImageFromImage(whole, new(icon.X, icon.Y, icon.Width, icon.Height));
            Raylib.SetWindowIcon(image);
            Raylib.UnloadImage(image);
        }
    });

    /// <summary>Takes in what the player did since the last call and reports it to the world.</summary>
    public void ReadInput()
    {
        Mouse.Lock(HostSettings.Instance.LocksCursor);
        Mouse.Watch();
        KeepAlive();
        world.Screen.Resize(Width, Height);
        Mouse.Report(world.Input, new Vector2(Width, Height) / new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));
        Keyboard.Report(world.Input);
    }

    /// <summary>Answers the desktop while somebody else plays: the world hears nothing, and its screen keeps its size.</summary>
    public void KeepAlive()
    {
        if (turned != world.Screen.IsTurned) Turn();
        Raylib.PollInputEvents();
        CloseAsked |= Raylib.WindowShouldClose();
    }

    /// <summary>Whether the window shows the world's picture already.</summary>
    public bool IsCurrent => renderer.Shows(world.Picture, world.Screen.Visible, Area);

    public void Show()
    {
        long start = Stopwatch.GetTimestamp();
        bool isWeak = slowInARow >= SlowPictures;
        renderer.Draw(world.Picture, world.Screen.Visible, Area, hurried: isWeak);
        Raylib.SwapScreenBuffer();
        if (isWeak || world.Picture.Views.IsEmpty) return;
        slowInARow = Stopwatch.GetElapsedTime(start).TotalSeconds > SlowSeconds ? slowInARow + 1 : 0;
    }

    /// <summary>The picture, in the size of the world's screen.</summary>
    public SKImage Take() => Draw(world.Picture);

    Texture IScreenshots.Take(DrawList picture)
    {
        using var image = Draw(picture);
        using var pixmap = image.PeekPixels();
        byte[] pixels = pixmap.GetPixelSpan().ToArray();
        return new("screenshot", image.Width, image.Height, use => use(pixels));
    }

    /// <summary>Writes the picture to a PNG file.</summary>
    public void Save(string file)
    {
        using var picture = Take();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }

    public void Dispose()
    {
        renderer.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>Where in the window the world's screen appears: all of it, unless that keeps a size of its own.</summary>
    private Viewport Area
    {
        get
        {
            float scale = Math.Min((float)Width / world.Screen.Width, (float)Height / world.Screen.Height);
            int width = (int)MathF.Round(world.Screen.Width * scale), height = (int)MathF.Round(world.Screen.Height * scale);
            return new((Width - width) / 2, (Height - height) / 2, width, height);
        }
    }

    private SKImage Draw(DrawList picture)
    {
        var screen = world.Screen;
        return Snapshot.Take(screen.Width, screen.Height, () => renderer.Draw(picture, screen.Visible, new(0, 0, screen.Width, screen.Height)));
    }

    /// <summary>Swaps the window's sides around its middle, unless the player has given it the wanted shape already.</summary>
    private void Turn()
    {
        turned = world.Screen.IsTurned;
        int width = Raylib.GetScreenWidth(), height = Raylib.GetScreenHeight();
        if (turned != height > width || Raylib.IsWindowMaximized()) return;
        var corner = Raylib.GetWindowPosition() + new Vector2(width - height, height - width) / 2;
        corner = Vector2.Max(corner, Raylib.GetMonitorPosition(Raylib.GetCurrentMonitor()));
        Raylib.SetWindowSize(height, width);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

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
