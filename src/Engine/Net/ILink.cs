namespace Brambello.Engine.Net;

/// <summary>One connection that carries whole text frames in order. Disposing closes it, after what was sent has left.</summary>
public interface ILink : IDisposable
{
    /// <summary>False when it is closed.</summary>
    bool Send(string frame);

    /// <summary>Takes the next frame that has arrived. A null frame is the end, for whatever reason, a failed attempt to connect too; it comes once.</summary>
    bool TryReceive(out string? frame);
}
