using Brambello.Engine.Net;

namespace Brambello.Game.Tests.Net;

/// <summary>A connection that fails as a WebSocket can: it stalls or breaks, but never loses, doubles or swaps a single frame.</summary>
public sealed class TestLink(ILink? link, Action<TestLink, string> onRequest) : ILink
{
    private readonly Queue<string> injected = new();
    private bool hasEnded, cutsAfterRequest;

    /// <summary>Holds back what the server sends.</summary>
    public bool IsStalled { get; set; }

    /// <summary>Changes each frame that the server sends.</summary>
    public Func<string, string>? Garble { get; set; }

    public bool IsCut => link is null;

    /// <summary>Breaks the link; what was on its way is lost.</summary>
    public void Cut()
    {
        link?.Dispose();
        link = null;
    }

    /// <summary>The server still handles the next request, and its reply is lost.</summary>
    public void LoseReply() => cutsAfterRequest = true;

    /// <summary>Hands the game a frame as if the server had sent it.</summary>
    public void Inject(string frame) => injected.Enqueue(frame);

    public bool Send(string frame)
    {
        if (Frames.Read(frame) is not var (name, _))
            return link?.Send(frame) ?? true;

        onRequest(this, name);
        link?.Send(frame);
        if (cutsAfterRequest)
            Cut();
        return true;
    }

    public bool TryReceive(out string? frame)
    {
        if (injected.TryDequeue(out frame))
            return true;
        if (link is null)
            return !hasEnded && (hasEnded = true);
        if (IsStalled || !link.TryReceive(out frame))
            return false;

        if (frame is not null && Garble is not null)
            frame = Garble(frame);
        return true;
    }

    public void Dispose() => Cut();
}
