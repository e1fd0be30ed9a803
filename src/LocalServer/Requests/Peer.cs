using System.Security.Cryptography;
using Brambello.Game.Account.Platforms;

namespace Brambello.LocalServer.Requests;

/// <summary>A login, which lives on the connection that it was made on.</summary>
/// <param name="Device">The hash of the device's id.</param>
/// <param name="Uid">With <paramref name="Type"/>, the identity that the login's reply named.</param>
/// <param name="IsJoin">The game was told that the account is new, so it may replace the whole state.</param>
public sealed record Session(string Id, long Account, byte[] Device, LoginType Type, string Uid, bool IsJoin);

/// <summary>A connected game. Who it is follows from its login on this connection, never from what a request claims.</summary>
public sealed class Peer
{
    internal Peer(Action<string> send, Action close)
    {
        Send = send;
        Close = close;
    }

    public string Id { get; } = RandomNumberGenerator.GetHexString(16);

    internal Action<string> Send { get; }

    internal Action Close { get; }

    internal Session? Session { get; set; }
}
