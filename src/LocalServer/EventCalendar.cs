using Brambello.Game.Events;
using Brambello.Game.State.Records;

namespace Brambello.LocalServer;

/// <summary>
/// Tells each login the live events of this week and the next three, since a game asks for no schedule between logins.
/// An event lasts from Monday to Monday by the player's own clock.
/// </summary>
internal sealed class EventCalendar(GameServer server)
{
    private const long Week = 7 * TimeSpan.SecondsPerDay;

    /// <summary>Monday, 5 January 1970, from which the weeks are numbered.</summary>
    private const long FirstMonday = 4 * TimeSpan.SecondsPerDay;

    private const int IdsPerWeek = 100;

    public void Serve() => server.Logins.Accepted += (_, reply) => reply.eventMasters = [.. Schedule(reply.timeGap)];

    private IEnumerable<EventMasterData> Schedule(long timeGap)
    {
        var calendar = server.Content.ServerTable<EventCalendarTable>(EventCalendarTable.File).Values;
        long thisWeek = (server.Now + timeGap - FirstMonday) / Week;
        for (long week = thisWeek; week < thisWeek + EventCalendarTable.WeeksInRound; week++)
        {
            foreach (var row in calendar.Where(row => row.week == week % EventCalendarTable.WeeksInRound))
                yield return Event(row, week, timeGap);
        }
    }

    /// <summary>Its id keys the player's progress: it is the same at every login and in every zone, and new whenever the kind returns.</summary>
    private static EventMasterData Event(EventCalendarTable row, long week, long timeGap)
    {
        long begin = FirstMonday + week * Week - timeGap;
        return new()
        {
            id = week * IdsPerWeek + (int)row.kind,
            name = row.kind.ToString(),
            widget = row.widget,
            param1 = row.param1,
            param2 = row.param2,
            begin = begin,
            end = begin + Week,
        };
    }
}
