using Brambello.Engine.Files;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Web;

namespace Brambello.LocalServer;

/// <summary>A game server with its store on disk and its port open.</summary>
public sealed class RunningServer : IDisposable
{
    private readonly WebHost host;

    /// <param name="folder">Where its store lies.</param>
    /// <param name="port">0 takes any free one.</param>
    /// <exception cref="IOException">The store or the port can't be had.</exception>
    public RunningServer(string folder, ServerContent content, TimeProvider clock, int port = 0)
    {
        PrivateFolder.Create(folder);
        var store = new Store(folder + "/store.db");
        try
        {
            Game = new(store, content, clock);
            host = new(Game, port);
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    public GameServer Game { get; }

    /// <inheritdoc cref="WebHost.Address"/>
    public string Address => host.Address;

    public void Dispose()
    {
        host.Dispose();
        Game.Door.DropAll();
        Game.Store.Dispose();
    }
}
