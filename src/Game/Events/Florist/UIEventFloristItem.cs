using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Florist;

/// <summary>One thing that the flower stall sells.</summary>
public sealed class UIEventFloristItem : Component
{
    public Label? mLimitExplain, mRewardItemExplain;
    public Label[] mBuyNeedCount = [];
    public AtlasSprite? mTypeBackGround;
    public Node? mItemParent;

    /// <summary>The button for goods that can't be bought now, and the one for goods that can.</summary>
    public Node[] mButtonStates = [];

    private UIStandardItem? mStandardItem;
    private Action<int>? mRecivedClickCallBack;
    private int mIndex;
    private bool mCanReciveItem;

    public void SetInfo(EventFloristTable goods, long bought, bool canBuy, Action<int> buy)
    {
        mIndex = goods.index;
        mCanReciveItem = canBuy;
        mRecivedClickCallBack = buy;

        long left = Math.Max(0, goods.limitCount - bought);
        mLimitExplain.SetText(goods.limitType switch
        {
            LimitDayType.Once => UIUtils.StringFormat(TextId.LeftOnce, left, goods.limitCount),
            LimitDayType.Day => UIUtils.StringFormat(TextId.LeftToday, left, goods.limitCount),
            _ => "",
        });
        (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(goods.itemId);
        mRewardItemExplain.SetText(UIUtils.GetItemNameQuantity(goods.itemId, goods.itemCount));
        mTypeBackGround.SetSprite(goods.limitType == LimitDayType.Once ? "box_common_con_03" : "box_common_con_01");
        mBuyNeedCount.SetTexts(UIUtils.GetCountComma(goods.price));
        mButtonStates.ShowGroupArrayObject(canBuy ? 1 : 0);
    }

    [Operation]
    public void OnClickRecive()
    {
        if (mCanReciveItem)
            mRecivedClickCallBack?.Invoke(mIndex);
    }
}
