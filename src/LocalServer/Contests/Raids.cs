using Brambello.Game.Social.Raids;
using Brambello.Game.Tables;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Contests;

/// <summary>The game has no raid battle, so every guild gets the same three bosses each season. The numbers are in the store.</summary>
public enum BossKind
{
    /// <summary>The season's own boss, which stays to its end.</summary>
    Running = 0,

    /// <summary>One that the guild has beaten. It counts as every member's win, and brings the season's reward.</summary>
    Beaten = 1,

    /// <summary>One that came and went without any person's part in it.</summary>
    Missed = 2,
}

public sealed record Boss(long Key, long Guild, long Season, BossKind Kind, RaidLevelTable Level, int Damage, string Summoner)
{
    public int HpLeft => Math.Max(Level.bossHP - Damage, 0);
}

/// <summary>The guilds' bosses and the damage done to them. Damage counts as points, for the player and for the guild.</summary>
public sealed class Raids(GameServer server)
{
    public Ranking PlayerRanking { get; } = new(server, Board.RaidPlayers);

    public Ranking GuildRanking { get; } = new(server, Board.RaidGuilds);

    private Store Store => server.Store;

    /// <summary>A guild's bosses of a season in the order of their kinds. They appear when they are first asked for.</summary>
    public List<Boss> BossesOf(long guild, long season)
    {
        if (Stored(guild, season) is [_, ..] bosses)
            return bosses;

        long[] members = [.. server.Members.In(guild).Select(static member => member.Account)];
        foreach (var kind in Enum.GetValues<BossKind>())
        {
            long summoner = members[(server.Content.Seasons.NumberAt(season) + (int)kind) % members.Length];
            Store.Run("INSERT INTO bosses (guild, season, kind, summoner) VALUES (?1, ?2, ?3, ?4)", guild, season, kind, summoner);
        }

        // The more members, the stronger the boss that they have beaten, or a guild would do best without people.
        var levels = InOrder<RaidLevelTable>("raidLv.csv");
        int strength = Math.Min((members.Length - 1) * levels.Length / server.Content.ContentsConf.teamMemberLimit, levels.Length - 1);
        Defeat(Stored(guild, season)[(int)BossKind.Beaten] with { Level = levels[strength] }, members);
        return Stored(guild, season);
    }

    /// <summary>The boss table's rows take turns, season by season.</summary>
    public RaidBossTable RowOf(long season, BossKind kind)
    {
        var rows = InOrder<RaidBossTable>("raidBoss.csv");
        return rows[(server.Content.Seasons.NumberAt(season) + 2 * (int)kind) % rows.Length];
    }

    /// <summary>The entries add up to the boss's damage. That of a player who has withdrawn stays, without a name.</summary>
    public List<RaidBossLogData> LogOf(long boss) => Store.List(
        static row => new RaidBossLogData
        {
            userKey = row.GetInt64(0),
            userName = row.GetString(1),
            charId = row.GetInt32(2),
            damage = row.GetInt32(3),
            battlecnt = row.GetInt32(4),
        },
        """
        SELECT iif(a.has_left, 0, a.key), ifnull(a.name, '-'), a.avatar, d.amount, d.battles
        FROM damage d JOIN accounts a ON a.key = d.account WHERE d.boss = ?1 ORDER BY d.amount DESC
        """, boss);

    /// <summary>Null for a boss that is not that guild's.</summary>
    public Boss? Find(long guild, long key) =>
        Stored(guild, Store.Ask<long>("SELECT season FROM bosses WHERE key = ?1", key)).Find(boss => boss.Key == key);

    /// <param name="damage">No more than the boss has left.</param>
    public void Hit(Boss boss, long account, int damage, int battles)
    {
        if (damage <= 0)
            return;

        Store.Run("INSERT INTO damage VALUES (?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE SET amount = amount + ?3, battles = battles + ?4",
            boss.Key, account, damage, battles);
        PlayerRanking.Add(account, boss.Season, damage);
        GuildRanking.Add(boss.Guild, boss.Season, damage);
    }

    /// <summary>Shares all of a boss's health out among the members, more to those who have won more stages.</summary>
    private void Defeat(Boss boss, long[] members)
    {
        long[] weights = [.. members.Select(member => server.Accounts.Get(member).Level + 1L)];
        long weightLeft = weights.Sum();
        int hpLeft = boss.HpLeft;
        foreach (var (member, weight) in members.Zip(weights))
        {
            int damage = (int)(hpLeft * weight / weightLeft);
            Hit(boss, member, damage, battles: 1);
            hpLeft -= damage;
            weightLeft -= weight;
        }
    }

    private List<Boss> Stored(long guild, long season) => Store.List(
        row => new Boss(row.GetInt64(0), guild, season, (BossKind)row.GetInt32(1),
            LevelOf((BossKind)row.GetInt32(1), damage: row.GetInt32(2)), row.GetInt32(2), row.GetString(3)),
        """
        SELECT b.key, b.kind, (SELECT ifnull(sum(amount), 0) FROM damage WHERE boss = b.key), ifnull(a.name, '')
        FROM bosses b JOIN accounts a ON a.key = b.summoner WHERE b.guild = ?1 AND b.season = ?2 ORDER BY b.kind
        """, guild, season);

    /// <summary>A beaten boss has lost all its health, which tells its level.</summary>
    private RaidLevelTable LevelOf(BossKind kind, int damage)
    {
        var levels = InOrder<RaidLevelTable>("raidLv.csv");
        return kind switch
        {
            BossKind.Beaten => levels.LastOrDefault(level => level.bossHP <= damage, levels[0]),
            BossKind.Missed => levels[levels.Length / 2],
            _ => levels[^1],
        };
    }

    private T[] InOrder<T>(string table) => [.. server.Content.Table<T>(table).OrderBy(static row => row.Key).Select(static row => row.Value)];
}
