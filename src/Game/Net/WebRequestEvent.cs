namespace Brambello.Game.Net;

/// <summary>One request on its way through the queue.</summary>
/// <param name="url">Its path, which names it in the game and is never sent.</param>
/// <param name="callback">Reads the reply, applies it, and returns the outcome for the sender.</param>
internal sealed record WebRequestEvent(string url, Type packetType, Type replyType, byte[] packet, Func<byte[], RSCallBackData> callback)
{
    public Action<RSCallBackData>? responseCallBack { get; init; }

    /// <summary>Whether the sender has been told the outcome.</summary>
    public bool IsAnswered { get; private set; }

    /// <summary>Only the first outcome reaches the sender: a reply may still come after the time-out.</summary>
    public void Answer(RSCallBackData data)
    {
        if (IsAnswered)
            return;
        IsAnswered = true;
        responseCallBack?.Invoke(data);
    }
}
