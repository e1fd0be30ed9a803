using System.Diagnostics;

namespace Brambello.Engine.Net;

/// <summary>Makes the game wait while a reply is on its way, so that a stepped clock can't outrun a real server.</summary>
public sealed class LockstepLink(ILink link) : ILink
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    /// <summary>The first reply is the event with which the server greets.</summary>
    private int openAnswers = 1;

    public bool Send(string frame)
    {
        if (!link.Send(frame))
            return false;

        if (frame == Frames.Ping || Frames.IsEvent(frame))
            openAnswers++;
        return true;
    }

    public bool TryReceive(out string? frame)
    {
        long begun = Stopwatch.GetTimestamp();
        while (!link.TryReceive(out frame))
        {
            if (Stopwatch.GetElapsedTime(begun) > patience)
                openAnswers = 0;
            if (openAnswers == 0)
                return false;
            Thread.Sleep(1);
        }

        if (frame is null)
            openAnswers = 0;
        else if (openAnswers > 0 && (frame == Frames.Pong || Frames.IsEvent(frame)))
            openAnswers--;
        return true;
    }

    public void Dispose() => link.Dispose();
}
