using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Ui;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Lobby.Shop;

/// <summary>The game's own windows, items and texts, with a shop table of the tests' own and a clock that stands still.</summary>
public abstract class ShopTest : ContentWindowTest
{
    protected const int Heart = 5, Diamond = 6, Gold = 10, Hammer = 9010, Rainbow = 9021;
    protected const int AdDiamonds = 1, DailyGold = 2, AdGold = 3, Bag = 950503, ThreeHearts = 5, AdHeart = 9, Beginner = 950501, NoAds = 950502;

    /// <summary>Both an item that runs by the server's clock and its row.</summary>
    protected const int Timed = 77;

    private const string Shop = """
        index,tab,sort,itemId,itemIndex,itemCount,bonus,moneyType,price,limitType,limitCount,cooltime,onSale
        1,20,1,6,6,3,0,7,0,Day,5,600,1
        2,21,2,10,10,100,10,6,30,Day,2,0,1
        3,21,1,10,10,50,0,7,0,Day,5,600,1
        4,21,0,10,10,1000,0,6,9000,None,9,0,1
        950503,22,1,950503,950503,1,0,6,40,None,9,0,1
        5,10,1,5,5,3,0,6,8,None,9,0,1
        9,10,2,5,5,1,0,7,0,Day,5,0,1
        6,30,2,9010,9010,1,0,7,0,Day,1,0,1
        7,30,1,9010,9010,3,0,6,15,None,9,0,1
        8,41,1,9021,9021,3,0,6,15,None,9,0,1
        950501,90,1,950501,950501,1,0,6,20,Once,1,0,1
        950502,70,1,950502,950502,1,0,6,20,Month,1,0,1
        77,90,1,77,77,1,0,6,20,None,9,0,1
        """;

    protected ShopTest()
    {
        Run.Set<TimeProvider>(Clock);
        PlatformServices.Instance.Network = Connection;
        foreach (string archive in (string[])["tables", "images", "uitemplates"])
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        Run.Of<TextAssets>().FromArchives = path => TableText(Path.GetFileNameWithoutExtension(path)) is { } text ? Encoding.UTF8.GetBytes(text) : null;
        SystemManager.Instance.Initialize();
        foreach (object? _ in GameTableManager.Instance.LoadResourcesTables())
        {
        }

        Store.Initialize();
        TimeManager.Instance.StartTime();
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }

        Store.ExpireDataInitialize();
        _ = GameSceneManager.Instance;

        // The store follows the days only in the lobby and in a stage, and here is neither.
        TimeManager.Instance.AddTimeEvent<EventLocalTimeDayChange>(_ => Store.Days.ExpireLocalTimeDataRefresh());
        Own(Diamond, 70);
        Own(Gold, 0);
    }

    /// <summary>Noon of a Wednesday.</summary>
    protected SetClock Clock { get; } = new() { Now = 1_736_942_400 };

    protected SetNetwork Connection { get; } = new();

    protected static CachingManager Store => CachingManager.Instance;

    protected static ContentsConfiguration Conf => GameTableManager.Instance.ContentsConf!;

    protected static string? Toast => Windows.FindUIWindow<UIWindowToast>(active: true)?.mLabelToastMessage!.Text;

    protected static long Count(int item) => Store.Items.GetItemCount(item);

    protected static void Own(int item, long count) => Store.Items.AddItem(item, count - Count(item));

    protected static bool IsShown<T>() where T : UIBaseWindow => Windows.FindUIWindow<T>(active: true) is { mIsClose: false };

    protected static T Shown<T>() where T : UIBaseWindow =>
        Windows.FindUIWindow<T>(active: true) ?? throw new InvalidOperationException($"No {typeof(T).Name} is shown.");

    /// <summary>The cell that shows a row now.</summary>
    protected static UIShopItemBase Cell<TShop>(int row) where TShop : UIBaseWindow =>
        Shown<TShop>().Node.GetAllBelow<UIShopItemBase>(hiddenToo: false).Single(cell => cell.mTable.index == row);

    /// <summary>Lets all windows finish opening and closing.</summary>
    protected void Settle() => Seconds(0.4);

    /// <summary>Lets time pass on the device's clock.</summary>
    protected void Pass(long seconds)
    {
        Clock.Now += seconds;
        Seconds(1.1);
    }

    /// <summary>Closes the dialog that is shown, and returns what it said.</summary>
    protected string ConfirmDialog()
    {
        var dialog = Shown<UIWindowDialogCommon>();
        dialog.OnConfirmClick();
        Settle();
        return dialog.mDescription!.Text;
    }

    private string? TableText(string name) => name switch
    {
        "shop" => Shop,
        "item" => SceneWorld.Assets.Text(AssetKind.Text, name) + $"{Timed},1,0,1,1,0,1,0,2,2950001,3950001,0,{Timed},600,item_key,item_key\n",
        _ => SceneWorld.Assets.Text(AssetKind.Text, name),
    };

    protected sealed class SetNetwork : INetwork
    {
        public bool IsReachable { get; set; } = true;
    }
}
