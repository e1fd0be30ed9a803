namespace Brambello.Game.Net;

/// <summary>The outcome of a request, as its sender's callback gets it.</summary>
/// <param name="code">A <see cref="ResponseError"/>, or <see cref="NoReply"/>.</param>
public readonly record struct RSCallBackData(bool success, int code, long syncId = 0, PacketBody? body = null)
{
    public const int NoReply = -1;

    /// <summary>No reply came.</summary>
    public static RSCallBackData GetCallBackData() => new(success: false, NoReply);

    /// <summary>A success, whatever the reply's code.</summary>
    public static RSCallBackData OnResponse<T>(RSPacket<T> reply) where T : PacketBody, new() => new(success: true, reply.code, reply.GetSyncId(), reply.body);

    /// <summary>The usual outcome: a success for a good reply, else a failure with nothing but the code.</summary>
    public static RSCallBackData Of<T>(RSPacket<T> reply) where T : PacketBody, new() => reply.IsError() ? new(success: false, reply.code) : OnResponse(reply);

    public T? GetBody<T>() where T : PacketBody => body as T;

    /// <summary>The game doesn't use it yet.</summary>
    public bool IsNetError() => code == NoReply || body is null;
}
