using System.Net;
using Brambello.Engine.Files;
using Brambello.Game.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Brambello.LocalServer;

/// <summary>Serves packed content to games on this machine: archives below "aos", clips below "video" and their version.</summary>
public sealed class ContentServer : IDisposable
{
    private readonly WebApplication web;

    private ContentServer(WebApplication web) => this.web = web;

    /// <summary>What the server information names as the place of the content.</summary>
    public string Address => web.Urls.First() + "/";

    /// <param name="folder">The folder that the content builder packs into.</param>
    /// <param name="port">0 takes any free one.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    public static ContentServer Start(string folder, int port = 0)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, port));
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        var web = builder.Build();
        web.Run(context => Answer(context, folder));
        web.Start();
        return new(web);
    }

    public void Dispose() => ((IDisposable)web).Dispose();

    private static Task Answer(HttpContext context, string folder)
    {
        var (kind, name) = context.Request.Path.Value?.Split('/') switch
        {
            ["", "aos", var archive] => (ResourceUtils.BUILT_ASSETS_DIR, archive),
            ["", "video", _, var clip] => (ResourceUtils.BUILT_VIDEO_DIR, clip),
            _ => ("", ""),
        };
        var file = new FileInfo($"{folder}/{kind}/{name}");
        if (!HttpMethods.IsGet(context.Request.Method) || !FileRoots.IsPlainName(name) || !file.Exists)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return Task.CompletedTask;
        }
        context.Response.ContentLength = file.Length;
        return context.Response.SendFileAsync(file.FullName);
    }

    /// <summary>The game decides when the process ends; by itself the server would take the signals for that.</summary>
    private sealed class Guest : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
