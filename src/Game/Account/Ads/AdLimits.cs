using Brambello.Game.Tables;

namespace Brambello.Game.Account.Ads;

/// <summary>How many rewarded ads of each kind a day allows, and whose day that is.</summary>
public static class AdLimits
{
    private const int FortunesWithoutTable = 7, CapsulesADay = 6;

    /// <summary>The ads of live events are counted by the server's day, all others by the device's.</summary>
    public static ReadOnlySpan<AdApiType> serverTimeAdTypes => [AdApiType.EVENT_FORTUNE, AdApiType.EVENT_CAPSULE, AdApiType.EVENT_MAGICPOT];

    public static bool IsCountedByServerDay(AdApiType type) => serverTimeAdTypes.Contains(type);

    /// <summary>0 until the tables are loaded.</summary>
    public static int MaxOf(AdApiType type)
    {
        var tables = GameTableManager.Instance;
        if (tables.ContentsConf is not { } conf)
            return 0;

        return type switch
        {
            AdApiType.DAILY_QUEST => 1,
            AdApiType.STAGE_CONTINUE => conf.continueCommercial,
            AdApiType.STAGE_BOOSTER => conf.adBoostMainCnt,
            AdApiType.STAGE_SCORE => conf.adBoostSpecialCnt,
            AdApiType.STAGE_GOLD => tables.SystemConf is { clearADDailyCnt: not 0 } system ? system.clearADDailyCnt : int.MaxValue,
            AdApiType.STAGE_HEART => conf.adGameHeartCount,
            AdApiType.SHOP_GOLD or AdApiType.SHOP_HEART or AdApiType.SHOP_DIAMOND or AdApiType.ITEM_RECOVER_DEBUFF => 999,
            AdApiType.EVENT_FORTUNE => tables.FindTable<EventFortuneTable>()?.Count ?? FortunesWithoutTable,
            AdApiType.EVENT_MAGICPOT => 3,
            AdApiType.EVENT_CAPSULE => CapsulesADay - (conf.eCapsuleRequire?.Length ?? 0),
            >= AdApiType.ITEM_MILKYCANDY and <= AdApiType.ITEM_BOMBCANDY => 99999,
            AdApiType.BUILDING_VESSELS => 7,
            _ => 0,
        };
    }
}
