using Brambello.Game.Social.Guilds;
using Brambello.Game.Tables;
using Brambello.LocalServer.Guilds;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Computers;

/// <summary>The computer players in a guild's chat: they say a line now and then, ask for hearts, and answer a person who does.</summary>
internal sealed class ComputerChat(GameServer server)
{
    private const long TalkPeriod = 7 * TimeSpan.SecondsPerMinute, AskPeriod = 17 * TimeSpan.SecondsPerMinute, HelpDelay = 30;

    /// <summary>After a long absence only so much is made up for, so that some of their earlier lines stay.</summary>
    private const int MostLines = 5, MostRequests = 1;

    /// <summary>A chat holds no more of their lines and requests. The rest of it is for people, who may read each other days later.</summary>
    private const int MostKept = 10;

    private readonly Routine talk = new(server, "talk", TalkPeriod), requests = new(server, "ask", AskPeriod);

    public void CatchUp(long guild)
    {
        var members = MembersOf(guild);
        if (members.Count == 0)
            return;

        long firstJoined = members.Min(static member => member.Since);
        foreach (long time in talk.TakeTurns(guild, MostLines, firstJoined + TalkPeriod))
        {
            if (Pick(members, time, time / TalkPeriod + guild) is { } speaker)
            {
                DropOldest(guild);
                server.Chat.Say(guild, speaker.Account, NextLine(guild), time);
            }
        }

        foreach (long time in requests.TakeTurns(guild, MostRequests, firstJoined + AskPeriod))
        {
            if (Pick(members, time, time / AskPeriod) is { } asker)
            {
                DropOldest(guild);
                server.Chat.AskForHeart(guild, asker.Account, time);
            }
        }

        Help(guild);
    }

    /// <summary>One of them answers each request of a member who is a person.</summary>
    public void Help(long guild)
    {
        var members = MembersOf(guild);
        var unanswered = server.Store.List(static row => (Asker: row.GetInt64(0), Time: row.GetInt64(1)), """
            SELECT DISTINCT c.account, c.time FROM chat c WHERE c.guild = ?1 AND c.type = ?2 AND c.time <= ?3 AND c.account >= ?4
                AND NOT EXISTS (SELECT 1 FROM heart_helps WHERE line = c.id AND helper < ?4)
            """, guild, GuildChatType.HEART, server.Now - HelpDelay, ComputerPlayerTable.KeyLimit);
        foreach (var (asker, askedAt) in unanswered)
        {
            // An answer can push an older request out of the chat.
            if (Pick(members, server.Now, askedAt) is { } helper)
                Refusal.Try(() => server.Chat.Help(guild, helper.Account, asker, askedAt, Math.Max(askedAt + HelpDelay, helper.Since)));
        }
    }

    /// <summary>Makes room for what they write next, which would else push out what people wrote.</summary>
    private void DropOldest(long guild) => server.Store.Run("""
        DELETE FROM chat WHERE id IN
            (SELECT id FROM chat WHERE guild = ?1 AND account < ?2 AND type IN (?3, ?4) ORDER BY time DESC, id DESC LIMIT -1 OFFSET ?5)
        """, guild, ComputerPlayerTable.KeyLimit, GuildChatType.MESSAGE, GuildChatType.HEART, MostKept - 1);

    private List<Membership> MembersOf(long guild) => server.Members.In(guild).FindAll(static member => ComputerPlayers.Is(member.Account));

    /// <summary>They take turns among those who were members at the time.</summary>
    private static Membership? Pick(List<Membership> members, long time, long turn)
    {
        var present = members.FindAll(member => member.Since <= time);
        return present.Count == 0 ? null : present[(int)(turn % present.Count)];
    }

    /// <summary>The one after their last. By the clock, whoever comes at the same hour every day would read almost the same lines.</summary>
    private string NextLine(long guild)
    {
        string[] lines = [.. server.Content.ServerTable<ComputerLineTable>(ComputerLineTable.File).Values.Select(static line => line.text)];
        string? last = server.Store.Ask<string>("SELECT text FROM chat WHERE guild = ?1 AND account < ?2 AND type = ?3 ORDER BY time DESC, id DESC",
            guild, ComputerPlayerTable.KeyLimit, GuildChatType.MESSAGE);
        return lines[(last is null ? guild : Array.IndexOf(lines, last) + 1) % lines.Length];
    }
}
