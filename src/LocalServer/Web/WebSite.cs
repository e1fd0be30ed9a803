using System.Globalization;
using System.Text;
using Brambello.Engine.Files;
using Brambello.Game.Core;
using Brambello.Game.Net;

namespace Brambello.LocalServer.Web;

/// <summary>The response to a web request. Whoever gets it disposes the stream.</summary>
public sealed record WebFile(Stream Content, string Type = "application/octet-stream")
{
    public static WebFile Of(byte[] bytes, string type) => new(new MemoryStream(bytes), type);
}

/// <summary>Serves the web requests, on many threads at once and without touching the store.</summary>
public sealed class WebSite(GameServer server)
{
    private static readonly string[] environments = ["develop", "alpha", "beta", "qa", "production"];

    /// <summary>Null when there is no such thing.</summary>
    /// <param name="site">The address by which the server was asked, like "http://127.0.0.1:4000". Behind a proxy it is not the one that it listens on.</param>
    public WebFile? Get(string site, string path) => path.Split('/') switch
    {
        ["", "time"] => WebFile.Of(Encoding.ASCII.GetBytes(server.Now.ToString(CultureInfo.InvariantCulture)), "text/plain"),
        ["", var name] when environments.Contains(name) => WebFile.Of(Describe(site).ToSerialize(), "application/msgpack"),
        ["", "aos", var archive] => PatchFile(ResourceUtils.BUILT_ASSETS_DIR, archive),
        ["", "video", _, var clip] => PatchFile(ResourceUtils.BUILT_VIDEO_DIR, clip),
        ["", "repo_production", "img", var name] when server.Content.ServerFile($"img/{name}") is { } picture => WebFile.Of(picture, "image/png"),
        ["", "pages", ..] when server.Content.ServerFile($"{path[1..]}.txt") is { } text => Pages.Render(text),
        _ => null,
    };

    private DomainInfo Describe(string site)
    {
        var settings = server.Content.Settings;
        bool isDown = settings.beginDown <= server.Now && server.Now < settings.endDown;
        return new()
        {
            state = isDown ? 0 : 1,
            timeout = settings.requestTimeOut,
            beginDown = settings.beginDown,
            endDown = settings.endDown,
            service = site.Replace("http://", ""),
            resource = site,
            versions = [new() { version = server.Content.Version, resource = site }],
        };
    }

    private WebFile? PatchFile(string kind, string name)
    {
        string file = $"{server.Content.PatchFolder}/{kind}/{name}";
        return FileRoots.IsPlainName(name) && File.Exists(file) ? new(File.OpenRead(file)) : null;
    }
}
