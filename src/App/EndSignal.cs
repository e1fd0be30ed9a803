using System.Runtime.InteropServices;

namespace Brambello.App;

/// <summary>Hears when the process is told to end, as by Ctrl+C or when the machine shuts down. A second signal ends it at once.</summary>
internal sealed class EndSignal : IDisposable
{
    private readonly ManualResetEventSlim given = new();
    private readonly PosixSignalRegistration[] signals;

    public EndSignal() =>
        signals = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, Take));

    public bool IsGiven => given.IsSet;

    public void Wait() => given.Wait();

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        given.Dispose();
    }

    private void Take(PosixSignalContext signal)
    {
        signal.Cancel = !IsGiven;
        given.Set();
    }
}
