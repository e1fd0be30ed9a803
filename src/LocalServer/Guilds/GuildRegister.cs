using System.Data;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.LocalServer.Contests;
using Brambello.LocalServer.Players;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Guilds;

/// <summary>What a leader may set, but for the name and the notice.</summary>
public readonly record struct GuildSettings(string Memo, int Badge, int JoinLevel, short JoinType, short Language);

/// <summary>The guilds themselves; who is in them is a matter of <see cref="Memberships"/>. Whether a caller may change one is not asked here.</summary>
public sealed class GuildRegister(GameServer server)
{
    private const int MostRecommended = 30;

    private const string MemberCount = "(SELECT count(*) FROM members WHERE guild = g.id AND is_applicant = 0)";

    /// <summary>?1 and ?2 name the ranking and the season of the points.</summary>
    private const string Select = $"""
        SELECT g.id, g.name, g.leader, a.name, g.memo, g.notice, g.badge, g.join_level, g.join_type, g.language, {MemberCount}, ifnull(s.points, 0)
        FROM guilds g JOIN accounts a ON a.key = g.leader LEFT JOIN scores s ON s.board = ?1 AND s.owner = g.id AND s.season = ?2
        """;

    private Store Store => server.Store;

    public GuildData? Find(long id) => Store.List(Read, $"{Select} WHERE g.id = ?3", Board.RaidGuilds, server.Season, id).SingleOrDefault();

    /// <exception cref="Refusal">It is gone.</exception>
    public GuildData Get(long id) => Find(id) ?? throw new Refusal(ResponseError.GUILD_UNAVAILABLE);

    /// <summary>0 when no guild is called so.</summary>
    public long IdOfName(string name) => Store.Ask<long>("SELECT id FROM guilds WHERE folded = ?1", Accounts.Fold(name));

    /// <summary>Guilds that have room; of more than a list holds, a random choice.</summary>
    public List<GuildData> Recommended() => Store.List(Read,
        $"{Select} WHERE g.id IN (SELECT id FROM guilds g WHERE {MemberCount} < ?3 ORDER BY random() LIMIT ?4) ORDER BY g.id",
        Board.RaidGuilds, server.Season, server.Content.ContentsConf.teamMemberLimit, MostRecommended);

    /// <returns>The new guild's id.</returns>
    public long Found(long leader, string name, GuildSettings settings)
    {
        server.Members.CheckFree(leader);
        name = FreeName(name);
        long id = Store.Ask<long>("INSERT INTO guilds (name, folded, leader) VALUES (?1, ?2, ?3) RETURNING id", name, Accounts.Fold(name), leader);
        Set(id, settings);
        server.Members.Admit(id, leader);
        return id;
    }

    public void Set(long id, GuildSettings settings) =>
        Store.Run("UPDATE guilds SET memo = ?2, badge = ?3, join_level = ?4, join_type = ?5, language = ?6 WHERE id = ?1",
            id, GuildWords.Line(settings.Memo), settings.Badge, settings.JoinLevel, settings.JoinType > 0 ? 1 : 0, settings.Language);

    /// <returns>The name as it is kept.</returns>
    public string Rename(long id, string name)
    {
        name = FreeName(name);
        Store.Run("UPDATE guilds SET name = ?2, folded = ?3 WHERE id = ?1", id, name, Accounts.Fold(name));
        return name;
    }

    /// <returns>The notice as it is kept.</returns>
    public string SetNotice(long id, string notice)
    {
        notice = GuildWords.Line(notice);
        Store.Run("UPDATE guilds SET notice = ?2 WHERE id = ?1", id, notice);
        return notice;
    }

    public void SetLeader(long id, long leader) => Store.Run("UPDATE guilds SET leader = ?2 WHERE id = ?1", id, leader);

    /// <summary>Its applicants, chat, bosses and ranks go with it.</summary>
    public void Dissolve(long id)
    {
        server.Raids.GuildRanking.Forget(id);
        Store.Run("DELETE FROM routines WHERE guild = ?1", id);
        Store.Run("DELETE FROM guilds WHERE id = ?1", id);
    }

    private string FreeName(string typed)
    {
        string name = GuildWords.Name(typed);
        return IdOfName(name) == 0 ? name : throw new Refusal(ResponseError.UNAVAILABLE_NICKNAME);
    }

    private static GuildData Read(IDataRecord row) => new()
    {
        id = row.GetInt64(0),
        name = row.GetString(1),
        leader = row.GetInt64(2),
        leaderName = row.GetString(3),
        memo = row.GetString(4),
        notice = row.GetString(5),
        badge = row.GetInt32(6),
        joinLv = row.GetInt32(7),
        joinType = row.GetInt16(8),
        language = row.GetInt16(9),
        memberCnt = row.GetInt16(10),
        point = row.GetInt32(11),
    };
}
