using System.Diagnostics;

namespace Brambello.Bench;

/// <summary>From <c>./play</c> to the login, the first screen that takes a touch.</summary>
internal static class StartBench
{
    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("brambello").FullName, script = folder + "/script";
        File.WriteAllText(script, "until mLoginButton\nlog ready");
        string play = Path.Combine(ContentFiles.FindFolder(), "../../play");
        Meter.Measure("start to login", () =>
        {
            using var game = Process.Start(new ProcessStartInfo("bash", [play, "--script", script, "--data", folder]) { RedirectStandardOutput = true })!;
            if (game.StandardOutput.ReadLine() != "ready") throw new InvalidOperationException("The game did not start.");
            game.WaitForExit();
        }, 10);
        Directory.Delete(folder, recursive: true);
    }
}
