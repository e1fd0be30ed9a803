using System.Diagnostics.CodeAnalysis;
using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

/// <summary>How a request ended on the server.</summary>
public class RSPacketBase : IPacked
{
    /// <summary>A <see cref="ResponseError"/>.</summary>
    public int code;

    /// <summary>The sync id of the server's copy in decimal digits; it may be empty.</summary>
    public string syncId = "";

    public long GetSyncId() => syncId.ToLong();

    public virtual void Pack(ref Packer p)
    {
        p.Value(ref code);
        p.Value(ref syncId);
    }
}

/// <summary>The envelope of a reply.</summary>
public sealed class RSPacket<T> : RSPacketBase where T : PacketBody, new()
{
    public T? body;

    [MemberNotNullWhen(false, nameof(body))]
    public bool IsError() => code != 0 || body is null;

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Record(ref body);
    }
}
