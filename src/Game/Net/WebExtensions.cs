using System.Buffers;
using Brambello.Engine.Hosting;
using Brambello.Game.Account;
using Brambello.Game.Core.Packing;
using Brambello.Game.Core.Time;
using Brambello.Game.State;

namespace Brambello.Game.Net;

/// <summary>Serializes records for the network, and reads them back.</summary>
public static class WebExtensions
{
    public static byte[] ToSerialize(this IPacked record)
    {
        var bytes = new ArrayBufferWriter<byte>();
        Packer.Write(record, bytes, namesClasses: false);
        return bytes.WrittenSpan.ToArray();
    }

    /// <summary>Returns null when there are no bytes.</summary>
    /// <exception cref="MessagePack.MessagePackSerializationException">The bytes are no such record.</exception>
    public static T? ToDeserialize<T>(this byte[]? bytes) where T : class, IPacked, new() => bytes is { Length: > 0 } ? Packer.Read<T>(bytes) : null;

    /// <summary>Fills the envelope. It stays empty when the request needs a login and there is none.</summary>
    public static void SetRQPacketData<T>(this RQPacket<T> packet, T body, bool isCheckUserKey) where T : PacketBody, new()
    {
        if (!GameAccountManager.Instance.HasUserKey(out long userKey) && isCheckUserKey)
            return;

        packet.version = AppInfo.Instance.Version;
        packet.body = body;
        packet.syncId = CachingManager.Instance.GetCachingSID();
        packet.no = TimeManager.Instance.GetCurrentServerTimeMilliseconds;
        packet.ReSerialize(userKey);
    }
}
