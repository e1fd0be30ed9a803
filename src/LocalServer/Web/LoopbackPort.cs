using System.Net;
using System.Net.Sockets;

namespace Brambello.LocalServer.Web;

/// <summary>An open port of this machine. Connections that come before a server has taken it over wait in its queue.</summary>
public sealed class LoopbackPort : IDisposable
{
    /// <param name="number">0 takes any free one.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    public LoopbackPort(int number = 0)
    {
        try
        {
            Socket.Bind(new IPEndPoint(IPAddress.Loopback, number));
            Socket.Listen();
        }
        catch (SocketException e)
        {
            Socket.Dispose();
            throw new IOException($"Port {number} can't be opened: {e.Message}", e);
        }

        Address = $"http://{Socket.LocalEndPoint}";
    }

    /// <summary>Like "http://127.0.0.1:40123".</summary>
    public string Address { get; }

    internal Socket Socket { get; } = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public void Dispose() => Socket.Dispose();
}
