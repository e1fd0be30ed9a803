using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Shop;

/// <summary>A window that sells rows of the shop table. It fills itself again at midnight, when limits begin anew.</summary>
public abstract class UIWindowShopBase : UIWindowCache
{
    private const int LimitReached = 11001001, AdLimitReached = 1021001, AdCoolsDown = 1021002;

    /// <summary>Whether the row's limit still allows a purchase; a dialog tells the player when it doesn't.</summary>
    public static bool IsBuyItem(ShopTable row)
    {
        if (!ShopChecks.ShopLimitDayCheck(row))
            return true;
        UIWindowDialogCommon.BaseOpen(LimitReached, callBack: null);
        return false;
    }

    /// <summary>Buys a row: after a confirmation when it costs goods, at once when its ad has been watched.</summary>
    public virtual void OnBuytem(ShopTable row)
    {
        if (mIsClose || !UIUtils.GoodsCheck((GoodsType)row.moneyType, row.price) || !IsBuyItem(row))
            return;

        if (row.IsPaidByAd())
        {
            if (!new ShopBuyMsg(row.index).Send())
                return;
            ShopBuySuccessCallBack();
            UIEvent.Invoke<EventGoodsChange>();
        }
        else if ((GoodsType)row.moneyType is GoodsType.Gold or GoodsType.Diamond or GoodsType.Heart)
        {
            ShopWindows.CreateShopBuyPopup(row, ShopBuySuccessCallBack);
        }
    }

    public virtual void ShopBuySuccessCallBack() { }

    /// <summary>Shows the rows as they are now.</summary>
    public virtual void Refresh() { }

    public virtual void OnScrollUpdateItem(int index, Node cell) { }

    /// <summary>Gives a list one entry for each row of a tab; <see cref="OnScrollUpdateItem"/> fills its cells. The game doesn't use it yet.</summary>
    /// <param name="countRowORColumn">Not used: the list works out how many cells fit.</param>
    public void ScorllListInit(UIListView? list, int tab, int countRowORColumn, float itemSizeX, float itemSizeY)
    {
        if (list is null)
            return;
        list.OnUpdateItem = OnScrollUpdateItem;
        list.Init(itemSizeX, itemSizeY, GameTableManager.Instance.GetShopTableCount(tab), forceItemSize: false);
    }

    [Operation]
    public void OnClose()
    {
        if (!mIsClose)
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>The store has listened since the start of the game, so the limits are reset before this window gets the event of the new day.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenToTimeWhileEnabled<EventLocalTimeDayChange>(OnNewDay);
    }

    /// <summary>Gives the cells the rows of a tab in their order, and hides the spare ones.</summary>
    protected static void FillCells(UIShopItemBase[] cells, int tab, Action<ShopTable> click)
    {
        var rows = GameTableManager.Instance.GetTabShopTableList(tab);
        for (int i = 0; i < cells.Length; i++)
        {
            cells[i].SetActiveSelf(i < rows.Count);
            if (i < rows.Count)
                cells[i].SetInfo(rows[i], click, refresh: null);
        }

        cells.FirstOrDefault()?.Node.Parent?.Get<Table>()?.Reposition();
    }

    /// <summary>Plays an ad for a row within its limit and cool time, and buys the row when the ad pays.</summary>
    protected void BuyForAd(ShopTable row, AdApiType type)
    {
        if (mIsClose || !ShopChecks.LimitCountCheck(row, AdLimitReached) || !ShopChecks.CooltimeCheck(row, AdCoolsDown))
            return;
        AdManager.Instance.ShowRewardedAd(type, () => OnBuytem(row));
    }

    private void OnNewDay(IEvent? data) => Refresh();
}
