/*
 * Sends a typed or pasted coupon code to the server and tells the outcome in a toast. Confirm
 * sends the text if CanSend allows it, and OnReply empties the input after a success, ready for
 * the next code.
 */
using Brambello.Engine.Platform;
using Brambello.Engine.Templates;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Account.Options;

/// <summary>Redeems coupons, one after the other.</summary>
[GallerySample]
public sealed class UICouponPopup : UITextRequestPopup
{
    private const int NoCode = 1000103, Unknown = 1000104, Used = 1000105, Expired = 1000131;

    private string mPreCouponName = "";

    [Operation]
    public void OnChange(string text) => mInput.Accept(text.Trim(), ref mPreCouponName, allowsEmoji: true);

    [Operation]
    public void OnPaste()
    {
        // An empty clipboard leaves the input as it is, and " AB1 " is pasted as "AB1".
        if (PlatformServices.Instance.Clipboard.Text is { Length: > 0 } text)
            mInput.Value = text.Trim();
    }

    protected override void Confirm(string text)
    {
        if (CanSend(text, NoCode))
            WebManager.Instance.RequestCouponUse(text, OnReply);
    }

    private void OnReply(RSCallBackData reply)
    {
        // The reply can arrive after the popup is gone, when its input must not be touched.
        if (Destroyed)
            return;

        if (reply.success)
            mInput.Value = "";
        // The toast goes by the code, not by the success flag; a code without a text here gives
        // null and shows none.
        int? text = (ResponseError)reply.code switch
        {
            ResponseError.NONE => TextId.SentByMail,
            ResponseError.COUPON_UNKNOWN => Unknown,
            ResponseError.COUPON_USED => Used,
            ResponseError.COUPON_EXPIRED => Expired,
            _ => null,
        };
        if (text is { } known)
            UIWindowToast.Show(known);
    }
}
