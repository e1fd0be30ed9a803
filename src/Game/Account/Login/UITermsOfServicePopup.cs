/*
 * Confirming switches on the push settings and closes the window, while a tap on a link in the
 * text opens its page and leaves the window as it is.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Account.Login;

/// <summary>The terms, with links to their whole text.</summary>
[GallerySample]
public sealed class UITermsOfServicePopup : UIBaseWindow
{
    public Button? mConfirm;
    public Label? mDescriptionText;

    public static UITermsOfServicePopup? Instance => UIManager.Instance.FindUIWindow<UITermsOfServicePopup>(active: true);

    [Operation]
    public void OnConfirmClick()
    {
        var push = PushManager.Instance;
        push.IsManage = true;
        push.IsNight = true;
        // Where MustAgreedPush holds, this setting keeps the value it had and is not switched on
        // along with the others.
        if (!AccountTerms.MustAgreedPush())
            push.IsHeartFull = true;
        Close();
    }

    [Operation]
    public void OnHyperLinkClick()
    {
        if (mDescriptionText?.TouchedLink is { } address)
            WebPages.Open(address);
    }

    /// <summary>The back key is no consent.</summary>
    public override bool OnKeyEscapeExcute() => true;

    public override bool IsKeyEscapeExcute() => true;
}
