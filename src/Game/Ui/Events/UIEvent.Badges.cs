namespace Brambello.Game.Ui.Events;

/// <summary>What waits for the player behind a button. A change tells whoever shows the badge.</summary>
public static partial class UIEvent
{
    public static bool QuestBadge
    {
        get => Our.mQuestBadge;
        set => Set<EventQuestBadge>(ref Our.mQuestBadge, value);
    }

    public static bool NormalShopFreeBadge
    {
        get => Our.mShopFreeGoldBadge;
        set => Set<FreeItemGoldBadge>(ref Our.mShopFreeGoldBadge, value);
    }

    public static bool HeartShopFreeBadge
    {
        get => Our.mShopFreeHeartBadge;
        set => Set<FreeItemHartBadge>(ref Our.mShopFreeHeartBadge, value);
    }

    public static bool ShopFreeCharactersBadge
    {
        get => Our.mShopFreeCharactersBadge;
        set => Set<FreeItemCharacterBadge>(ref Our.mShopFreeCharactersBadge, value);
    }

    public static bool ShopFreePackageBadge
    {
        get => Our.mShopFreePackageBadge;
        set => Set<FreeItemPackageBadge>(ref Our.mShopFreePackageBadge, value);
    }

    /// <summary>Only its change tells anything: it always reads false.</summary>
    public static bool BuyActorSpecies
    {
        get => false;
        set => Set<EventActorSpeciesBadge>(ref Our.mBuyActorSpecies, value);
    }

    private static void Set<T>(ref bool flag, bool value) where T : UIEventBase
    {
        if (flag == value) return;
        flag = value;
        Invoke<T>();
    }
}
