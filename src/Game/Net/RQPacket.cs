using Brambello.Game.Account;
using Brambello.Game.Core.Packing;

namespace Brambello.Game.Net;

/// <summary>Who sends a request, and from which state.</summary>
public class PacketBase : IPacked
{
    public long userKey;

    /// <summary>The device's time in unix milliseconds.</summary>
    public long no;
    public string version = "";
    public string? sessionId;
    public string sig = "";
    public long syncId;

    public virtual void ReSerialize(long userKey)
    {
        this.userKey = userKey;
        sessionId = GameAccountManager.Instance.GetSessionId();
    }

    public virtual void Pack(ref Packer p)
    {
        p.Value(ref userKey);
        p.Value(ref no);
        p.Value(ref version);
        p.TextOrNil(ref sessionId);
        p.Value(ref sig);
        p.Value(ref syncId);
    }
}

/// <summary>The envelope of a request.</summary>
public sealed class RQPacket<T> : PacketBase where T : PacketBody, new()
{
    public T? body;

    public override void ReSerialize(long userKey)
    {
        sig = body?.GetSig() ?? "";
        base.ReSerialize(userKey);
    }

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Record(ref body);
    }
}
