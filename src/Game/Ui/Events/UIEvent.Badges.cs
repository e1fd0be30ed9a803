namespace Brambello.Game.Ui.Events;

/// <summary>Whether something waits for the player behind a button. A change raises an event for whoever shows the badge.</summary>
public static partial class UIEvent
{
    public static bool QuestBadge
    {
        get => Instance.mQuestBadge;
        set => Set<EventQuestBadge>(ref Instance.mQuestBadge, value);
    }

    public static bool NormalShopFreeBadge
    {
        get => Instance.mShopFreeGoldBadge;
        set => Set<FreeItemGoldBadge>(ref Instance.mShopFreeGoldBadge, value);
    }

    public static bool HeartShopFreeBadge
    {
        get => Instance.mShopFreeHeartBadge;
        set => Set<FreeItemHartBadge>(ref Instance.mShopFreeHeartBadge, value);
    }

    public static bool ShopFreeCharactersBadge
    {
        get => Instance.mShopFreeCharactersBadge;
        set => Set<FreeItemCharacterBadge>(ref Instance.mShopFreeCharactersBadge, value);
    }

    public static bool ShopFreePackageBadge
    {
        get => Instance.mShopFreePackageBadge;
        set => Set<FreeItemPackageBadge>(ref Instance.mShopFreePackageBadge, value);
    }

    /// <summary>Only its change tells anything: it always reads false.</summary>
    public static bool BuyActorSpecies
    {
        get => false;
        set => Set<EventActorSpeciesBadge>(ref Instance.mBuyActorSpecies, value);
    }

    private static void Set<T>(ref bool flag, bool value) where T : UIEventBase
    {
        if (flag == value)
            return;
        flag = value;
        Invoke<T>();
    }
}
