using System.Runtime.InteropServices;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Platform;
using Brambello.Engine.Time;
using Brambello.Game.Flow;
using Brambello.LocalServer;
using Brambello.LocalServer.Web;

namespace Brambello.App;

/// <summary>The server that a game plays with: one that it joins, or its own, which starts while the window opens.</summary>
internal sealed class ServerChoice(Arguments arguments) : IDisposable
{
    private readonly Task<RunningServer>? own = arguments is { Server: null, ToolScene: null } ? StartOwn(arguments, "server", port: 0) : null;

    /// <summary>Runs a server without a game until the process is told to end. Its store is not that of a game beside it.</summary>
    public static void Serve(Arguments arguments, int port)
    {
        using var ended = new ManualResetEventSlim();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var server = StartOwn(arguments, "served", port).GetAwaiter().GetResult();
        Console.WriteLine($"Games join with --server {new Uri(server.Address).Authority}");
        ended.Wait();

        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            ended.Set();
        }
    }

    /// <summary>Tells the game where its server is. Without one it plays offline.</summary>
    public void Connect()
    {
        bool isStepped = arguments.Script is not null;
        if (arguments.Server is { } joined)
        {
            Use(joined.Web);
            if (isStepped) Transport.Instance.OpenLink = static address => new LockstepLink(new WebSocketLink(address));
        }
        else if (WaitForOwn() is { } server)
        {
            Use(server.Address);
            if (isStepped) Transport.Instance.OpenLink = _ => new MemoryLink(server.Game);
        }
    }

    public void Dispose()
    {
        if (own is { IsCompletedSuccessfully: true }) own.Result.Dispose();
    }

    private static Task<RunningServer> StartOwn(Arguments arguments, string storeFolder, int port)
    {
        var roots = Run.Of<FileRoots>();
        string version = AppInfo.Instance.Version;
        var clock = DeviceClock.Shared;
        return Task.Run(() =>
        {
            var content = new ServerContent(arguments.ContentFolder ?? roots.PackageAssets, version);
            return new RunningServer($"{roots.Persistent}/{storeFolder}", content, clock, port);
        });
    }

    private static void Use(string address)
    {
        PlatformServices.Instance.Network = new DesktopNetwork { Server = new(address) };
        GameSceneManager.Instance.Configuration?.UseServer(address);
    }

    private RunningServer? WaitForOwn()
    {
        try
        {
            return own?.GetAwaiter().GetResult();
        }
        catch (Exception e)
        {
            Log.Warning($"The game plays offline, for its server can't start: {e.Message}");
            return null;
        }
    }
}
