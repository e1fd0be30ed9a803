using Brambello.Game.Account.Options;
using Brambello.Game.Net;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;
using Brambello.LocalServer.Requests;

namespace Brambello.LocalServer.Mailing;

/// <summary>Pays each coupon of the server's content once to each account, by mail.</summary>
internal sealed class CouponService(GameServer server)
{
    public void Serve() => server.Router.On<RQCouponUsePacketBody, RSCouponUsePacketBody>(Redeem);

    private RSCouponUsePacketBody Redeem(Caller caller, RQCouponUsePacketBody request)
    {
        var coupons = server.Content.ServerTable<CouponTable>("coupons.csv").Values;
        var coupon = coupons.FirstOrDefault(known => known.keyword.Equals(request.couponId.Trim(), StringComparison.OrdinalIgnoreCase))
            ?? throw new Refusal(ResponseError.COUPON_UNKNOWN);
        if (!server.Claims.Take(caller.Account, $"coupon:{coupon.keyword.ToUpperInvariant()}"))
            throw new Refusal(ResponseError.COUPON_USED);
        if (coupon.end != 0 && coupon.end <= server.Now)
            throw new Refusal(ResponseError.COUPON_EXPIRED);

        var mails = coupon.itemId.Zip(coupon.count).SelectMany(goods => server.Mailbox.SendGoods(caller.Account, goods.First, goods.Second, MailTitles.Coupon));
        return new() { received = [.. mails.Select(static mail => new RewardItem { byMail = 1, itemId = mail.itemId, quantity = mail.quantity })] };
    }
}
