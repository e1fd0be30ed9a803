using Brambello.Game.Tables;
using Brambello.LocalServer.Guilds;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Computers;

/// <summary>How computer players and people come into the same guilds: leaders invite and approve, and those without a guild apply.</summary>
internal sealed class ComputerRecruits(GameServer server)
{
    private const long AnswerDelay = 60, ApplyPeriod = 120;
    private const int MostWaiting = 3, MostAtOnce = 10;

    /// <summary>How many of them ever ask to join a person's guild. With about as many as their own have, a lone founder ranks among those.</summary>
    private const int MostGuests = 4;

    /// <summary>The places of a person's guild that they leave free, for people who come at the same moment.</summary>
    private const int FreePlaces = 4;

    private readonly Routine applications = new(server, "apply", ApplyPeriod);

    private Memberships Members => server.Members;

    public void ApproveApplicants()
    {
        var applicants = server.Store.List(static row => (Guild: row.GetInt64(0), Account: row.GetInt64(1)), """
            SELECT m.guild, m.account FROM guilds g JOIN members m ON m.guild = g.id AND m.is_applicant = 1
            WHERE g.leader < ?1 AND m.time <= ?2 ORDER BY m.time
            """, ComputerPlayerTable.KeyLimit, server.Now - AnswerDelay);
        foreach (var (guild, account) in applicants)
        {
            if (Members.HasRoom(guild))
                Members.Approve(guild, account);
            else
                Members.DropApplicant(guild, account);
        }
    }

    /// <summary>They read their mail and throw it away, hearts too. An invitation is the leader's own, so it stands for the approval.</summary>
    public void FollowInvitations()
    {
        var mails = server.Store.List(static row => (Account: row.GetInt64(0), Id: row.GetInt64(1)),
            "SELECT account, id FROM mails WHERE account < ?1", ComputerPlayerTable.KeyLimit);
        foreach (var (account, id) in mails)
        {
            if (server.Mailbox.Find(account, id) is not { } mail || mail.arrived > server.Now - AnswerDelay)
                continue;

            server.Mailbox.Remove(account, id);
            bool isWelcome = Invitations.Is(mail) && server.Guilds.Find(mail.gm) is not null && Members.HasRoom(mail.gm);
            if (isWelcome && Members.GuildOf(account) == 0)
                Members.Admit(mail.gm, account);
        }
    }

    /// <summary>A player who could be in a guild and is not gets one invitation a season.</summary>
    public void Invite(long account)
    {
        string claim = $"invitation:{server.Season}";
        bool hasReachedGuilds = server.Accounts.Get(account).Stage + 1 >= server.Content.ContentsConf.teamStart;
        if (!hasReachedGuilds || Members.Find(account) is not null || server.Claims.Has(account, claim) || server.Invitations.Of(account).Count > 0)
            return;

        var guilds = server.Store.List(static row => row.GetInt64(0), "SELECT id FROM guilds WHERE leader < ?1 AND join_type = 0", ComputerPlayerTable.KeyLimit)
            .Where(Members.HasRoom).Select(server.Guilds.Get).Where(guild => Members.IsFarEnough(account, guild));
        if (guilds.MinBy(static guild => (guild.joinLv, guild.id)) is not { } host)
            return;
        server.Claims.Take(account, claim);
        server.Invitations.Send(host.id, host.leader, account);
    }

    /// <summary>Some ask to join a person's guild, one after the other, and none asks twice. The leader's friends wait to be invited.</summary>
    public void Apply(long guildId)
    {
        var guild = server.Guilds.Get(guildId);
        if (ComputerPlayers.Is(guild.leader))
            return;

        string claim = $"applied:{guildId}";
        int room = MakeRoom(guildId, claim);
        int turns = applications.TakeTurns(guildId, MostAtOnce, firstTurn: Members.In(guildId).Min(static member => member.Since) + ApplyPeriod).Length;
        turns = Math.Min(turns, room);
        if (guild.joinType > 0)
            turns = Math.Min(turns, MostWaiting - Members.ApplicantsOf(guildId).Count);
        if (turns <= 0)
            return;

        var keys = Roster.Keys(server);
        turns = Math.Min(turns, MostGuests - keys.Count(key => server.Claims.Has(key, claim)));
        var willing = keys.Where(key => Members.Find(key) is null && Members.IsFarEnough(key, guild)
            && !server.Claims.Has(key, claim) && !server.Friendships.AreFriends(key, guild.leader));
        foreach (long applicant in willing.Take(turns))
        {
            if (Refusal.Try(() => Members.Apply(applicant, guildId)))
                server.Claims.Take(applicant, claim);
        }
    }

    /// <summary>
    /// Those who came by themselves go again when people need the places. Applicants count, as the leader may approve all of them at once.
    /// </summary>
    /// <returns>How many more may come.</returns>
    private int MakeRoom(long guild, string claim)
    {
        List<Membership> places = [.. Members.In(guild), .. Members.ApplicantsOf(guild)];
        int room = server.Content.ContentsConf.teamMemberLimit - FreePlaces - places.Count;
        var guests = places.Where(place => ComputerPlayers.Is(place.Account) && server.Claims.Has(place.Account, claim));
        foreach (var guest in guests.TakeLast(-room))
        {
            if (!Members.DropApplicant(guild, guest.Account))
                Members.DropMember(guild, guest.Account);
        }

        return room;
    }
}
