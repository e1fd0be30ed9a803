using Brambello.Engine.Hosting;

namespace Brambello.LocalServer.Requests;

/// <summary>Warns of what peers do wrong, but not more than a hundred times an hour, or one hostile peer could fill the disk.</summary>
internal sealed class Complaints(TimeProvider clock)
{
    private const int MostAnHour = 100;

    private readonly Lock turn = new();
    private long hourBegan;
    private int count;

    public void Add(string text)
    {
        lock (turn)
        {
            if (clock.GetElapsedTime(hourBegan) >= TimeSpan.FromHours(1))
                (hourBegan, count) = (clock.GetTimestamp(), 0);
            if (++count > MostAnHour)
                return;
            if (count == MostAnHour)
                text += " (the last warning of this hour)";
        }

        Log.Warning(text);
    }
}
