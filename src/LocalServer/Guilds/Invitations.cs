using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State.Records;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Guilds;

/// <summary>An invitation is a mail without an item, whose <c>gm</c> is the guild. It only shows the way: the guild's rules for joining hold.</summary>
public sealed class Invitations(GameServer server)
{
    /// <summary>Without a limit they could push a player's goods off the list.</summary>
    private const int MostWaiting = 10;

    public static bool Is(Mail mail) => mail.type == (short)MailType.INVITE_GUILD;

    public List<Mail> Of(long account) => server.Mailbox.List(account, connection: "").FindAll(Is);

    /// <summary>A second one to the same guild changes nothing.</summary>
    public void Send(long guild, long inviter, long invited)
    {
        server.Accounts.GetOther(invited);
        if (server.Members.GuildOf(invited) != 0)
            throw new Refusal(ResponseError.ALREADY_IN_GUILD);

        var waiting = Of(invited);
        if (waiting.Exists(mail => mail.gm == guild))
            return;
        if (waiting.Count >= MostWaiting)
            throw new Refusal(ResponseError.FRIEND_FULL_OTHER);
        server.Mailbox.Send(invited,
            new() { type = (short)MailType.INVITE_GUILD, title = MailTitles.Invitation, quantity = 1, sender = inviter, gm = checked((int)guild) });
    }
}
