using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Mails;

/// <summary>A row of the mailbox.</summary>
public sealed class UIScrollItemMail : Component
{
    private const int ItemTimesCount = 1001026, Collect = 2030008, View = 2210016;

    public Label? mTitle, mDesc, mCount, mRemainTime;
    public UICustomLabel? mButtonText;
    public Node? mItemParent;

    /// <summary>Stands in the item's place on a mail that has none.</summary>
    public Node? mLetter;

    private Action<int>? mReciveCallBack;
    private int mIndex;
    private UIStandardItem? mStandardItem;

    /// <param name="index">The mail's position in the player's list.</param>
    public void SetInfo(int index, Action<int>? reciveCallBack)
    {
        mIndex = index;
        mReciveCallBack = reciveCallBack;
        var mail = CachingManager.Instance.Mails.GetMail(index);
        bool hasItem = GameTableManager.GetData<ItemTable>(mail.itemId, out var item);
        mLetter.SetActiveSelf(!hasItem);
        mItemParent.SetActiveSelf(hasItem);
        mCount.SetActiveSelf(hasItem);
        if (hasItem)
            (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(mail.itemId);
        mTitle.SetText(TitleOf(mail));
        mDesc.SetText(hasItem ? UIUtils.StringFormat(ItemTimesCount, GameTableManager.GetText(item.name), mail.quantity) : "");
        mRemainTime.SetText(UIUtils.GetRemainTime(Math.Max(mail.expire - TimeManager.Instance.GetCurrentServerTimeLong, 0), oneLine: false));
        mCount.SetText(UIUtils.GetCountComma(mail.quantity));
        mButtonText?.mStringKey = mail.type == (short)MailType.INVITE_GUILD ? View : Collect;
    }

    [Operation]
    public void OnRecive() => mReciveCallBack?.Invoke(mIndex);

    private static string TitleOf(Mail mail)
    {
        if (mail.title == 0)
            return mail.content ?? "";
        bool namesRank = mail.title == GameTableManager.Instance.ContentsConf?.challengeTitleString;
        return namesRank ? UIUtils.StringFormat(mail.title, mail.gm) : GameTableManager.GetText(mail.title);
    }
}
