using System.Globalization;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Mailing;

/// <summary>Serves the mailbox. The game grants the goods by itself, so the state records that a request carries are ignored.</summary>
internal sealed class MailService(GameServer server)
{
    private const int LongestMessage = 256, MostOpened = 500, MostMessages = 50;

    private Mailbox Mailbox => server.Mailbox;

    public void Serve()
    {
        server.Router.On<RQMailListPacketBody, RSMailListPacketBody>(List);
        server.Router.On<RQMailOpenPacketBody, RSMailOpenPacketBody>(Open);
        server.Router.On<RQBMailSendPacketody, RSBMailSendPacketody>(Send);
    }

    private RSMailListPacketBody List(Caller caller, RQMailListPacketBody request)
    {
        Mailbox.Update(caller.Account);
        var mails = Mailbox.List(caller.Account, caller.Connection);
        return new() { count = mails.Count, mails = mails };
    }

    private RSMailOpenPacketBody Open(Caller caller, RQMailOpenPacketBody request)
    {
        List<long> named = [.. request.mails.Take(MostOpened).Select(ToId)];
        if (named.Count > 0 && named.TrueForAll(id => Mailbox.Find(caller.Account, id)?.expire <= server.Now))
            throw new Refusal(ResponseError.MAIL_EXPIRED);

        var opened = named.FindAll(id => Mailbox.Open(caller.Account, id, caller.Connection));
        var left = Mailbox.List(caller.Account, caller.Connection);
        return new() { count = left.Count, mails = left, openMails = opened };
    }

    /// <summary>A mailbox takes only so many messages, or anybody could push another player's goods off the list.</summary>
    private RSBMailSendPacketody Send(Caller caller, RQBMailSendPacketody request)
    {
        long receiver = server.Accounts.Get(ToId(request.receiver)).Key;
        int waiting = Mailbox.List(receiver, caller.Connection).Count(static mail => mail.type == (short)MailType.USER_MESSAGE);
        if (request.content.Length > LongestMessage || waiting >= MostMessages)
            throw new Refusal(ResponseError.NOT_ALLOWED_ACCESS);
        Mailbox.Send(receiver, new() { type = (short)MailType.USER_MESSAGE, sender = caller.Account, content = request.content });
        return new();
    }

    private static long ToId(string text) => long.TryParse(text, CultureInfo.InvariantCulture, out long id) ? id : 0;
}
