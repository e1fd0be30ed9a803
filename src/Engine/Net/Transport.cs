using Brambello.Engine.Hosting;

namespace Brambello.Engine.Net;

/// <summary>How the run reaches servers: over the network, unless a host or test connects it to one in memory.</summary>
public sealed class Transport
{
    public static Transport Instance => Run.Of<Transport>();

    public Func<Uri, ILink> OpenLink { get; set; } = static address => new WebSocketLink(address);

    /// <summary>Handles web requests in place of the network, on any thread.</summary>
    public HttpMessageInvoker? Web { get; set; }

    /// <summary>Whether nobody else can listen: the address is encrypted, or it never leaves this machine.</summary>
    public static bool IsPrivate(Uri address) => address.Scheme is "https" or "wss" || (address.Scheme is "http" or "ws" && address.IsLoopback);
}
