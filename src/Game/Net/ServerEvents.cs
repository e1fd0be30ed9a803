using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

// What the server sends without being asked.

/// <summary>The server greets a new connection. It has no envelope.</summary>
public sealed class RSConnected : IPacked
{
    public string socketid = "";

    /// <summary>Where later connections are to go; empty for the same place.</summary>
    public string svrip = "";
    public int realport;
    public string strcypher = "";
    public long sessionKey;

    public void Pack(ref Packer p)
    {
        p.Value(ref socketid);
        p.Value(ref svrip);
        p.Value(ref realport);
        p.Value(ref strcypher);
        p.Value(ref sessionKey);
    }
}

/// <summary>Another device has taken the account.</summary>
public sealed class RSKickPacket : PacketBody
{
    public int reason;

    public override void Pack(ref Packer p) => p.Value(ref reason);
}
