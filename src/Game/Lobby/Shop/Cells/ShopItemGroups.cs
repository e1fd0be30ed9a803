using System.Globalization;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>A part of a shop's cell that is shown in some states of its row.</summary>
public class ShopBaseItmeGroup : Component
{
    public Node mGroup => Node;

    public virtual void SetInfo(ShopTable row) => mGroup.Active = true;

    public void SetOff() => mGroup.Active = false;
}

/// <summary>The price of a row, or the mark that it is free.</summary>
public sealed class PerchaseGroup : ShopBaseItmeGroup
{
    public Label? mPrice;

    /// <summary>Its sprites are named by the item id of the goods that pay.</summary>
    public AtlasSprite? mPriceIcon;

    public Node? mFreeBadge, mFreeLabel;
    public Table? mPriceTable;

    public override void SetInfo(ShopTable row)
    {
        base.SetInfo(row);
        bool isCash = row.moneyType == (int)GoodsType.Cash;
        bool isFree = row.price <= 0;
        mPrice.SetActiveSelf(!isFree);
        mPrice.SetText(UIUtils.GetCountComma(row.price));
        mPriceIcon.SetActiveSelf(!isFree && !isCash);
        mPriceIcon.SetSprite(row.moneyType.ToString(CultureInfo.InvariantCulture));
        mFreeBadge.SetActiveSelf(isFree && !isCash);
        mFreeLabel.SetActiveSelf(isFree && !isCash);
        mPriceTable?.Reposition();
    }
}

/// <summary>The countdown until a row can be taken again.</summary>
public sealed class CoolTimeGroup : ShopBaseItmeGroup
{
    public Label? mCoolTime;
    public Table? mCoolTimeTable;

    private long? shownSeconds;

    public void ShowTime(long seconds)
    {
        if (seconds == shownSeconds)
            return;

        shownSeconds = seconds;
        mCoolTime.SetText(UIUtils.GetTimeString(seconds, TimeStringType.LongTimePattern2));
        mCoolTimeTable?.Reposition();
    }
}

/// <summary>How many purchases of a limited row are left in its period.</summary>
public sealed class LimitTimeGroup : ShopBaseItmeGroup
{
    private const int LeftThisWeek = 1004007, LeftThisMonth = 1004008;

    public Label? mLimit;

    public override void SetInfo(ShopTable row)
    {
        int? text = row.limitType switch
        {
            LimitDayType.Once => TextId.LeftOnce,
            LimitDayType.Day => TextId.LeftToday,
            LimitDayType.Week => LeftThisWeek,
            LimitDayType.Month => LeftThisMonth,
            _ => null,
        };
        mGroup.Active = text is not null;
        int left = row.limitCount - CachingManager.Instance.Purchases.GetLimitUseCount(row.index);
        if (text is { } id)
            mLimit.SetText(UIUtils.StringFormat(id, left, row.limitCount));
    }
}
