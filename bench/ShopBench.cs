using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Messages;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tools;
using Brambello.Game.Ui;

namespace Brambello.Bench;

/// <summary>A settled frame of the main shop, with the game's own content and a cool time counting down.</summary>
internal static class ShopBench
{
    private const double FrameTime = 1 / 60.0;

    public static void Run()
    {
        string data = Directory.CreateTempSubdirectory("brambello").FullName, content = ContentFiles.FindFolder();
        using var run = new Run().Enter();
        Engine.Hosting.Run.Set(new FileRoots { Persistent = data, PackageAssets = content, BuiltIn = content + "/resources" });
        var world = new SceneWorld();
        world.Assets.OpenBuiltIn(Archive.Open(content + "/resources"));
        TemplateElements.AddTo(world.Builder);
        world.Scenes.LoadNow("FirstScene");
        while (world.Find("mLoginButton") is null)
            world.Frame(FrameTime);
        GameSceneManager.Instance.Start(ToolContent.Load());
        for (int i = 0; i < 600 || !ToolContent.IsLoaded; i++)
            world.Frame(FrameTime);
        CachingManager.Instance.ExpireDataInitialize();
        UIManager.Instance.RemoveUISubTopLayer();

        var topOffer = GameTableManager.Instance.GetTabShopTableList((int)ShopType.NORMAL_TOP)[0];
        new ShopBuyMsg(topOffer.index).Send();
        var shop = UIManager.Instance.OpenModalWindow<UIWindowShop>()!;
        for (int i = 0; i < 600; i++)
            world.Frame(FrameTime);
        if (shop.mTopExplain!.mPriceButtonType != ShopButtonType.COOLTIME)
            throw new InvalidOperationException("No countdown runs.");

        Meter.Measure("main shop with a countdown, one frame", () => world.Frame(FrameTime), 100_000);
        Directory.Delete(data, recursive: true);
    }
}
