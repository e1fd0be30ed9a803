using Brambello.Engine.Templates;
using Brambello.Game.Core;
using Brambello.Game.Social.Mails;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Shop;

/// <summary>The base of the two shops behind the goods bar: it has a way to the mailbox, a banner, and a toast after a purchase.</summary>
public abstract class UIWindowGoodsShop : UIWindowShopBase
{
    public UICustomBadgeButton? mMailButton;

    public override bool HasBanner => true;

    public override void ShopBuySuccessCallBack()
    {
        UIWindowToast.Show(TextId.Bought);
        Refresh();
    }

    [Operation]
    public void OnMailClick() => LobbyShortcuts.ShortcutsUI(Shortcuts.MAIL);

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<EventMailBadge>(ShowMailBadge);
        ShowMailBadge(null);
    }

    private void ShowMailBadge(IEvent? data) => mMailButton?.SetAlarm(MailBadge.IsOn);
}
