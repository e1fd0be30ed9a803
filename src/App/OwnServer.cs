using Brambello.LocalServer;
using Brambello.LocalServer.Web;

namespace Brambello.App;

/// <summary>The server in the game's own process. Its port is open before it starts, so that the window needn't wait for it or share the machine.</summary>
internal sealed class OwnServer(Func<LoopbackPort, RunningServer> start) : IDisposable
{
    private readonly LoopbackPort port = new();
    private Task<RunningServer?>? running;

    public string Address => port.Address;

    /// <summary>For a game that has had an answer from <see cref="Address"/>.</summary>
    public GameServer Game => running!.Result!.Game;

    public void Start() => running = Task.Run(TryToStart);

    public void Dispose()
    {
        running?.Result?.Dispose();
        port.Dispose();
    }

    private RunningServer? TryToStart()
    {
        try
        {
            return start(port);
        }
        catch (Exception e)
        {
            Console.Error.WriteLine($"The game plays offline, for its server can't start: {e.Message}");
            port.Dispose();
            return null;
        }
    }
}
