using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Economy;

/// <summary>What the player takes from the shops. They keep the diamonds for a continue, and put gold aside as the next theme comes nearer.</summary>
public sealed class Shopping(Player player)
{
    private const int ToolBox = 950504, PicnicBag = 950503, GoldForDiamonds = 2201;
    private const int GoldOfAStage = 120, LastDayForThePass = 15, PlentyOfGold = 2500, PlentyOfContinues = 5;

    private static CachingManager Store => CachingManager.Instance;

    private static ContentsConfiguration Conf => GameTableManager.Instance.ContentsConf!;

    private static int GoldPutAside
    {
        get
        {
            if (WorldRound.NextTheme is not { } theme)
                return 0;
            int stagesLeft = Math.Max(theme.stageLimit - Store.Stages.GetBestStageNormal(), 0);
            return Math.Max(theme.price - stagesLeft * GoldOfAStage, 0);
        }
    }

    public static bool IsRichInGold => Goods.Held(Goods.Gold) - GoldPutAside >= PlentyOfGold;

    private Hand Hand => player.Hand;

    public static bool CanSpare(ShopTable row) =>
        IsOffered(row) && Goods.Held(row.moneyType) - row.price >= (row.moneyType == Goods.Gold ? GoldPutAside : Conf.continueCost![0]);

    public void TakeFreeOffers()
    {
        foreach (var row in Goods.Shop.Where(static row => row is { price: 0, tab: (int)ShopType.NORMAL or (int)ShopType.NORMAL_TOP } && IsOffered(row)))
        {
            if (!row.IsPaidByAd())
                BuyInMainShop(row, Source.Gifts);
            else if (player.Habits.WatchesAds)
                player.ClaimForAd<UIWindowLobby>(Source.Ads, () => Open<UIWindowShop>(ShopWindows.CreateShopUI).OnBuytem(row));
        }
    }

    public void BuyWhatIsWorthIt(int dayOfMonth)
    {
        if (Store.BeginnerPackage.IsBeginnerPackageShowWidget() && CanSpare(Row(Conf.beginnerPackageIndex)))
            Confirm(Source.Bags, () => Open<UIWindowShopBeginnerPackage>(Hand.BackToLobby().OnBeginnerPackageClick).OnBuytem(Row(Conf.beginnerPackageIndex)));
        if (dayOfMonth <= LastDayForThePass && !Store.PlayPass.HasPaidTrack && CanSpare(Row(Conf.attendanceId)))
            Confirm(Source.Pass, Open<UIWindowBattlePass>(LobbyShortcuts.CreateBattlePassUI).OnBuyPaidClick);
        if (Goods.Held(Goods.Hammer) + Goods.Held(Goods.Dynamite) <= 1 && CanSpare(Row(ToolBox)))
            BuyInMainShop(Row(ToolBox), Source.Bags);
        if (IsRichFor(Row(Conf.adremovePackageIndex)))
            Confirm(Source.Bags, Open<UIWindowShopAdRemove>(Hand.BackToLobby().mEvnetGroup!.OnClickAdRemoveButton).mItemHelper[0].OnPriceButtonClick);
        if (IsRichFor(Row(PicnicBag)))
            BuyInMainShop(Row(PicnicBag), Source.Bags);
        foreach (int item in Goods.Items.Where(static item => Goods.Held(item) == 0))
            Restock(item);
        if (Goods.Held(Goods.Diamond) < Conf.continueCost![0] && CanSpare(Row(GoldForDiamonds)))
            BuyInMainShop(Row(GoldForDiamonds), Source.Exchange);
    }

    /// <summary>Changes diamonds into gold, if that is enough for the price.</summary>
    public void TopUpGold(int price)
    {
        var packs = Goods.Packs(Goods.Gold);
        long Missing() => price - Goods.Held(Goods.Gold);
        if (Goods.Worth(Goods.Diamond, Goods.Held(Goods.Diamond) - packs[0].price) < Missing())
            return;
        while (Missing() > 0)
            BuyInMainShop(packs.LastOrDefault(pack => pack.itemCount <= Missing(), packs[0]), Source.Exchange);
    }

    /// <summary>False when the player has no heart and gets none.</summary>
    public bool FindHeart()
    {
        if (Store.Hearts.IsStageStartAble())
            return true;

        var rows = Goods.Shop.FindAll(static row => row is { itemId: Goods.Heart, itemCount: 1 } && IsOffered(row));
        var heart = rows.Find(row => row.IsPaidByAd() ? player.Habits.WatchesAds : row.moneyType == Goods.Gold && CanSpare(row));
        if (heart.index == 0)
            return false;

        var cell = Open<UIWindowShopHeart>(ShopWindows.CreateHeartShopUI).mItems.Single(cell => cell.mTable.index == heart.index);
        if (heart.IsPaidByAd())
            player.ClaimForAd<UIWindowLobby>(Source.Ads, cell.OnPriceButtonClick);
        else
            Confirm(Source.Hearts, cell.OnPriceButtonClick);
        return true;
    }

    private static ShopTable Row(int index) => GameTableManager.GetNullableData<ShopTable>(index)!.Value;

    private static bool IsOffered(ShopTable row) => !ShopChecks.IsSoldOut(row) && ShopChecks.CooltimeCheck(row, toastIndex: 0);

    private static bool IsRichFor(ShopTable bag) => IsOffered(bag) && Goods.Held(Goods.Diamond) >= bag.price + PlentyOfContinues * Conf.continueCost![0];

    /// <summary>Takes the item's ad, or else its smallest pack, in the shop that its empty button opens.</summary>
    private void Restock(int item)
    {
        var offer = Goods.Shop.Find(row => row.itemId == item && (row.IsPaidByAd() ? player.Habits.WatchesAds && IsOffered(row) : CanSpare(row)));
        if (offer.index == 0)
            return;

        var shop = Open<UIWindowItemShop>(() => ShopWindows.LackITemShopOpen(item, maxNeedCount: 1, succesBuyCallBack: null));
        var cell = shop.mItems.First(cell => cell.mTable.index == offer.index);
        if (offer.IsPaidByAd())
            player.ClaimForAd<UIWindowLobby>(Source.Ads, cell.OnPriceButtonClick);
        else
            player.Claim<UIWindowLobby>(Source.Items, cell.OnPriceButtonClick);
    }

    private void BuyInMainShop(ShopTable row, Source source) => Confirm(source, () => Open<UIWindowShop>(ShopWindows.CreateShopUI).OnBuytem(row));

    private void Confirm(Source source, Action choose)
    {
        choose();
        player.Claim<UIWindowLobby>(source, Hand.Await<UIShopBuyPopup>().OnConfirmClick);
    }

    private T Open<T>(Action open) where T : UIBaseWindow
    {
        open();
        return Hand.Await<T>();
    }
}
