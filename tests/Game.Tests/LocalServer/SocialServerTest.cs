using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.LocalServer;

namespace Brambello.Game.Tests.LocalServer;

/// <summary>A server and its visitors. The clock stands at 08:00 UTC, on the second day of a season.</summary>
public abstract class SocialServerTest : OnlineTest
{
    private int devices;

    protected GameServer Core => Server.Core;

    protected ContentsConfiguration Conf => Core.Content.ContentsConf;

    protected Visitor NewVisitor(string zone = "UTC") => new(Core, ++devices, zone);
}
