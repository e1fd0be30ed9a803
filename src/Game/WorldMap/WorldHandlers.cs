/*
 * Handlers check a message against the tables and the player's state, take the payment if there is
 * one, and then change the state and raise the events that refresh the interface. Pay comes last
 * among the checks because it takes the goods itself, so nothing after it may refuse. Building a
 * ground, opening a decoration and buying an animal each pass one step of a theme: IsNextStep
 * admits the message and PassStep moves the stored index on.
 */
using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap;

/// <summary>The handlers of messages about the world. Each returns false when it refused its message, and has then changed nothing.</summary>
internal static class WorldHandlers
{
    private const int AnimalArrivesSound = 113;

    private static CachingManager Store => CachingManager.Instance;

    public static bool OnBuyWorldMessage(int worldIndex)
    {
        if (!GameTableManager.GetData<WorldTable>(worldIndex, out var theme) || Store.Worlds.IsHaveWorld(worldIndex))
            return false;
        // A limiting theme without a next step gives null, which also differs from COMPLETE, so
        // the purchase is refused.
        if (theme.themeLimit != 0 && (NaviType?)Store.Worlds.GetNextStep(theme.themeLimit)?.type != NaviType.COMPLETE)
            return false;
        // The best stage must lie beyond the limit: for a limit of 100, 100 is refused and 101
        // passes.
        if (theme.stageLimit != 0 && Store.Stages.GetBestStageNormal() <= theme.stageLimit)
            return false;
        if (!Pay(theme.moneyType, theme.price, LogSubType.THEME_BUY, worldIndex))
            return false;

        // Added before the goods event, so its listeners already find the theme owned; the buy
        // popup then leaves its price alone.
        Store.Worlds.AddWorldData(worldIndex);
        GoodsChanged();
        // A theme that the switch doesn't list, such as 310000, reports nothing.
        if (AttributionEventOf(worldIndex) is { } report)
            AttributionManager.Instance.SendEvent(report, once: true);
        return true;
    }

    public static bool OnGroundBuildingMessage(GroundBuildingMsg msg)
    {
        // The theme comes from the ground's own row. The message adds the index its sender saw, so
        // the same message sent twice is refused the second time.
        if (!GameTableManager.GetData<WorldGroundTable>(msg.groundIndex, out var ground) || !IsNextStep(ground.theme, msg.currentNaviIndex))
            return false;
        PassStep(ground.theme, msg.currentNaviIndex);
        return true;
    }

    /// <summary>The sender has drawn the reward.</summary>
    public static bool OnDecoOpenMessage(DecoBuildingMsg msg)
    {
        if (!GameTableManager.GetData<WorldDecoTable>(msg.stepIndex, out var deco) || !IsNextStep(deco.theme, msg.currentNaviIndex))
            return false;

        // The reward and its log go in before PassStep, which raises the write event, so that they
        // are in the state by then.
        Store.Items.AddItem(msg.itemIndex, msg.itemCount);
        Store.Logs.AddCommonItemLogCache(LogSubType.STEP_REWARD, msg.itemIndex, msg.itemCount, msg.stepIndex);
        PassStep(deco.theme, msg.currentNaviIndex);
        UIEvent.Invoke<EventGoodsChange>();
        return true;
    }

    public static bool OnBuyActorMessage(BuyActorMsg msg)
    {
        int actor = msg.mTable.index, theme = GameTableManager.GetActorThemeID(actor);
        if (!IsNextStep(theme, msg.currentNaviIndex))
            return false;

        Store.Actors.SetActorData(actor, badge: true);
        // For a theme that isn't on show only the record is set; CreateWorldInActor places the
        // animal when that theme's world is filled.
        if (theme == Store.Worlds.LastShowWorldIndex)
        {
            SoundManager.Instance.PlaySound(AnimalArrivesSound);
            WorldMapManager.Instance.DirectCreateActor(actor);
        }

        PassStep(theme, msg.currentNaviIndex);
        UIEvent.Invoke<EventGoodsChange>();
        return true;
    }

    public static bool OnBuildImmediatelyMessage(BuildImmediatelyMsg msg)
    {
        // This only takes the diamonds and logs them; msg.index serves the log, and no step is
        // passed here.
        if (!Pay((int)GoodsType.Diamond, msg.useDiamond, LogSubType.BUILD_INSTANT, msg.index))
            return false;
        GoodsChanged();
        return true;
    }

    /// <summary>A drop belongs to its animal's theme: the shown one changes a moment before the old world is gone.</summary>
    public static bool OnCreateProduceItemMessage(CreateProduceItemMsg msg)
    {
        if (Store.Actors.GetActorData(msg.index) is null || !GameTableManager.IsContainsData<ActorTable>(msg.index))
            return false;

        // Records are reused through Spares, so both fields must be written over before the record
        // is handed on.
        var drop = WorldMapManager.Instance.Spares.TakeRecord();
        drop.pos = msg.genPos;
        drop.actorIndex = msg.index;
        if (Store.Worlds.AddWorldProduceItem(GameTableManager.GetActorThemeID(msg.index), drop))
            WorldMapManager.Instance.CreateProduceItem(drop);
        Store.DirtyCaching();
        return true;
    }

    /// <summary>A drop pays once, however often it is tapped while it fades.</summary>
    public static bool OnAcquireProduceItemMessage(ProduceItemData item)
    {
        // Removing the record is itself the check: a second tap no longer finds it and returns
        // before any gold is added.
        if (!Store.Worlds.RemoveWorldProduceItem(GameTableManager.GetActorThemeID(item.actorIndex), item))
            return false;

        // Without the configuration the drop is still taken and the message succeeds, with 0 gold.
        int gold = GameTableManager.Instance.ContentsConf?.animalDropGold ?? 0;
        Store.Items.AddItem((int)GoodsType.Gold, gold);
        Store.Logs.AddProduceAcireLogCache(LogSubType.PRODUCE, (int)GoodsType.Gold, gold, val1: item.actorIndex, val2: 0);
        GoodsChanged();
        return true;
    }

    /// <summary>Pays for care. The animal itself ends its need when the message has succeeded.</summary>
    public static bool OnRequireActorMessage(RequireActorMsg msg)
    {
        if (Store.Actors.GetActorData(msg.actorIndex) is null)
            return false;
        if (!Pay(msg.requireItemIndex, msg.requireItemCount, LogSubType.ANIMAL_CARE, msg.actorIndex))
            return false;
        GoodsChanged();
        return true;
    }

    /// <summary>Whether the stage allows a step is for the navigator to ask: the tutorial takes the first one regardless.</summary>
    private static bool IsNextStep(int theme, int navi) =>
        Store.Worlds.GetWorldData(theme)?.world.navi == navi && GameTableManager.IsContainsData<WorldNaviTable>(navi + 1);

    /// <summary>
    /// Call it only after IsNextStep, which makes sure that navi is the stored index and that a row
    /// follows it. With 7 stored, it becomes 8, and a late message that still carries 7 is refused.
    /// </summary>
    private static void PassStep(int theme, int navi)
    {
        // The new index is set before the events, so listeners that ask for the next step get the
        // new one.
        Store.Worlds.SetNaviIndex(theme, navi + 1);
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
        UIEvent.Invoke<EventWorldNaviRefrsh>();
    }

    /// <summary>A player who can't pay is led to the shop instead.</summary>
    private static bool Pay(int item, long count, LogSubType reason, int subject)
    {
        if (!Store.Items.IsUseItem(item, count))
        {
            // No callback goes along, so a purchase in the shop doesn't resume what was refused;
            // the player has to ask for it again.
            ShopWindows.LackITemShopOpen(item, count, succesBuyCallBack: null);
            return false;
        }

        Store.Items.AddItem(item, -count);
        Store.Logs.AddCommonItemLogCache(reason, item, (int)-count, subject);
        return true;
    }

    /// <summary>
    /// Unlike PassStep, this only marks the state dirty and doesn't raise the write event.
    /// </summary>
    private static void GoodsChanged()
    {
        Store.DirtyCaching();
        UIEvent.Invoke<EventGoodsChange>();
    }

    private static string? AttributionEventOf(int theme) => theme switch
    {
        320000 => "savannah_289stage",
        330000 => "jungle_589stage",
        340000 => "iceage_889stage",
        350000 => "Jurassic_1189stage",
        _ => null,
    };
}
