using System.Collections.Concurrent;
using System.Net;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Engine.Platform;
using Brambello.Game.Core;
using Brambello.LocalServer;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Web;

namespace Brambello.Game.Tests.Net;

/// <summary>The real server with the game's own content, in memory and without a port.</summary>
public sealed class TestServer(TimeProvider clock, string? patchFolder = null) : IDisposable
{
    public const string Address = "http://127.0.0.1:4000";

    private sealed class Web(TestServer server) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            WebFile? file = null;
            try
            {
                if (!server.IsDown)
                    file = server.Core.Site.Get(Address, Uri.UnescapeDataString(request.RequestUri!.AbsolutePath));
            }
            catch (Exception e)
            {
                server.webFaults.Enqueue(e);
            }

            HttpResponseMessage answer = file is null ? new(HttpStatusCode.NotFound) : new() { Content = new StreamContent(file.Content) };
            return Task.FromResult(answer);
        }
    }

    /// <summary>Web requests run on threads without a log, so their exceptions wait here for the end of the test.</summary>
    private readonly ConcurrentQueue<Exception> webFaults = [];

    /// <summary>The server itself: its store, accounts, mailbox and so on.</summary>
    public GameServer Core { get; private set; } = new(new(Store.InMemory), Content(patchFolder), clock);

    /// <summary>Refuses new connections and web requests.</summary>
    public bool IsDown { get; set; }

    /// <summary>The names of all requests that games have sent.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>Runs just before the server gets a request of that name, to let its link fail.</summary>
    public Action<TestLink, string>? OnRequest { get; set; }

    public static ServerContent Content(string? patchFolder = null)
    {
        string package = AppContext.BaseDirectory + "/content";
        return new(package, new AppInfo().Version) { PatchFolder = patchFolder ?? package };
    }

    /// <summary>Makes this the server of the present run, which has its configuration and has not connected yet.</summary>
    public void Attach(Action<TestLink>? onLink = null)
    {
        PlatformServices.Instance.Network = new DesktopNetwork { Server = new(Address) };
        Run.Get<GameConfiguration>()!.UseServer(Address);
        Transport.Instance.Web = new(new Web(this));
        Transport.Instance.OpenLink = _ =>
        {
            var link = new TestLink(IsDown ? null : new MemoryLink(Core), Note);
            onLink?.Invoke(link);
            return link;
        };
    }

    /// <summary>Lets the next request of that class meet a fault.</summary>
    public void Once<TRequest>(Action<TestLink> fault) => OnRequest = (link, name) =>
    {
        if (name != typeof(TRequest).Name)
            return;
        OnRequest = null;
        fault(link);
    };

    public int Count<TRequest>() => Requests.Count(static name => name == typeof(TRequest).Name);

    /// <summary>The server ends and begins again with an empty store.</summary>
    public void LoseStore()
    {
        Dispose();
        Core = new(new(Store.InMemory), Core.Content, clock);
    }

    public void Dispose()
    {
        Core.Router.DropAll();
        Core.Store.Dispose();
        Assert.Empty(webFaults);
    }

    private void Note(TestLink link, string request)
    {
        Requests.Add(request);
        OnRequest?.Invoke(link, request);
    }
}
