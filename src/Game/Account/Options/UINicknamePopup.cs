using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Account.Options;

/// <summary>Changes the player's name: for free the first times, then at a price.</summary>
[GallerySample]
public sealed class UINicknamePopup : UITextRequestPopup
{
    private const int FreeChangesLeft = 1000132, NoName = 1200008, SameName = 1200009, Refused = 1200037;
    private const int ChangedForFree = 1000136, ChangedAtPrice = 1001040;

    public AtlasSprite? mChangePayType;
    public Label? mChangePay, mDescLabel;

    /// <summary>The buttons for a free change and for a paid one.</summary>
    public Node[] mConfirmBtns = [];

    private bool isShownAsFree;
    private string mPreUerName = "";
    private Action? mNickNameChangeCallBack;

    private static PlayerInfo Player => CachingManager.Instance.Player;

    /// <summary>The name is read anew each time, as a late reply can change it while the popup is open.</summary>
    private static string mUserName => Player.GetUserName();

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mInput.Placeholder?.Markup = false;
        mInput.Placeholder.SetText(mUserName);
        if (UserRequests.NameCost is var (item, amount))
        {
            mChangePayType.SetSprite($"{item}");
            mChangePay.SetNumber(amount);
        }

        ShowButton();
    }

    /// <summary>Sets what runs after the name has changed.</summary>
    public void SetCallBack(Action? changed) => mNickNameChangeCallBack = changed;

    [Operation]
    public void OnChange(string text) => mInput.Accept(text, ref mPreUerName);

    public override void Close()
    {
        UIEvent.Invoke<EventActorSpeciesBadge>();
        base.Close();
    }

    protected override void Confirm(string text)
    {
        text = text.Trim();
        if (GameTableManager.Instance.ContainsFilter(text, out string word))
        {
            UIWindowToast.Show($"{GameTableManager.GetText(TextId.NotAllowed)}({word})");
            return;
        }

        bool isFree = Player.IsNickNameChangeFree();
        bool canPay = UserRequests.NameCost is var (item, amount) && CachingManager.Instance.Items.IsUseItem(item, amount);

        // No change counts as free without a session, so that is looked at before the price.
        if (!CanSend(text, NoName))
            return;

        // A reply that came late has used up the free change: the player is to see the price before paying it.
        if (isShownAsFree && !isFree && text != mUserName)
        {
            ShowButton();
            return;
        }

        if (!(isFree || canPay))
            return;

        if (text == mUserName)
            UIWindowToast.Show(SameName);
        else
            WebManager.Instance.RequestUserNameChange(text, reply => OnReply(reply, isFree));
    }

    private void ShowButton()
    {
        isShownAsFree = Player.IsNickNameChangeFree();
        mDescLabel.SetActiveSelf(isShownAsFree);
        mDescLabel.SetText(UIUtils.StringFormat(FreeChangesLeft, Player.GetNickNameChangeFreeCount()));
        foreach (var (i, button) in mConfirmBtns.Index())
            button.Active = isShownAsFree == (i == 0);
    }

    private void OnReply(RSCallBackData reply, bool wasFree)
    {
        if (Destroyed)
            return;

        if (!reply.success)
        {
            if (reply.code != RSCallBackData.NoReply && !ServerErrors.LackErrorCheck(reply.code))
                UIWindowToast.Show(Refused);
            return;
        }

        string news = wasFree ? GameTableManager.GetText(ChangedForFree) : UIUtils.StringFormat(ChangedAtPrice, UserRequests.NameCost?.Amount ?? 0);
        SetInActiveCallBack(() => UIWindowDialogCommon.BaseOpen(news, callBack: null));
        Once.Take(ref mNickNameChangeCallBack)?.Invoke();
        Close();
    }
}
