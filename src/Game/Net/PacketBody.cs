using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

/// <summary>What a request or a reply says. It travels as an event that is named like its class.</summary>
public class PacketBody : IPacked
{
    public virtual string GetSig() => "";

    public virtual void Pack(ref Packer p) { }
}
