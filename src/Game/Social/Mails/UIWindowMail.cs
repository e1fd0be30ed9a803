using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.Social.Guilds;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Mails;

/// <summary>The mailbox. It keeps no mail: it shows the list in the player's state, which the server's replies replace.</summary>
public sealed class UIWindowMail : UIBasePopup
{
    private const int Expired = 1001028;
    private const float RowWidth = 616, RowHeight = 170;

    public enum SortType { New, Remain }

    public UIListView? mMailScrollList;
    public Toggle? mSortNewToggles, mSortRemainToggles;
    public Node? mAllReceiveDisable, mAllReceiveEnable, mMailEmptyDescription;

    public static SortType MailSortType
    {
        get => (SortType)LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_SETTING_MAIL_SORT, (int)SortType.New);
        private set => LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_MAIL_SORT, (int)value);
    }

    public override bool HasBanner => true;

    private static List<Mail> MailList => CachingManager.Instance.Mails.GetMailList();

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        (MailSortType == SortType.New ? mSortNewToggles : mSortRemainToggles)?.Value = true;
        RefreshMail();
        MailBadge.IsOn = false;
    }

    [Operation]
    public void OnNewToggleChange() => Choose(mSortNewToggles, SortType.New);

    [Operation]
    public void OnRemainToggleChange() => Choose(mSortRemainToggles, SortType.Remain);

    [Operation]
    public void OnAllReceiveItem()
    {
        var collectable = MailList.FindAll(static mail => RewardPopups.IsRecived(mail.itemId));
        if (collectable.Count == 0)
            UIWindowDialogCommon.BaseOpen(TextId.NothingToCollect, callBack: null);
        else
            Open(collectable);
    }

    [Operation]
    public void OnClose() => Close();

    protected override void OnCreate()
    {
        base.OnCreate();
        mMailScrollList?.OnUpdateItem = OnScrollUpdateItem;
        mMailScrollList?.Init(RowWidth, RowHeight, itemCount: 0, forceItemSize: false);
    }

    private static void MailSort(SortType sort) => MailList.Sort((first, second) =>
    {
        int byTime = sort == SortType.New ? second.arrived.CompareTo(first.arrived) : first.expire.CompareTo(second.expire);
        return byTime != 0 ? byTime : second.itemId.CompareTo(first.itemId);
    });

    private void Choose(Toggle? toggle, SortType sort)
    {
        if (toggle is not { Value: true } || MailSortType == sort)
            return;
        MailSortType = sort;
        RefreshMail();
    }

    private void RefreshMail()
    {
        MailSort(MailSortType);
        int count = MailList.Count;
        mMailEmptyDescription.SetActiveSelf(count == 0);
        mAllReceiveEnable.SetActiveSelf(count > 0);
        mAllReceiveDisable.SetActiveSelf(count == 0);
        mMailScrollList?.SetItemCount(count, refresh: false);
        mMailScrollList?.Reset();
    }

    private void OnScrollUpdateItem(int index, Node cell) => cell.Get<UIScrollItemMail>()?.SetInfo(index, OnReceiveItem);

    private void OnReceiveItem(int index)
    {
        if (!MailList.IsInOfRange(index))
            return;

        var mail = MailList[index];
        if (TimeManager.Instance.GetCurrentServerTimeLong >= mail.expire)
            UIWindowToast.Show(Expired);
        else if (mail.type == (short)MailType.INVITE_GUILD)
            WebManager.Instance.RequestGuildInviteInfo(mail.id, OnInvitation);
        else if (mail.itemId != (int)GoodsType.Heart || ShopChecks.IsRecivedHeart(mail.quantity))
            Open([mail]);
    }

    private void OnInvitation(RSCallBackData result)
    {
        if (result is { success: true, body: RSGuildInviteInfoPacketBody invitation })
            UIManager.Instance.OpenModalWindow<UIGuildInviteMailPopup>()?.SetInfo(invitation.departmentData, invitation.name);
        if (!this.Gone())
            RefreshMail();
    }

    private void Open(List<Mail> mails)
    {
        // The session may have been lost while the window was open.
        if (!GameAccountManager.IsLogging())
            UINetworkErrorPopup.OpenNoConnection();
        else
            WebManager.Instance.RequestMailOpen(mails, MailOpenCallback);
    }

    private void MailOpenCallback(RSCallBackData result)
    {
        if (result is { success: true, body: RSMailOpenPacketBody opened })
        {
            if (opened.rewardItems.Count > 0)
                RewardPopups.Show(new() { mRewards = [.. opened.rewardItems] });
            MailListCallBack(result);
            return;
        }

        // The connection has told of a reply that never came, and of mail that has expired.
        if (result.code is not (RSCallBackData.NoReply or (int)ResponseError.MAIL_EXPIRED))
            ServerErrors.WebErrPopup(result.code, callback: null, isSystemMsg: false);
        WebManager.Instance.RequestMailList(MailListCallBack);
    }

    private void MailListCallBack(RSCallBackData result)
    {
        if (result.success && !this.Gone())
            RefreshMail();
    }

    [GallerySample]
    internal static void Sample()
    {
        const long Hour = 3600;
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        Show(
        [
            new() { itemId = 950001, quantity = 1, title = MailTitles.Present, arrived = now, expire = now + 335 * Hour },
            new() { itemId = (int)GoodsType.Gold, quantity = 12500, title = MailTitles.Coupon, arrived = now - 1, expire = now + 50 * Hour },
            new() { type = (short)MailType.INVITE_GUILD, title = MailTitles.Invitation, arrived = now - 2, expire = now + 70 * Hour },
            new() { type = (short)MailType.USER_MESSAGE, content = "[b]Hi![/b] See you at the farm tonight?", arrived = now - 2, expire = now + 5 * Hour },
            new() { itemId = (int)GoodsType.Diamond, quantity = 30, title = MailTitles.LinkReward, arrived = now - 3, expire = now + 1500 },
            .. Enumerable.Repeat(new Mail { itemId = (int)GoodsType.Heart, quantity = 1, title = MailTitles.ReturnGift, expire = now + 100 * Hour }, 4),
        ]);
    }

    [GallerySample("empty")]
    internal static void EmptySample() => Show([]);

    private static void Show(List<Mail> mails)
    {
        CachingManager.Instance.Mails.SetMailList(mails);
        UIManager.Instance.OpenModalWindow<UIWindowMail>();
    }
}
