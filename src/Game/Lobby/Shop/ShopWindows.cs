using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Opens the shops. Each first hides the shops that would lie below it.</summary>
public static class ShopWindows
{
    private static UIManager Windows => UIManager.Instance;

    public static void CreateHeartShopUI()
    {
        Hide<UIWindowShop>();
        Hide<UIShopBuyPopup>();
        if (Windows.GetTopUI() is UIWindowShopHeart { mIsClose: false })
            return;
        Hide<UIWindowShopHeart>();
        Windows.OpenModalWindow<UIWindowShopHeart>();
    }

    public static void CreateShopUI()
    {
        Hide<UIWindowShopHeart>();
        Hide<UIShopBuyPopup>();
        CreateLobbyShopUI();
    }

    public static void CreateLobbyShopUI()
    {
        if (Windows.GetTopUI() is UIWindowShop { mIsClose: false } shop)
        {
            shop.SetInfo(null);
            return;
        }

        Hide<UIWindowShop>();
        Windows.OpenModalWindow<UIWindowShop>();
    }

    public static void CreateSkillItemShopUI(ItemTable item, Action? succesBuyCallBack) =>
        Windows.OpenModalWindow<UIWindowStageItemShop>()?.Init(item, succesBuyCallBack);

    public static void CreateStageReadyShopUI(ItemTable item, Action? succesBuyCallBack) =>
        Windows.OpenModalWindow<UIWindowStageReadyShop>()?.Init(item, succesBuyCallBack);

    public static void CreateAcotrItemShopUI(ItemTable item, Action? succesBuyCallBack) =>
        Windows.OpenModalWindow<UIWindowActorItemShop>()?.Init(item, succesBuyCallBack);

    /// <summary>Opens the shop that sells an item: the tens of the item's tab say which.</summary>
    /// <param name="maxNeedCount">Not used: the shops sell fixed packs.</param>
    /// <param name="succesBuyCallBack">Runs after a purchase in one of the three item shops.</param>
    public static void LackITemShopOpen(int itmeID, long maxNeedCount, Action? succesBuyCallBack)
    {
        if (GameTableManager.GetNullableData<ItemTable>(itmeID) is not { } item)
            return;

        switch (item.tapID / 10)
        {
            case 1: CreateHeartShopUI(); break;
            case 2: CreateShopUI(); break;
            case 3: CreateSkillItemShopUI(item, succesBuyCallBack); break;
            case 4: CreateStageReadyShopUI(item, succesBuyCallBack); break;
            case 5: CreateAcotrItemShopUI(item, succesBuyCallBack); break;
        }
    }

    /// <summary>Opens the shop that sells these goods; nothing happens where there is none.</summary>
    public static void MoveShop(GoodsType type)
    {
        if (type == GoodsType.Heart)
            CreateHeartShopUI();
        else if (type is GoodsType.Diamond or GoodsType.Gold)
            CreateShopUI();
    }

    /// <param name="mCloseCallBack">Runs when the row was bought; the popup then closes.</param>
    public static void CreateShopBuyPopup(ShopTable shopTable, Action? mCloseCallBack)
    {
        if (Windows.OpenModalWindow<UIShopBuyPopup>() is not { } popup)
            return;
        popup.SetData(shopTable);
        popup.SetSuccessCallBack(mCloseCallBack);
    }

    private static void Hide<T>() where T : UIBaseWindow => Windows.FindUIWindow<T>(active: true)?.InActive();
}
