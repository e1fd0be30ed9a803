using System.Diagnostics;

namespace Brambello.Bench;

/// <summary>From <c>./play</c> to the first frame, and to the login, the first screen that takes a touch.</summary>
internal static class StartBench
{
    private const int Rounds = 12;

    /// <summary>A script begins after the first frame. A game that joins a server starts none, and nobody listens on that port.</summary>
    private static readonly (string Name, string Step, string[] Options)[] starts =
    [
        ("start to first frame", "", []),
        ("start to first frame, without a server", "", ["--server", "127.0.0.1:1"]),
        ("start to login", "until mLoginButton", []),
    ];

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("brambello").FullName;

        // They take turns, so that a machine which slows down does so for all. The first round warms the disk.
        var rounds = Enumerable.Range(0, Rounds).Select(_ => Array.ConvertAll(starts, start => Milliseconds(folder, start.Step, start.Options))).ToList();
        foreach (var (i, start) in starts.Index())
        {
            double[] took = [.. rounds.Skip(1).Select(round => round[i]).Order()];
            Console.WriteLine($"{start.Name,-50} {took[took.Length / 2],9:0} ms {took[0],9:0} ms");
        }

        Directory.Delete(folder, recursive: true);
    }

    private static double Milliseconds(string folder, string step, string[] options)
    {
        string script = folder + "/script", play = Path.Combine(ContentFiles.FindFolder(), "../../play");
        File.WriteAllText(script, step + "\nlog ready");
        var start = new ProcessStartInfo("bash", [play, "--script", script, "--data", folder, .. options]) { RedirectStandardOutput = true };
        long begun = Stopwatch.GetTimestamp();
        using var game = Process.Start(start)!;
        if (game.StandardOutput.ReadLine() != "ready")
            throw new InvalidOperationException("The game did not start.");

        double took = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        game.WaitForExit();
        return took;
    }
}
