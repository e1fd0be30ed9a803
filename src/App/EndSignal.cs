using System.Runtime.InteropServices;

namespace Brambello.App;

/// <summary>
/// Hears when the process is told to end, as by Ctrl+C or when the machine shuts down. A second signal ends it at once, but hang-ups don't count:
/// a terminal that is closed sends two, one by its shell and one when that has ended, and at a logout the machine's own signal follows them.
/// </summary>
internal static class EndSignal
{
    private static readonly ManualResetEventSlim given = new();
    private static PosixSignalRegistration[]? signals;
    private static bool isTold;

    public static bool IsGiven => given.IsSet;

    /// <summary>Begins to hear, and goes on until the process has ended: the second hang-up may come while the game closes.</summary>
    public static void Listen() => signals ??= Array.ConvertAll(
        [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], static signal => PosixSignalRegistration.Create(signal, Take));

    public static void Wait() => given.Wait();

    private static void Take(PosixSignalContext signal)
    {
        bool isHangUp = signal.Signal == PosixSignal.SIGHUP;
        signal.Cancel = isHangUp || !isTold;
        isTold |= !isHangUp;
        given.Set();
    }
}
