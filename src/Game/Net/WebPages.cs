using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Game.Core;

namespace Brambello.Game.Net;

/// <summary>Texts, settings and banners name the server's pages by a path, such as "/pages/terms": its port changes with each start.</summary>
public static class WebPages
{
    /// <summary>Puts the server's address before a path, and leaves anything else as it is.</summary>
    public static string Resolve(string addressOrPath) =>
        addressOrPath.StartsWith('/') ? Run.Get<GameConfiguration>()?.ServerURL + addressOrPath : addressOrPath;

    /// <summary>Opens it in the browser. False for what is no web address.</summary>
    public static bool Open(string? addressOrPath) => PlatformServices.Instance.Browser.Open(Resolve(addressOrPath ?? ""));
}
