using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.LocalServer.Computers;
using Brambello.LocalServer.Contests;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Guilds;

/// <summary>A player's place in a guild.</summary>
/// <param name="Since">When the member joined, or the applicant asked to.</param>
public sealed record Membership(long Account, long Guild, bool IsApplicant, long Since);

/// <summary>Who is in which guild, or waits to be. A player has one such place at most. What is not allowed ends in a <see cref="Refusal"/>.</summary>
public sealed class Memberships(GameServer server)
{
    private Store Store => server.Store;

    private int Limit => server.Content.ContentsConf.teamMemberLimit;

    public Membership? Find(long account) => Where("account = ?1", account).SingleOrDefault();

    /// <summary>The members of a guild, without its applicants, in the order of their keys.</summary>
    public List<Membership> In(long guild) => Where("guild = ?1 AND is_applicant = 0", guild);

    public List<Membership> ApplicantsOf(long guild) => Where("guild = ?1 AND is_applicant = 1", guild);

    public bool HasRoom(long guild) => In(guild).Count < Limit;

    /// <summary>0 for an applicant and for a player without a guild.</summary>
    public long GuildOf(long account) => Find(account) is { IsApplicant: false } place ? place.Guild : 0;

    /// <summary>The guild that the account is a member of.</summary>
    /// <param name="claimed">The guild that its request names, where it names one.</param>
    public long RequireMember(long account, long? claimed = null)
    {
        long guild = GuildOf(account);
        return guild != 0 && guild == (claimed ?? guild) ? guild : throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
    }

    /// <summary>The same for the guild that it leads.</summary>
    public long RequireLeader(long account, long? claimed = null)
    {
        long guild = RequireMember(account, claimed);
        return server.Guilds.Get(guild).leader == account ? guild : throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
    }

    /// <summary>Members and applicants as a game shows them, most points first.</summary>
    public List<GuildMemberData> Describe(long guild) => Store.List(
        row => new GuildMemberData
        {
            userKey = row.GetInt64(0),
            name = row.GetString(1),
            charId = row.GetInt16(2),
            finalStage = row.GetInt16(3),
            time = row.GetInt64(4),
            state = (short)(row.GetBoolean(5) ? GuildJoinState.JOINWAIT : GuildJoinState.JOINED),
            point = row.GetInt32(6),
            departmentId = guild,
        },
        """
        SELECT a.key, a.name, a.avatar, a.stage, a.last_time, m.is_applicant, ifnull(s.points, 0) AS points
        FROM members m JOIN accounts a ON a.key = m.account LEFT JOIN scores s ON s.board = ?2 AND s.owner = a.key AND s.season = ?3
        WHERE m.guild = ?1 ORDER BY points DESC, m.time
        """, guild, Board.RaidPlayers, server.Season);

    /// <summary>Whether the player has reached the stage that the guild asks for, which is the one after their last win.</summary>
    public bool IsFarEnough(long account, GuildData guild) => server.Accounts.Get(account).Level + 1 >= guild.joinLv;

    /// <summary>Makes the account a member of an open guild, and an applicant of any other.</summary>
    public void Apply(long account, long guildId)
    {
        CheckFree(account);
        var guild = server.Guilds.Get(guildId);
        if (!IsFarEnough(account, guild))
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);

        if (guild.joinType == 0)
            Admit(guildId, account);
        else if (!HasRoom(guildId) || ApplicantsOf(guildId).Count >= Limit)
            throw new Refusal(ResponseError.GUILD_UNAVAILABLE);
        else
            Store.Run("INSERT INTO members VALUES (?1, ?2, 1, ?3)", account, guildId, server.Now);
    }

    public void Approve(long guild, long applicant)
    {
        if (Find(applicant) is not { IsApplicant: true } place || place.Guild != guild)
            throw new Refusal(ResponseError.USER_NOT_FOUND);
        Admit(guild, applicant);
    }

    /// <summary>False when the account doesn't wait for that guild.</summary>
    public bool DropApplicant(long guild, long account) =>
        Store.Run("DELETE FROM members WHERE account = ?1 AND guild = ?2 AND is_applicant", account, guild) > 0;

    /// <summary>Nothing happens to one who is no member of that guild.</summary>
    public void DropMember(long guild, long account)
    {
        if (Store.Run("DELETE FROM members WHERE account = ?1 AND guild = ?2 AND NOT is_applicant", account, guild) > 0)
            server.Chat.TellLeft(guild, account);
    }

    /// <summary>A leader can only go as the last one, and the guild ends then.</summary>
    public void Leave(long account)
    {
        var guild = server.Guilds.Get(RequireMember(account));
        if (guild.leader != account)
            DropMember(guild.id, account);
        else if (guild.memberCnt == 1)
            server.Guilds.Dissolve(guild.id);
        else
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
    }

    internal void CheckFree(long account)
    {
        if (Find(account) is not null)
            throw new Refusal(ResponseError.ALREADY_IN_GUILD);
    }

    internal void Admit(long guild, long account)
    {
        if (!HasRoom(guild))
            throw new Refusal(ResponseError.GUILD_UNAVAILABLE);
        Store.Run("INSERT OR REPLACE INTO members VALUES (?1, ?2, 0, ?3)", account, guild, server.Now);
        server.Chat.TellJoined(guild, account);
    }

    /// <summary>
    /// Frees the place of an account that ends. A leader is followed by the person who has been there longest, and not by a computer player,
    /// who would never hand over.
    /// </summary>
    internal void Forget(long account)
    {
        long guild = GuildOf(account);
        Store.Run("DELETE FROM members WHERE account = ?1", account);
        if (server.Guilds.Find(guild)?.leader != account)
            return;

        if (In(guild).Where(static member => !ComputerPlayers.Is(member.Account)).MinBy(static member => member.Since) is { } heir)
            server.Guilds.SetLeader(guild, heir.Account);
        else
            server.Guilds.Dissolve(guild);
    }

    private List<Membership> Where(string condition, long value) =>
        Store.List(static row => new Membership(row.GetInt64(0), row.GetInt64(1), row.GetBoolean(2), row.GetInt64(3)),
            $"SELECT account, guild, is_applicant, time FROM members WHERE {condition} ORDER BY account", value);
}
