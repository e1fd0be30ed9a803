namespace Brambello.Game.Core;

/// <summary>The player's time zone as the saved game keeps it; an empty id means that none was set yet.</summary>
/// <param name="OffsetSeconds">How far it is ahead of UTC.</param>
/// <param name="ChangedAt">When it was set, by its own clock, in unix seconds.</param>
public sealed record PlayerTimeZone(string Id, int OffsetSeconds, long ChangedAt)
{
    public PlayerTimeZone() : this("", 0, 0)
    {
    }
}
