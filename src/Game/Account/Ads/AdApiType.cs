namespace Brambello.Game.Account.Ads;

/// <summary>The purposes of rewarded ads. Each has its own count a day.</summary>
public enum AdApiType
{
    DAILY_QUEST = 1, STAGE_CONTINUE, STAGE_BOOSTER, STAGE_SCORE, STAGE_GOLD, SHOP_GOLD, SHOP_HEART, EVENT_FORTUNE, EVENT_MAGICPOT,
    EVENT_CAPSULE, STAGE_HEART, ITEM_MILKYCANDY, ITEM_ADDTURN, ITEM_RAINBOWCANDY, ITEM_FISTCANDY, ITEM_CROSSCANDY, ITEM_BOMBCANDY,
    BUILDING_VESSELS, ITEM_RECOVER_DEBUFF, SHOP_DIAMOND,
    ITEM_ACTOR_CURE = 30, ITEM_ACTOR_FOOD,
    PLAYPASS_REWARD = 40, BUILD_SHOP,

    /// <summary>No kind of ad: it has no record.</summary>
    CNT = 100,
}
