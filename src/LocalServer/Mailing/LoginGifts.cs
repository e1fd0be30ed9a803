using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;

namespace Brambello.LocalServer.Mailing;

/// <summary>What a login brings: the day's present, and a gift for a player who was away. Both come by mail, so a lost reply loses neither.</summary>
internal sealed class LoginGifts(GameServer server)
{
    /// <summary>Begins the claims of the presents, one a day, which also tell when an account was here.</summary>
    internal const string Present = "present:";

    public void Serve() => server.Logins.Accepted += (login, reply) =>
    {
        // The game may have been played offline since the last login, but whatever it says, it has not been away for longer.
        long lastLogin = server.Store.Ask<long>(
            $"SELECT MAX(time) FROM claims WHERE account = ?1 AND what LIKE '{Present}%' AND time <= ?2", reply.userKey, server.Now);
        GivePresent(reply);
        if (login.relogin == 0 && login.lastTime > 0)
            GiveReturnGift(Math.Max(login.lastTime, lastLogin), reply);
    };

    private void GivePresent(RSLoginPacketBody reply)
    {
        var settings = server.Content.Settings;
        int today = Calendar.DayKey(Calendar.FromUnix(server.Now + reply.timeGap));
        if (!server.Claims.Take(reply.userKey, $"{Present}{today}"))
            return;
        reply.mailData = server.Mailbox.SendGoods(reply.userKey, settings.presentItem, settings.presentCount, MailTitles.Present).FirstOrDefault();
    }

    private void GiveReturnGift(long awaySince, RSLoginPacketBody reply)
    {
        long daysAway = (server.Now - awaySince) / TimeSpan.SecondsPerDay;
        var gifts = server.Content.Table<ReturnGiftTable>("return_gift.csv").Values;
        var gift = gifts.Where(row => row.day <= daysAway).OrderBy(static row => row.day).LastOrDefault();
        if (gift.giftCount == 0)
            return;

        server.Mailbox.SendGoods(reply.userKey, gift.giftId, gift.giftCount, MailTitles.ReturnGift);
        reply.giftId = gift.giftId;
        reply.giftQty = gift.giftCount;
    }
}
