using System.Diagnostics;

namespace Brambello.Bench;

/// <summary>From <c>./play</c> to the first frame, and to the login, the first screen that takes a touch.</summary>
internal static class StartBench
{
    /// <summary>A game that joins a server starts none, and nobody listens on this port.</summary>
    private static readonly string[] withoutServer = ["--server", "127.0.0.1:1"];

    public static void Run()
    {
        Measure("start to first frame", "wait 0.01");
        Measure("start to first frame, without a server", "wait 0.01", withoutServer);
        Measure("start to login", "until mLoginButton");
    }

    private static void Measure(string name, string step, params string[] options)
    {
        string folder = Directory.CreateTempSubdirectory("brambello").FullName, script = folder + "/script";
        File.WriteAllText(script, step + "\nlog ready");
        string play = Path.Combine(ContentFiles.FindFolder(), "../../play");
        var start = new ProcessStartInfo("bash", [play, "--script", script, "--data", folder, .. options]) { RedirectStandardOutput = true };
        double[] took = [.. Enumerable.Range(0, 12).Select(_ => MillisecondsUntilReady(start)).Skip(1).Order()];
        Console.WriteLine($"{name,-50} {took[took.Length / 2],9:0} ms {took[0],9:0} ms");
        Directory.Delete(folder, recursive: true);
    }

    private static double MillisecondsUntilReady(ProcessStartInfo start)
    {
        long begun = Stopwatch.GetTimestamp();
        using var game = Process.Start(start)!;
        if (game.StandardOutput.ReadLine() != "ready") throw new InvalidOperationException("The game did not start.");
        double took = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        game.WaitForExit();
        return took;
    }
}
