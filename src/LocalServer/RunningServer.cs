using Brambello.Engine.Files;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Web;

namespace Brambello.LocalServer;

/// <summary>A game server with its store on disk and its port open.</summary>
public sealed class RunningServer : IDisposable
{
    private readonly LoopbackPort port;
    private readonly WebHost host;

    /// <param name="folder">Where its store lies.</param>
    /// <param name="port">It is the server's from now on, and closed with it.</param>
    /// <exception cref="IOException">The store can't be had.</exception>
    public RunningServer(string folder, ServerContent content, TimeProvider clock, LoopbackPort port)
    {
        this.port = port;
        Store? store = null;
        try
        {
            PrivateFolder.Create(folder);
            store = StoreFile.Open(folder + "/store.db");
            Game = new(store, content, clock);
            host = new(Game, port);
        }
        catch
        {
            store?.Dispose();
            port.Dispose();
            throw;
        }
    }

    public GameServer Game { get; }

    /// <inheritdoc cref="LoopbackPort.Address"/>
    public string Address => port.Address;

    public void Dispose()
    {
        host.Dispose();
        port.Dispose();
        Game.Router.DropAll();
        Game.Store.Dispose();
    }
}
