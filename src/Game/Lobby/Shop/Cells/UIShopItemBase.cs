using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Lobby.Shop.Cells;

public enum ShopButtonType { PERCHASE, AD, COOLTIME, SOLD_OUT }

/// <summary>Draws one row of a shop, with the one button that its state calls for.</summary>
public class UIShopItemBase : Component
{
    private const int SoldOut = 1004020, OnSaleAgain = 1004022;
    private const string InvalidOffer = "잘못된 상품입니다";

    public LimitTimeGroup? mLimitTimeGroup;
    public PerchaseGroup? mPerchaseGroup;
    public ShopBaseItmeGroup? mAdGroup, mSoldOutGroup;
    public CoolTimeGroup? mCoolTimerGroup;

    private Action<ShopTable>? mPerchaseCallBack;
    private Action? mTabItemRefrshCallBack;

    /// <summary>The Unix time from which the row can be taken again.</summary>
    private long available;

    public ShopTable mTable { get; private set; }

    public ShopButtonType mPriceButtonType { get; private set; }

    private long CoolSeconds => Math.Max(available - TimeManager.Instance.GetCurrentServerTimeLong, 0);

    /// <param name="click">Buys the row.</param>
    /// <param name="refresh">Fills the shop again, when a tap finds that the row's period is over.</param>
    public virtual void SetInfo(ShopTable row, Action<ShopTable>? click, Action? refresh)
    {
        mTable = row;
        mPerchaseCallBack = click;
        mTabItemRefrshCallBack = refresh;
        available = CachingManager.Instance.Purchases.GetPurchaseCooltime(row.index);
        mPriceButtonType = StateOf(row);
        ShowIn(ShopButtonType.PERCHASE, mPerchaseGroup);
        ShowIn(ShopButtonType.AD, mAdGroup);
        ShowIn(ShopButtonType.SOLD_OUT, mSoldOutGroup);
        ShowIn(ShopButtonType.COOLTIME, mCoolTimerGroup);
        if (mPriceButtonType == ShopButtonType.COOLTIME)
            mCoolTimerGroup?.ShowTime(CoolSeconds);
        mLimitTimeGroup?.SetInfo(row);
    }

    [Operation]
    public void OnPriceButtonClick()
    {
        if (mPriceButtonType == ShopButtonType.SOLD_OUT)
            ExplainSoldOut();
        else if (mPriceButtonType != ShopButtonType.COOLTIME)
            mPerchaseCallBack?.Invoke(mTable);
    }

    protected override void OnFrame()
    {
        if (mPriceButtonType != ShopButtonType.COOLTIME)
            return;

        long seconds = CoolSeconds;
        if (seconds > 0)
            mCoolTimerGroup?.ShowTime(seconds);
        else
            SetInfo(mTable, mPerchaseCallBack, mTabItemRefrshCallBack);
    }

    private ShopButtonType StateOf(ShopTable row)
    {
        if (ShopChecks.IsSoldOut(row))
            return ShopButtonType.SOLD_OUT;
        if (CoolSeconds > 0)
            return ShopButtonType.COOLTIME;
        return row.IsPaidByAd() ? ShopButtonType.AD : ShopButtonType.PERCHASE;
    }

    private void ShowIn(ShopButtonType state, ShopBaseItmeGroup? group)
    {
        if (state == mPriceButtonType)
            group?.SetInfo(mTable);
        else
            group?.SetOff();
    }

    private void ExplainSoldOut()
    {
        var clock = TimeManager.Instance;
        switch (mTable.limitType)
        {
            case LimitDayType.Once: UIWindowDialogCommon.BaseOpen(SoldOut, callBack: null); break;
            case LimitDayType.Day: ExplainSoldOutUntil(clock.DayExpire); break;
            case LimitDayType.Week: ExplainSoldOutUntil(clock.WeekExpire); break;
            case LimitDayType.Month: ExplainSoldOutUntil(clock.MonthExpire); break;
            default: UIWindowDialogCommon.BaseOpen(InvalidOffer, _ => mTabItemRefrshCallBack?.Invoke()); break;
        }
    }

    private void ExplainSoldOutUntil(int date)
    {
        long seconds = (long)(UIUtils.GetDateTimeFromIntDate(date) - TimeManager.Instance.GetLocalTime).TotalSeconds;
        if (seconds > 0)
            UIWindowDialogCommon.BaseOpen($"{GameTableManager.GetText(SoldOut)}\n{UIUtils.GetRemainTime(seconds, oneLine: true)}", callBack: null);
        else
            UIWindowDialogCommon.BaseOpen(OnSaleAgain, _ => mTabItemRefrshCallBack?.Invoke());
    }
}
