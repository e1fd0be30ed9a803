using Brambello.Game.Core.Logs;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Social.Raids;

/// <summary>The requests of a guild's raid. Each returns whether it was accepted for sending.</summary>
public static class RaidRequests
{
    /// <summary>The row of the ranking's rewards that also stands for every rank below it.</summary>
    public const int LastRewardedRank = 101;


    extension(WebManager web)
    {
        public bool RequestRaidList(Action<RSCallBackData>? callback) =>
            web.SendPacket<RQRaidListPacketBody, RSRaidListPacketBody>("api/raid/list", new(), callback, OnResponseRaidList);

        public bool RequestRaidBossLog(long bossKey, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQRaidBossLogPacketBody, RSRaidBossLogPacketBody>("api/raid/bosslog", new() { bossKey = bossKey }, callback,
                static (_, reply) => reply.ToBody());

        public bool RequestRaidRankList(long guildId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQRaidRankListPacketBody, RSRaidRankListPacketBody>("api/raid/ranklist", new() { id = guildId }, callback, OnResponseRaidRankList);

        public bool RequestRaidReward(long bossKey, int bossLevel, long season, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQRaidRewardPacketBody, RSRaidRewardPacketBody>("api/raid/reward",
                new() { bossKey = bossKey, bosslv = (short)bossLevel, season = season }, callback, OnResponseRaidReward);
    }

    private static RSCallBackData OnResponseRaidList(RQRaidListPacketBody request, RSPacket<RSRaidListPacketBody> reply)
    {
        // Only for one who was expelled: any other failure would meet the list again when the window is redrawn, and so on without end.
        if (reply.code == (int)ResponseError.NOT_ALLOWED_ACCESS)
            return GuildReplies.Refused(reply);
        if (reply is not { code: 0, body: { } raid })
            return reply.ToCode();

        GuildManager.Instance.SetRaidInfo(raid.bossId, raid.end, raid.raidbosss);
        if (raid.lastrank > 0)
            ShowRankReward(raid.lastrank);
        UIEvent.Invoke<EventGuildBadgeRefresh>();
        return reply.ToCode();
    }

    /// <summary>Only shows the goods: the server has sent them by mail.</summary>
    private static void ShowRankReward(int rank)
    {
        if (!GameTableManager.GetData<RaidRankingRewardTable>(Math.Min(rank, LastRewardedRank), out var row))
            return;

        MailBadge.IsOn = true;
        UIManager.Instance.OpenModalWindow<UIEventRewardPopup>()
            ?.SetItemInfo(row.rewardId, row.rewardCount, closeDelay: 0, GameTableManager.GetText(TextId.SentByMail));
    }

    private static RSCallBackData OnResponseRaidRankList(RQRaidRankListPacketBody request, RSPacket<RSRaidRankListPacketBody> reply)
    {
        if (!reply.IsError())
            GuildManager.Instance.SetRaidRankList(reply.body);
        return reply.ToCode();
    }

    private static RSCallBackData OnResponseRaidReward(RQRaidRewardPacketBody request, RSPacket<RSRaidRewardPacketBody> reply)
    {
        if (reply.IsError())
            return GuildReplies.Explained(reply);

        var store = CachingManager.Instance;
        foreach (var reward in reply.body.received)
        {
            if (reward.byMail == 0)
                store.Items.AddItem(reward.itemId, reward.quantity);
            else
                MailBadge.IsOn = true;
            LogManager.RewardItemLogSend(reward, "Raid");
        }

        store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        UIEvent.Invoke<EventGuildBadgeRefresh>();
        return reply.ToBody();
    }
}
