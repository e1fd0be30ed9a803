using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Brambello.Desktop;

/// <summary>
/// Ends the program with a message where no window can be opened. Raylib would go on without one and crash,
/// so its warning is the last moment to say anything. On the way it hears who is going to draw.
/// </summary>
internal static unsafe class OpeningGuard
{
    private const string WindowError = "GLFW: Error";

    // What this desktop merely lacks, like setting a window's place.
    private static readonly string[] harmless = ["65548", "65549"];

    /// <summary>Raylib's line that names the graphics card, or what stands in for one. Empty on a Mac, which always has a card.</summary>
    public static string RendererLine { get; private set; } = "";

    public static void On()
    {
        Raylib.SetTraceLogLevel(OperatingSystem.IsMacOS() ? TraceLogLevel.Warning : TraceLogLevel.Info);
        Raylib.SetTraceLogCallback(&Hear);
    }

    public static void Off()
    {
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(int level, sbyte* format, sbyte* values)
    {
        string message = Logging.GetLogMessage((nint)format, (nint)values);
        if (message.Contains("> Renderer:", StringComparison.Ordinal)) RendererLine = message;
        if (!message.StartsWith(WindowError, StringComparison.Ordinal) || harmless.Any(message.Contains)) return;
        Console.Error.WriteLine($"No window can be opened: the game needs a screen with OpenGL 3.3. ({message})");
        Environment.Exit(1);
    }
}
