using System.Threading.Channels;
using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Brambello.LocalServer.Web;

/// <summary>Lets games reach a server over loopback. Other machines come through a tunnel or a proxy.</summary>
public sealed class WebHost : IDisposable
{
    private const int MostConnections = 256, MostWaitingFrames = 16;

    private static readonly TimeSpan keepAlive = TimeSpan.FromSeconds(15);

    private readonly CancellationTokenSource stopped = new();
    private readonly ConnectionLimit connections;
    private readonly WebApplication web;
    private readonly GameServer server;

    public WebHost(GameServer server, LoopbackPort port)
    {
        this.server = server;
        connections = new(MostConnections, server.Complaints);
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseSockets(sockets => sockets.CreateBoundListenSocket = _ => port.Socket).ConfigureKestrel(kestrel =>
            kestrel.Listen(port.Socket.LocalEndPoint!, listen => listen.Use(connections.Guard)));
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        web = builder.Build();

        // The socket's own pings find a game that is gone. One that is minimised runs no frames, but still answers them.
        web.UseWebSockets(new() { KeepAliveInterval = keepAlive, KeepAliveTimeout = keepAlive });
        web.Run(TryToAnswer);
        web.Start();
    }

    public void Dispose()
    {
        stopped.Cancel();
        ((IDisposable)web).Dispose();
    }

    private async Task TryToAnswer(HttpContext context)
    {
        try
        {
            await Answer(context);
        }
        catch (Exception e) when (e is not BadHttpRequestException && !context.RequestAborted.IsCancellationRequested)
        {
            Log.Exception($"The server fails to answer {context.Request.Path.ToUriComponent()}.", e);
            if (!context.Response.HasStarted)
                context.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    private async Task Answer(HttpContext context)
    {
        var request = context.Request;

        // Browsers name the page that asks, and games don't.
        if (request.Headers.Origin.Count > 0)
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
        else if (request.Path == "/socket.io/" && context.WebSockets.IsWebSocketRequest)
            await Talk(context);
        else if (HttpMethods.IsGet(request.Method) && server.Site.Get(SiteOf(request), request.Path.Value ?? "") is { } file)
            await Send(context, file);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    private static string SiteOf(HttpRequest request) => $"{(request.Headers["X-Forwarded-Proto"] == "https" ? "https" : "http")}://{request.Host}";

    private static async Task Send(HttpContext context, WebFile file)
    {
        await using var content = file.Content;
        context.Response.ContentType = file.Type;
        context.Response.ContentLength = content.Length;
        await content.CopyToAsync(context.Response.Body, context.RequestAborted);
    }

    private async Task Talk(HttpContext context)
    {
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        var outgoing = Channel.CreateBounded<string>(MostWaitingFrames);
        var peer = server.Router.Connect(Post, () => outgoing.Writer.TryComplete());
        ConnectionLimit.Name(context, peer);
        try
        {
            await WebSocketFrames.Carry(socket, outgoing, frame => server.Router.Receive(peer, frame), server.Complaints.Add, stopped.Token);
        }
        finally
        {
            server.Router.Disconnect(peer);
        }

        // A game that asks and never reads is cut off.
        void Post(string frame)
        {
            if (!outgoing.Writer.TryWrite(frame))
                context.Abort();
        }
    }

    /// <summary>The game decides when the process ends; by itself the server would take the signals for that.</summary>
    private sealed class Guest : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
