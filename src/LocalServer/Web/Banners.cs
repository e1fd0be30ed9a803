using Brambello.Game.State.Records;

namespace Brambello.LocalServer.Web;

/// <summary>Tells each login the banners of the server's content. The game leaves out those whose time has not come or is over.</summary>
internal sealed class Banners(GameServer server)
{
    public void Serve() => server.Logins.Accepted += (_, reply) => reply.banners = [.. server.Content.ServerTable<BannerData>("banners.csv").Values];
}
