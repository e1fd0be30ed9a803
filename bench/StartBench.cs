using System.Diagnostics;

namespace Brambello.Bench;

/// <summary>From the start of the program to the login, the first screen that takes a touch.</summary>
internal static class StartBench
{
    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("brambello").FullName, script = folder + "/script";
        File.WriteAllText(script, "until mLoginButton\nlog ready");
        string program = Path.Combine(AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory)), "App.dll");
        Meter.Measure("start to login", () =>
        {
            using var game = Process.Start(new ProcessStartInfo("dotnet", [program, "--script", script, "--data", folder]) { RedirectStandardOutput = true })!;
            if (game.StandardOutput.ReadLine() != "ready") throw new InvalidOperationException("The game did not start.");
            game.WaitForExit();
        }, 10);
        Directory.Delete(folder, recursive: true);
    }
}
