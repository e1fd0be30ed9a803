using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;

namespace Brambello.LocalServer.Mailing;

/// <summary>What a login brings: the day's present, and a gift for a player who was away. Both come by mail, so a lost reply loses neither.</summary>
internal sealed class LoginGifts(GameServer server)
{
    public void Serve() => server.Logins.Accepted += (login, reply) =>
    {
        // The game may have been played offline since the last visit, or with a wrong clock. Whatever it says, it has not been away for longer.
        long lastPlayed = LastVisit(reply);
        if (!Calendar.IsAhead(login.lastTime, server.Now))
            lastPlayed = Math.Max(lastPlayed, login.lastTime);
        GivePresent(reply);
        if (login.relogin == 0 && login.lastTime > 0 && lastPlayed > 0)
            GiveReturnGift(lastPlayed, reply);
    };

    private static string PresentOf(DateTime day) => $"present:{Calendar.DayKey(day)}";

    /// <summary>
    /// When the last day began on which the account had its present; 0 for never. Tomorrow's may have been given further east, and those of later
    /// days by a wrong clock.
    /// </summary>
    private long LastVisit(RSLoginPacketBody reply)
    {
        string? present = server.Store.Ask<string>("SELECT MAX(what) FROM claims WHERE account = ?1 AND what BETWEEN ?2 AND ?3",
            reply.userKey, PresentOf(DateTime.UnixEpoch), PresentOf(Calendar.NextDay(Today(reply))));
        if (present is null)
            return 0;

        var day = DateTime.ParseExact(present, "'present:'yyyyMMdd", System.Globalization.CultureInfo.InvariantCulture);
        return Calendar.ToUnix(day) - reply.timeGap;
    }

    private void GivePresent(RSLoginPacketBody reply)
    {
        var settings = server.Content.Settings;
        if (!server.Claims.Take(reply.userKey, PresentOf(Today(reply))))
            return;
        reply.mailData = server.Mailbox.SendGoods(reply.userKey, settings.presentItem, settings.presentCount, MailTitles.Present).FirstOrDefault();
    }

    private DateTime Today(RSLoginPacketBody reply) => Calendar.FromUnix(server.Now + reply.timeGap);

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
