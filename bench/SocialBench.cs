using Brambello.Engine.Hosting;
using Brambello.Engine.Net;
using Brambello.Game.Account;
using Brambello.Game.Account.Platforms;
using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Raids;
using Brambello.Game.Stage.Challenge;
using Brambello.LocalServer;
using Brambello.LocalServer.Storage;
using Brambello.LocalServer.Web;

namespace Brambello.Bench;

/// <summary>Whole requests, from frame to frame, against a file with 10,000 accounts in 400 guilds. The asker has a full list and the last rank.</summary>
internal sealed class SocialBench
{
    private const int Accounts = 10_000, GuildSize = 25, Friends = 45;
    private const long FirstKey = 1_000_000;

    private sealed class SetClock : TimeProvider
    {
        public long Now { get; set; } = 1_800_000_000;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeSeconds(Now);
    }

    private readonly SetClock clock = new();
    private readonly GameServer server;
    private readonly MemoryLink link;
    private readonly RSLoginPacketBody login;

    private SocialBench(Store store)
    {
        server = new(store, new(ContentFiles.FindFolder(), new AppInfo().Version), clock);
        link = new(server);
        login = Send<RSLoginPacketBody>(nameof(RQLoginPacket), new RQLoginPacket { loginType = (short)LoginType.DeviceID, udid = new('a', 32) });
        store.Change(Fill);
    }

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("brambello").FullName;
        using (var store = new Store(Path.Combine(folder, "store.db")))
            new SocialBench(store).Measure();
        Directory.Delete(folder, recursive: true);
    }

    private void Measure()
    {
        Measure("friend list", new RQFriendAllPacketBody());
        Measure("recommended friends", new RQFriendRecommendPacketBody());
        Measure("guild search", new RQGuildFindPacketBody { name = "guild 200" });
        Measure("recommended guilds", new RQGuildRecommendPacketBody());
        Measure("challenge ranking", new RQChallengeInfoBody());
        Measure("challenge ranks around one's own", new RQChallengeMyRankPacketBody());
        Measure("both raid rankings", new RQRaidRankListPacketBody());
        Measure("friend list, 10 minutes later", new RQFriendAllPacketBody(), secondsBefore: 600);
        Measure("challenge ranking, 10 minutes later", new RQChallengeInfoBody(), secondsBefore: 600);
        Measure("both raid rankings, 10 minutes later", new RQRaidRankListPacketBody(), secondsBefore: 600);
    }

    private void Measure<T>(string name, T body, long secondsBefore = 0) where T : PacketBody, new()
    {
        var request = new RQPacket<T> { userKey = login.userKey, sessionId = login.sessionId, body = body };
        Meter.Measure(name, () =>
        {
            clock.Now += secondsBefore;
            Send<PacketBody>(typeof(T).Name, request);
        }, times: 200);
    }

    private int Fill()
    {
        long guild = 0;
        for (int i = 0; i < Accounts; i++)
        {
            long key = FirstKey + i;
            server.Store.Run("INSERT INTO accounts (key, sync_id, last_time) VALUES (?1, ?1, ?2)", key, clock.Now - i);
            server.Accounts.SetName(key, $"Player {i}");
            if (i % GuildSize == 0)
                guild = server.Guilds.Found(key, $"Guild {i / GuildSize}", new() { Memo = "" });
            else
                server.Members.Apply(key, guild);
            for (int step = 1; step <= 10 && step <= i; step++)
                Befriend(key, key - step);
            if (i < Friends)
                Befriend(login.userKey, key);
            if (i % GuildSize == GuildSize - 1)
                server.Raids.BossesOf(guild, server.Season);
            server.Trophies.Set(key, server.Season, 1 + i % 15, clock.Now - i);
        }

        server.Members.Apply(login.userKey, guild);
        server.Trophies.Set(login.userKey, server.Season, points: 1, clock.Now);
        server.Raids.PlayerRanking.Set(login.userKey, server.Season, points: 1, clock.Now);
        return Accounts;
    }

    private void Befriend(long account, long other) =>
        server.Store.Run("INSERT INTO friends (account, other, time) VALUES (?1, ?2, 0), (?2, ?1, 0)", account, other);

    private T Send<T>(string name, IPacked request) where T : PacketBody, new()
    {
        link.Send(Frames.Write(name, request.ToSerialize()));
        string last = "";
        while (link.TryReceive(out string? frame))
            last = frame ?? "";
        var reply = Frames.Read(last) is var (_, text) ? Packer.Read<RSPacket<T>>(Convert.FromBase64String(text)) : null;
        return reply?.body ?? throw new InvalidOperationException($"{name} was refused.");
    }
}
