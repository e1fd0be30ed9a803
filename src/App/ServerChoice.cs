using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Platform;
using Brambello.Engine.Time;
using Brambello.Game.Flow;
using Brambello.LocalServer;
using Brambello.LocalServer.Web;

namespace Brambello.App;

/// <summary>The server that a game plays with: one that it joins, or its own.</summary>
internal sealed class ServerChoice(Arguments arguments) : IDisposable
{
    private OwnServer? own;

    /// <summary>Runs a server without a game until the process is told to end. Its store is not that of a game beside it.</summary>
    public static void Serve(Arguments arguments, int port)
    {
        EndSignal.Listen();
        using var server = Starter(arguments, "served")(new(port));
        Console.WriteLine($"Games join with --server {new Uri(server.Address).Authority}");
        EndSignal.Wait();
    }

    /// <summary>Tells the game where its server is. Without one it plays offline.</summary>
    public void Connect()
    {
        bool isStepped = arguments.Script is not null;
        if (arguments.Server is { } joined)
        {
            Use(joined.Web);
            if (isStepped)
                Transport.Instance.OpenLink = static address => new LockstepLink(new WebSocketLink(address));
        }
        else if (arguments.ToolScene is null)
        {
            own = OwnServer.Open(Starter(arguments, "server"));
            if (own is null)
                return;

            Use(own.Address);
            if (isStepped)
                Transport.Instance.OpenLink = _ => new MemoryLink(own.Game);
        }
    }

    /// <summary>Starts the game's own server. Requests that were sent to it before have waited.</summary>
    public void StartOwn() => own?.Start();

    public void Dispose() => own?.Dispose();

    /// <summary>What starts a server on a port. Any thread may call it, for it asks the run for nothing more.</summary>
    private static Func<LoopbackPort, RunningServer> Starter(Arguments arguments, string storeFolder)
    {
        var roots = Run.Of<FileRoots>();
        string version = AppInfo.Instance.Version;
        var clock = DeviceClock.Shared;
        return port => new($"{roots.Persistent}/{storeFolder}", new(arguments.ContentFolder ?? roots.PackageAssets, version), clock, port);
    }

    private static void Use(string address)
    {
        PlatformServices.Instance.Network = new DesktopNetwork { Server = new(address) };
        GameSceneManager.Instance.Configuration?.UseServer(address);
    }
}
