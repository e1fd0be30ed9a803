using Brambello.Engine.Scenes;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Animals;
using Brambello.Game.WorldMap.Themes;

namespace Brambello.Game.Tests.Economy;

/// <summary>A look at the island: coins are picked up, animals cared for, and whatever the stages allow is built.</summary>
public sealed class WorldRound(Player player)
{
    private static CachingManager Store => CachingManager.Instance;

    private static WorldMapManager Map => WorldMapManager.Instance;

    /// <summary>The first theme that the player doesn't own.</summary>
    public static WorldTable? NextTheme => GameTableManager.Instance.GetSortWorldTables()!
        .Where(static theme => !Store.Worlds.IsHaveWorld(theme.index)).Cast<WorldTable?>().FirstOrDefault();

    private Hand Hand => player.Hand;

    public void TendAnimals()
    {
        foreach (var animal in Map.GetAllActor())
            CareFor(animal);
        SceneWorld.Current.Find<ActorProduce>()?.OnSelectable();
        player.Book(Source.Animals);
    }

    /// <summary>False when there was nothing to build.</summary>
    public bool Build()
    {
        bool hasBuilt = false;
        while (Map.CanNaviProgress() || BuyTheme())
        {
            var navigator = Hand.BackToLobby().mNaviGroup!;
            player.Claim<UIWindowLobby>(Source.Steps, navigator.OnReadyClcik);
            navigator.OnActionClcik();
            if (Map.GetWorldStartNavi() == NaviType.COMPLETE)
                Hand.Await<UIThemeComplete>();
            Hand.BackToLobby();
            player.Book(Source.Steps);
            hasBuilt = true;
        }

        return hasBuilt;
    }

    private bool BuyTheme()
    {
        if (NextTheme is not { } theme || !Store.Worlds.IsComplete(theme.themeLimit) || Store.Stages.GetBestClearStageNormal() < theme.stageLimit)
            return false;

        new Shopping(player).TopUpGold(theme.price);
        if (Goods.Held(Goods.Gold) < theme.price)
        {
            player.Diary.WaitsForGold++;
            return false;
        }

        Hand.BackToLobby().Node.GetAllBelow<UIWorldWidget>().Single(static button => button.mBuy!.Active).OnThemeClick();
        Hand.Await<UIWorldBuyPopup>().OnBuyClick();
        Hand.Until(static () => Hand.Shown<UILoadThemeFade>() is null);
        player.Book(Source.Themes);
        return true;
    }

    private void CareFor(Actor animal)
    {
        if (animal.GetAniState() is not (ActorAniState.PAIN or ActorAniState.HUNGRY or ActorAniState.SlEEP))
            return;

        var balloon = animal.Node.GetBelow<ActorBalloon>()!;
        balloon.OnClickBalloon();
        if (Hand.Shown<UIWindowActorItemShop>() is { } shop)
        {
            if (Shopping.CanSpare(shop.mItems[0].mTable))
                shop.mItems[0].OnPriceButtonClick();
            Hand.BackToLobby();
            player.Book(Source.Animals);
            balloon.OnClickBalloon();
        }

        Hand.Shown<UIItemUsePopup>()?.OnConfirmClick();
        Hand.BackToLobby();
        player.Book(Source.Animals);
    }
}
