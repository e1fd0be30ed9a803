using System.Runtime.InteropServices;
using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Account.Options;

/// <summary>The requests about the player's own account. Each returns whether it was accepted for sending.</summary>
public static class UserRequests
{
    private static CachingManager Store => CachingManager.Instance;

    /// <summary>What a name costs once the free changes are used up; null when names cost nothing.</summary>
    public static (int Item, int Amount)? NameCost =>
        GameTableManager.Instance.ContentsConf?.nameChangeCost is [var item, var amount, ..] ? (item, amount) : null;

    extension(WebManager web)
    {
        /// <summary>The price is taken from the player when the reply has come. It is the one that the player was told when asking.</summary>
        public bool RequestUserNameChange(string nickname, Action<RSCallBackData>? callback)
        {
            var change = new RQBUserNameChangePacketBody { name = nickname };
            bool isFree = Store.Player.IsNickNameChangeFree();
            if (!isFree && NameCost is var (item, amount))
            {
                if (item == (int)GoodsType.Gold)
                    change.gold = GoldAfter(amount);
                if (item == (int)GoodsType.Diamond)
                    change.diamond = DiamondsAfter(amount);
            }

            return web.SendPacket<RQBUserNameChangePacketBody, RSUserNameChangePacketBody>("api/user/name/change", change, callback,
                (_, reply) => OnResponseUserNameChange(reply, isFree));
        }

        public bool RequestUserTimeZone(string timeZone, Action<RSCallBackData>? callback)
        {
            var change = new RQUserTimeZonePacketBody { timeZone = timeZone, tzTime = TimeManager.Instance.GetCurrentServerTimeLong };
            Store.Player.SetTimeZoneChangeTime(change.tzTime);
            return web.SendPacket<RQUserTimeZonePacketBody, RSUserTimeZonePacketBody>("api/user/timezone", change, callback, OnResponseUserTimeZone);
        }

        /// <summary>Ends the account for good, and leads to the login.</summary>
        public bool RequestUserWithDraw(Action<RSCallBackData>? callback)
        {
            Store.NoteWithdrawal(isAsked: true);
            return web.SendPacket<RQUserWithDrawPacket, RSUserWithDrawPacket>("api/user/withdraw", new(), callback, OnResponseUserWithDraw);
        }

        /// <summary>Redeems a coupon, whose goods come by mail.</summary>
        public bool RequestCouponUse(string couponId, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQCouponUsePacketBody, RSCouponUsePacketBody>("api/coupon/use", new() { couponId = couponId }, callback, OnResponseCouponUse);

        public bool RequestCustomerSatisfactionSend(short type, string message, string email, Action<RSCallBackData>? callback)
        {
            var inquiry = new RQCustomerSatisfactionBody { type = type, request = CreateCSMessage(message), email = email };
            return web.SendPacket<RQCustomerSatisfactionBody, RSCustomerSatisfactionBody>("api/user/cs/request", inquiry, callback, TakeSyncId);
        }

        /// <summary>Sends an inquiry for a player who is not logged in.</summary>
        public bool RequestCustomerSatisfactionGuestSend(short type, string message, string email, Action<RSCallBackData>? callback)
        {
            var inquiry = new RQCustomerSatisfactionGuestBody
            {
                type = type,
                request = CreateCSMessage(message),
                email = email,
                udid = SystemManager.DeviceID,
                os = RuntimeInformation.OSDescription,
                device = RuntimeInformation.RuntimeIdentifier,
                country = LocalNotification.GetNativeCountry(),
                language = LocalNotification.GetNativeLanaguage(),
                timeZone = LocalNotification.GetNativeTimeZone(),
                version = AppInfo.Instance.Version,
            };
            return web.SendBarePacket<RQCustomerSatisfactionGuestBody, RSCustomerSatisfactionGuestBody>("api/user/cs/request/guest", inquiry, callback,
                static (_, reply) => reply.ToCode());
        }

        /// <summary>The game doesn't use it yet.</summary>
        public bool RequestUserFind(string nickname, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQUserFindPacketBody, RSUserFindPacketBody>("api/user/find", new() { name = nickname }, callback,
                static (_, reply) => new(reply.code == 0, reply.code, body: reply.body));

        /// <summary>The game doesn't use it yet.</summary>
        public bool RequestPushAgree(bool push, bool night, Action<RSCallBackData>? callback) =>
            web.SendPacket<RQBPushAgree, RSBPushAgree>("api/user/push/agree", new() { push = (short)(push ? 1 : 0), night = (short)(night ? 1 : 0) }, callback,
                static (_, reply) => new(reply.code == 0, reply.code));
    }

    /// <summary>The player's words, and below them what the support needs to know of the device.</summary>
    public static string CreateCSMessage(string message)
    {
        var system = SystemManager.Instance;
        return $"{message}\n\n"
            + $"SystemMemory : {Megabytes(system.GetSystemMemory())}\n"
            + $"GraphicsMemory : {Megabytes(system.GetGraphicsMemory())}\n"
            + $"ReservedMemory : {Megabytes(system.GetFreeReservedMemory())} / {Megabytes(system.GetTotalReservedMemory())}\n"
            + $"Disk : {Megabytes(system.GetFreeSpace())} / {Megabytes(system.GetTotalSpace())}\n"
            + $"GraphicsDevice : {system.GetGraphicsDevice()}\n";

        static string Megabytes(long count) => $"{UIUtils.GetCountComma(count)}MB";
    }

    private static GoldTabData GoldAfter(int price)
    {
        var purse = Store.Purse.GetCopyGoldData();
        purse.gold -= price;
        purse.paidGold = Math.Max(purse.paidGold - price, 0);
        purse.usedGold += price;
        return purse;
    }

    private static DiaTabData DiamondsAfter(int price)
    {
        var purse = Store.Purse.GetCopyDiamondData();
        purse.diamond -= price;
        purse.paidDia = Math.Max(purse.paidDia - price, 0);
        purse.usedDia += price;
        return purse;
    }

    private static RSCallBackData OnResponseUserNameChange(RSPacket<RSUserNameChangePacketBody> reply, bool isFree)
    {
        if (reply is not { code: 0, body: { } changed })
            return RSCallBackData.Of(reply);

        // Who pressed again while the server was slow gets two replies about one change.
        if (NameCost is var (item, amount) && changed.name != Store.Player.GetUserName())
        {
            int price = isFree ? 0 : amount;
            if (price != 0)
                Store.Items.AddItem(item, -price);
            Store.Logs.AddCommonItemLogCache(LogSubType.CHANGE_NAME, item, -price);
        }

        Store.Player.SetUserName(changed.name);
        Store.Player.SetUserNameCount(changed.nameCnt);
        var answer = reply.TakeSyncId();
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        UIEvent.Invoke<EventGoodsChange>();
        return answer;
    }

    private static RSCallBackData OnResponseUserTimeZone(RQUserTimeZonePacketBody request, RSPacket<RSUserTimeZonePacketBody> reply)
    {
        if (reply is { code: 0, body: { } zone } && Calendar.IsZoneGap(zone.timeGap))
            Store.Player.SetLoginTimeZone(zone.timeZone, zone.timeGap);
        return reply.TakeSyncId();
    }

    private static RSCallBackData OnResponseCouponUse(RQCouponUsePacketBody request, RSPacket<RSCouponUsePacketBody> reply)
    {
        if (reply is { code: 0, body.received.Count: > 0 })
            MailBadge.IsOn = true;
        return reply.TakeSyncId();
    }

    private static RSCallBackData OnResponseUserWithDraw(RQUserWithDrawPacket request, RSPacket<RSUserWithDrawPacket> reply)
    {
        if (reply.code != 0)
        {
            Store.NoteWithdrawal(isAsked: false);
            return new(success: false, reply.code);
        }

        Store.DeleteAccountCaching();
        UIOptionPopup.SendLoginScene();
        return new(success: true, code: 0);
    }

    private static RSCallBackData TakeSyncId<TReply>(PacketBody request, RSPacket<TReply> reply) where TReply : PacketBody, new() => reply.TakeSyncId();
}
