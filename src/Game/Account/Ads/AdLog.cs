using Brambello.Game.Core;
using Brambello.Game.Core.Logs;

namespace Brambello.Game.Account.Ads;

/// <summary>Reports the life of ads to analytics and install attribution.</summary>
internal static class AdLog
{
    /// <summary>The name of both the stored counter and the events of a player's first rewarded ads.</summary>
    private const string FirstRewards = "AD_R_";
    private const int FirstRewardsReported = 11;

    public static void Step(string state) => LogManager.Send("Ad", new() { ["AdState"] = Text(state) });

    public static void Step(string state, AdRecord record) => Step(state, record.GetAdTypeString());

    public static void Step(string state, string kind) => LogManager.Send("Ad", new() { ["AdState"] = Text(state), ["AdType"] = Text(kind) });

    public static void Rewarded(AdApiType type)
    {
        if (EventOf(type) is { } name)
            LogManager.Send(name, new() { ["Count"] = Text("1") });
        int number = LocalPrefs.GetIntFromKey(FirstRewards, defaultValue: 0) + 1;
        if (number <= FirstRewardsReported)
        {
            AttributionManager.Instance.SendEvent(FirstRewards, number);
            LocalPrefs.SetIntFromKey(FirstRewards, number);
        }

        AttributionManager.Instance.SendAdRewardEvent();
    }

    private static LogData Text(string value) => new(TypeCode.String, value);

    private static string? EventOf(AdApiType type) => type switch
    {
        AdApiType.STAGE_BOOSTER => "Ad_Bomb",
        AdApiType.STAGE_SCORE => "Ad_ResultX2",
        AdApiType.STAGE_CONTINUE => "Ad_Continue",
        AdApiType.SHOP_HEART => "Ad_Heart",
        AdApiType.EVENT_FORTUNE or AdApiType.EVENT_MAGICPOT or AdApiType.EVENT_CAPSULE => "Ad_Event",
        AdApiType.BUILDING_VESSELS => "Ad_Trade",
        AdApiType.ITEM_RECOVER_DEBUFF => "Ad_Debuff",
        _ => null,
    };
}
