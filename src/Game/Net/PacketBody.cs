using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

/// <summary>The content of a request or a reply. It is sent as a socket event with the name of its class.</summary>
public class PacketBody : IPacked
{
    public virtual string GetSig() => "";

    public virtual void Pack(ref Packer p) { }
}
