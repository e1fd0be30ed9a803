using Brambello.Engine.Hosting;
using Brambello.LocalServer;
using Brambello.LocalServer.Web;

namespace Brambello.App;

/// <summary>The server in the game's own process. Its port is open before it starts, so that the window needn't wait for it or share the machine.</summary>
internal sealed class OwnServer(LoopbackPort port, Func<LoopbackPort, RunningServer> start) : IDisposable
{
    private Task<RunningServer?>? running;

    public string Address => port.Address;

    /// <summary>The server itself. It is there once a request to <see cref="Address"/> has got its reply.</summary>
    public GameServer Game => running!.Result!.Game;

    /// <summary>Null on a machine that grants no port.</summary>
    public static OwnServer? Open(Func<LoopbackPort, RunningServer> start)
    {
        try
        {
            return new(new LoopbackPort(), start);
        }
        catch (IOException e)
        {
            Report(e);
            return null;
        }
    }

    public void Start() => running = Task.Run(TryToStart);

    public void Dispose()
    {
        running?.Result?.Dispose();
        port.Dispose();
    }

    private static void Report(Exception e) => Log.Print($"The game plays offline, for its server can't start: {e.Message}");

    private RunningServer? TryToStart()
    {
        try
        {
            return start(port);
        }
        catch (Exception e)
        {
            if (e is IOException or UnauthorizedAccessException)
                Report(e);
            else
                Log.Exception("The game plays offline, for its server fails to start.", e);
            port.Dispose();
            return null;
        }
    }
}
