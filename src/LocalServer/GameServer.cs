using Brambello.LocalServer.Mailing;
using Brambello.LocalServer.Players;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Sync;
using Brambello.LocalServer.Web;

namespace Brambello.LocalServer;

/// <summary>
/// The game's server without any network: frames and web requests in, answers out.
/// Its threads play no run, so it asks none of the game's managers: all it needs is handed in.
/// </summary>
public sealed class GameServer
{
    public GameServer(Store store, ServerContent content, TimeProvider clock)
    {
        Store = store;
        Content = content;
        Clock = clock;
        Door = new(this);
        Site = new(this);
        Accounts = new(this);
        Identities = new(this);
        Logins = new(this);
        States = new(this);
        Claims = new(this);
        Logs = new(this);
        Mailbox = new(this);

        // Each feature registers its requests and joins in where it has to.
        Logins.Serve();
        new AccountService(this).Serve();
        new SyncService(this).Serve();
        new MailService(this).Serve();
        new LoginGifts(this).Serve();
        new UserService(this).Serve();
        new CouponService(this).Serve();
        new Banners(this).Serve();
    }

    public Store Store { get; }
    public ServerContent Content { get; }
    public TimeProvider Clock { get; }
    public Door Door { get; }
    public WebSite Site { get; }
    public Accounts Accounts { get; }
    public Identities Identities { get; }
    public Logins Logins { get; }
    public States States { get; }
    public Claims Claims { get; }
    public Logs Logs { get; }
    public Mailbox Mailbox { get; }

    /// <summary>Unix seconds.</summary>
    public long Now => Clock.GetUtcNow().ToUnixTimeSeconds();
}
