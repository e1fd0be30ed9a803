using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>A price button for one row, which any window may carry. The game doesn't use it yet.</summary>
public sealed class UIShopItemHelper : Component
{
    public Node? mPriceGroup, mSoldOutGroup, mCoolTimeGroup, mFreeBadge, mFreePerchase, mAdLabel;
    public AtlasSprite? mPriceIcon;
    public Label? mPrice, mCoolTime;

    /// <summary>How long a timed item lasts.</summary>
    public Label? mExpire;

    private ShopTable row;
    private Action<ShopTable>? click;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    public void SetInfo(ShopTable row, Action<ShopTable>? click)
    {
        this.row = row;
        this.click = click;
        var item = GameTableManager.GetNullableData<ItemTable>(row.itemId);
        mExpire.SetText(item is { limitType: 1 } timed ? UIUtils.GetRemainTime(Math.Max(timed.limitTime, 0), oneLine: true) : "");
        Redraw();
    }

    [Operation]
    public void OnPriceButtonClick() => click?.Invoke(row);

    private void Redraw()
    {
        StopAll();
        long available = CachingManager.Instance.Purchases.GetPurchaseCooltime(row.index);
        bool isSoldOut = ShopChecks.IsSoldOut(row);
        bool isFree = row.price <= 0;
        bool isForAd = isFree && row.IsPaidByAd();
        bool coolsDown = !isSoldOut && isForAd && available > Now;
        bool isOffered = !isSoldOut && !coolsDown;

        mSoldOutGroup.SetActiveSelf(isSoldOut);
        mCoolTimeGroup.SetActiveSelf(coolsDown);
        mPriceGroup.SetActiveSelf(isOffered && !isForAd);
        mAdLabel.SetActiveSelf(isOffered && isForAd);
        mFreeBadge.SetActiveSelf(isOffered && isFree);
        mFreePerchase.SetActiveSelf(isOffered && isFree && !isForAd);
        mPriceIcon.SetActiveSelf(!isFree);
        mPriceIcon.ShowItem(row.moneyType);
        mPrice.SetActiveSelf(!isFree);
        mPrice.SetText(UIUtils.GetCountComma(row.price));

        if (coolsDown)
            Start(CountDown(available));
    }

    private IEnumerator<Wait> CountDown(long available)
    {
        while (available >= Now)
        {
            mCoolTime.SetText(UIUtils.GetTimeString(available - Now, TimeStringType.LongTimePattern2));
            yield return Wait.Real(1);
        }

        Redraw();
    }
}
