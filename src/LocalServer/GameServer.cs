using Brambello.LocalServer.Computers;
using Brambello.LocalServer.Contests;
using Brambello.LocalServer.Friends;
using Brambello.LocalServer.Guilds;
using Brambello.LocalServer.Mailing;
using Brambello.LocalServer.Players;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Sync;
using Brambello.LocalServer.Web;

namespace Brambello.LocalServer;

/// <summary>
/// The game's server without any network: frames and web requests in, replies out.
/// Its threads play no run, so it asks none of the game's managers: all it needs is handed in.
/// </summary>
public sealed class GameServer
{
    public GameServer(Store store, ServerContent content, TimeProvider clock)
    {
        Store = store;
        Content = content;
        Clock = clock;
        Complaints = new(clock);
        Router = new(this);
        Site = new(this);
        Accounts = new(this);
        Identities = new(this);
        Logins = new(this);
        States = new(this);
        Claims = new(this);
        Logs = new(this);
        Mailbox = new(this);
        Friendships = new(this);
        Hearts = new(this);
        Guilds = new(this);
        Members = new(this);
        Invitations = new(this);
        Chat = new(this);
        Raids = new(this);
        Trophies = new(this, Board.Trophies);
        Computers = new(this);

        // Each feature registers its requests and joins in where it has to. Times must be right before any of them reads one.
        new WrongTimes(this).Serve();
        Logins.Serve();
        new AccountService(this).Serve();
        new SyncService(this).Serve();
        new MailService(this).Serve();
        new LoginGifts(this).Serve();
        new UserService(this).Serve();
        new CouponService(this).Serve();
        new Banners(this).Serve();
        new EventCalendar(this).Serve();
        new FriendService(this).Serve();
        new GuildService(this).Serve();
        new LeaderService(this).Serve();
        new ChatService(this).Serve();
        new RaidService(this).Serve();
        new ChallengeService(this).Serve();
        Computers.Serve();
    }

    public Store Store { get; }
    public ServerContent Content { get; }
    public TimeProvider Clock { get; }
    internal Complaints Complaints { get; }
    public RequestRouter Router { get; }
    public WebSite Site { get; }
    public Accounts Accounts { get; }
    public Identities Identities { get; }
    public Logins Logins { get; }
    public States States { get; }
    public Claims Claims { get; }
    public Logs Logs { get; }
    public Mailbox Mailbox { get; }
    public Friendships Friendships { get; }
    public FriendHearts Hearts { get; }
    public GuildRegister Guilds { get; }
    public Memberships Members { get; }
    public Invitations Invitations { get; }
    public GuildChat Chat { get; }
    public Raids Raids { get; }
    public Ranking Trophies { get; }
    public ComputerPlayers Computers { get; }

    /// <summary>The server's time in Unix seconds.</summary>
    public long Now => Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The running season of the challenge and the raid, by its end.</summary>
    public long Season => Content.Seasons.EndAt(Now);
}
