using Brambello.Engine.Net;

namespace Brambello.Game.Net;

/// <summary>The address of a game server, which is reached encrypted, or in plain text on this machine.</summary>
/// <param name="Web">The base of its web requests, without a slash at the end.</param>
public sealed record ServiceAddress(string Web)
{
    public Uri Socket => new($"ws{Web["http".Length..]}/socket.io/?EIO=4&transport=websocket");

    /// <summary>Reads "host[:port]", which may begin with "https://" or "http://". Null for anything else, and for plain text to another machine.</summary>
    public static ServiceAddress? Parse(string service) =>
        Uri.TryCreate(service.Contains("://") ? service : "http://" + service, UriKind.Absolute, out var uri)
        && uri is { Scheme: "http" or "https", PathAndQuery: "/", UserInfo: "" } && Transport.IsPrivate(uri)
            ? new(uri.GetLeftPart(UriPartial.Authority))
            : null;

    /// <summary>Another place that is reached in the same way; null where that isn't allowed.</summary>
    public ServiceAddress? MovedTo(string host, int port) => Parse($"{new Uri(Web).Scheme}://{host}:{port}");
}
