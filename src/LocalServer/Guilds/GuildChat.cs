using System.Globalization;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Guilds.Chat;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;
using Brambello.LocalServer.Requests;
using Brambello.LocalServer.Storage;

namespace Brambello.LocalServer.Guilds;

/// <summary>The newest lines of every guild's chat, and the hearts that members give each other there.</summary>
public sealed class GuildChat(GameServer server)
{
    public const int JoinedText = 2190001, LeftText = 2190002;

    /// <summary>Each kind of line is counted apart, so that a whole club's joining pushes out no talk, and talk no request.</summary>
    private const int MostMoves = 5, MostMessages = 40, MostHeartLines = 20;

    private Store Store => server.Store;

    public static bool IsAboutHearts(GuildChatData line) => line.type >= (int)GuildChatType.HEART;

    /// <summary>All lines as one member sees them, oldest first.</summary>
    public List<GuildChatData> Read(long guild, long reader) => Store.List(
        static row => new GuildChatData
        {
            userKey = row.GetInt64(0),
            name = row.GetString(1),
            avatar = row.GetInt16(2),
            type = row.GetInt32(3),
            time = row.GetInt64(4),
            msg = row.GetString(5),
            sendName = row.GetString(6),
            send = row.GetBoolean(7),
        },
        """
        SELECT a.key, a.name, a.avatar, c.type, c.time, c.text, ifnull(h.name, ''), EXISTS (SELECT 1 FROM heart_helps WHERE line = c.id AND helper = ?2)
        FROM chat c JOIN accounts a ON a.key = c.account LEFT JOIN accounts h ON h.key = c.helped WHERE c.guild = ?1 ORDER BY c.time, c.id
        """, guild, reader);

    public void Say(long guild, long account, string text, long time)
    {
        string line = GuildWords.Line(text);
        if (string.IsNullOrWhiteSpace(line))
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        Add(guild, account, GuildChatType.MESSAGE, line, time);
    }

    public void AskForHeart(long guild, long account, long time) => Add(guild, account, GuildChatType.HEART, GuildChatTexts.AskForHeart, time);

    /// <summary>Answers the request that a member made at a time. Every other member may do so once, and each heart goes by mail.</summary>
    public void Help(long guild, long helper, long asker, long askedAt, long time)
    {
        if (helper == asker)
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);

        int answered = Store.Run("INSERT OR IGNORE INTO heart_helps SELECT id, ?5 FROM chat WHERE guild = ?1 AND account = ?2 AND type = ?3 AND time = ?4",
            guild, asker, GuildChatType.HEART, askedAt, helper);
        if (answered == 0)
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        Add(guild, helper, GuildChatType.HEARTHELP, GuildChatTexts.GaveHeart, time, asker);
        server.Mailbox.SendGoods(asker, (int)GoodsType.Heart, count: 1, MailTitles.GuildHeart);
    }

    internal void TellJoined(long guild, long account) => Add(guild, account, GuildChatType.SYSTEM, Digits(JoinedText), server.Now);

    internal void TellLeft(long guild, long account) => Add(guild, account, GuildChatType.SYSTEM, Digits(LeftText), server.Now);

    internal void Forget(long account) => Store.Run("DELETE FROM chat WHERE account = ?1 OR helped = ?1", account);

    private void Add(long guild, long account, GuildChatType type, string text, long time, long? helped = null)
    {
        Store.Run("INSERT INTO chat (guild, account, type, time, text, helped) VALUES (?1, ?2, ?3, ?4, ?5, ?6)", guild, account, type, time, text, helped);
        int most = type switch
        {
            GuildChatType.SYSTEM => MostMoves,
            GuildChatType.MESSAGE => MostMessages,
            _ => MostHeartLines,
        };
        Store.Run("""
            DELETE FROM chat WHERE id IN
                (SELECT id FROM chat WHERE guild = ?1 AND min(type, ?3) = min(?2, ?3) ORDER BY time DESC, id DESC LIMIT -1 OFFSET ?4)
            """, guild, type, GuildChatType.HEART, most);
    }

    private static string Digits(int text) => text.ToString(CultureInfo.InvariantCulture);
}
