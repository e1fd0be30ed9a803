using Brambello.LocalServer.Requests;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;

namespace Brambello.LocalServer.Web;

/// <summary>Only so many connections are open at once. When all places are taken, the oldest without a login gives way to the next.</summary>
internal sealed class ConnectionLimit(int most, Complaints complaints)
{
    private sealed class Place(ConnectionContext connection)
    {
        public ConnectionContext Connection => connection;

        /// <summary>The game that talks over a socket; null for web requests.</summary>
        public Peer? Peer { get; set; }
    }

    /// <summary>The oldest comes first.</summary>
    private readonly List<Place> places = [];

    /// <summary>Notes which peer talks over the connection of this request.</summary>
    public static void Name(HttpContext context, Peer peer) => context.Features.Get<Place>()?.Peer = peer;

    /// <summary>Stands in front of all that the server does with a connection.</summary>
    public ConnectionDelegate Guard(ConnectionDelegate next) => async connection =>
    {
        var place = new Place(connection);
        connection.Features.Set(place);
        if (!Take(place))
        {
            complaints.Add($"A connection is refused: {most} players are connected.");
            connection.Abort();
            return;
        }

        try
        {
            await next(connection);
        }
        finally
        {
            lock (places)
                places.Remove(place);
        }
    };

    private bool Take(Place place)
    {
        Place? leaving = null;
        lock (places)
        {
            if (places.Count >= most)
            {
                leaving = places.Find(static earlier => earlier.Peer?.Session is null);
                if (leaving is null)
                    return false;
                places.Remove(leaving);
            }

            places.Add(place);
        }

        if (leaving is null)
            return true;

        complaints.Add($"A connection without a login is closed: {most} are open, and another comes.");
        leaving.Connection.Abort();
        return true;
    }
}
