using System.Diagnostics;

namespace Brambello.Bench;

/// <summary>From the start of the program to the end of its first frame in the window.</summary>
internal static class StartBench
{
    public static void Run()
    {
        string script = Path.GetTempFileName();
        File.WriteAllText(script, "log ready");
        string program = Path.Combine(AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory)), "App.dll");
        Meter.Measure("start to first frame", () =>
        {
            using var game = Process.Start(new ProcessStartInfo("dotnet", [program, "--script", script]) { RedirectStandardOutput = true })!;
            if (game.StandardOutput.ReadLine() != "ready") throw new InvalidOperationException("The game did not start.");
            game.WaitForExit();
        }, 10);
        File.Delete(script);
    }
}
