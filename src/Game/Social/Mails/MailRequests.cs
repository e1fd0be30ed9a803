using System.Globalization;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Mails;

/// <summary>The requests of the mailbox. Each returns whether it was accepted for sending.</summary>
public static class MailRequests
{
    private static CachingManager Store => CachingManager.Instance;

    extension(WebManager web)
    {
        public bool RequestMailList(Action<RSCallBackData>? responseCallback) =>
            web.SendPacket<RQMailListPacketBody, RSMailListPacketBody>("api/mail/all", new(), responseCallback, OnResponseMailList);

        /// <summary>Fetches the list only to update the dot on the mail buttons. Nobody waits for it, so its path is one that fails quietly.</summary>
        public bool RequestMailNews() =>
            web.SendPacket<RQMailListPacketBody, RSMailListPacketBody>("api/mail/news", new(), responseCallBack: null, OnResponseMailList);

        /// <summary>Opens mails of the player's list and grants their goods; the reply's <c>rewardItems</c> tell which.</summary>
        public bool RequestMailOpen(List<Mail> mails, Action<RSCallBackData>? responseCallback)
        {
            if (mails.Count == 0 || TimeManager.Instance.GetRealServerTimeLong == 0)
                return false;

            AddFailLog(mails);
            UIEvent.Invoke<UIWriteCacingEvent>();
            var request = MailGoods.GetMailOpenItemTotalList(mails);
            return web.SendPacket<RQMailOpenPacketBody, RSMailOpenPacketBody>("api/mail/open", request, responseCallback, OnResponseMailOpen);
        }

        /// <summary>The game doesn't use it yet.</summary>
        public bool RequestMailSend(long receiver, string message, Action<RSCallBackData>? responseCallback)
        {
            var mail = new RQBMailSendPacketody { receiver = receiver.ToString(CultureInfo.InvariantCulture), content = message };
            return web.SendPacket<RQBMailSendPacketody, RSBMailSendPacketody>("api/mail/send", mail, responseCallback);
        }

        public void RemoveMail(long mailId) => Store.Mails.RemoveMail(mailId);
    }

    private static void AddFailLog(List<Mail> mails)
    {
        foreach (var mail in mails)
            Store.Logs.AddMailFailLogCache(mail.id);
    }

    private static RSCallBackData OnResponseMailList(RQMailListPacketBody request, RSPacket<RSMailListPacketBody> reply)
    {
        if (reply is { code: 0, body.mails: { } mails })
        {
            TakeList(mails);
            Store.Sync.UpdateGameCache(reply.GetSyncId());
        }

        return RSCallBackData.Of(reply);
    }

    private static RSCallBackData OnResponseMailOpen(RQMailOpenPacketBody request, RSPacket<RSMailOpenPacketBody> reply)
    {
        if (reply.IsError())
            return reply.body is null ? new(success: false, reply.code) : RSCallBackData.OnResponse(reply);

        var web = WebManager.Instance;
        reply.body.rewardItems = AddMailItems(reply.body.openMails);
        TakeList(reply.body.mails);
        foreach (long id in reply.body.openMails)
            Store.Logs.RemoveMailFailLogCache(id);

        // The lobby asks for the login's present at every entry.
        if (web.mRSLogin is { } login && request.mails.Exists(id => id.ToLong() == login.mailData.id))
            login.mailData = default;
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        UIEvent.Invoke<EventGoodsChange>();
        UIEvent.Invoke<InGameSkillUseCountRefresh>();
        Store.Sync.UpdateGameCache(reply.GetSyncId());
        return RSCallBackData.OnResponse(reply);
    }

    private static void TakeList(List<Mail> mails)
    {
        Store.Mails.TakeServerList(mails);
        MailBadge.Notice(Store.Mails.GetMailList());
    }

    private static List<RewardItem> AddMailItems(List<long> opened)
    {
        List<RewardItem> rewards = [];
        foreach (var mail in opened.Select(Store.Mails.GetMailFindIndex))
        {
            if (MailGoods.HasGoods(mail) && Store.Mails.MarkPaid(mail.id))
                MailGoods.Grant(mail, rewards);
        }

        return rewards;
    }
}
