/*
 * Shows the item a player gets for linking an account and, when the player agrees, goes to the
 * login scene with a flag set that makes the login window point at its link button.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Options;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Account.Login;

/// <summary>Tells a guest in the lobby of the gift for linking the account, which is done at the login.</summary>
[GallerySample]
public sealed class UIAccountConnectPopup : UIBasePopup
{
    public Label? mItemName;
    public AtlasSprite? mItemSprite;

    public static UIAccountConnectPopup? Open() =>
        UIManager.Instance.FindUIWindow<UIAccountConnectPopup>(active: true) ?? UIManager.Instance.OpenModalWindow<UIAccountConnectPopup>();

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        var tables = GameTableManager.Instance;
        // The first number of the reward list is taken as the item id. With an empty list, or an
        // id the item table lacks, label and sprite stay as they are.
        if (tables.ContentsConf?.accountLinkReward is not [int itemId, ..] || !tables.FindData<ItemTable>(itemId, out var item))
            return;
        mItemName.SetText(GameTableManager.GetText(item.name));
        mItemSprite.ShowItem(itemId);
    }

    [Operation]
    public void OnConnectClick()
    {
        if (mIsClose)
            return;

        Close();
        // UIWindowLogin reads this in SetInfo, so it has to be set before the scene is asked for.
        TutorialManager.Instance.mIsEventAccountConnect = true;
        UIOptionPopup.SendLoginScene();
    }
}
