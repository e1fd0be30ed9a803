using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.MagicPot;

/// <summary>
/// A pot that brews prizes from reagent, which destroyed blocks and ads bring every day. Its lists: the day's end; the reagent held; three counters.
/// </summary>
public sealed class MagicPotEvent() : LiveEvent(LimitedEvent.MAGICPOT, 1, 1, 3)
{
    public const int Reagent = 1, Counters = 2;

    /// <summary>Positions among the counters.</summary>
    public const int Blocks = 0, BlockClaims = 1, AdClaims = 2;

    /// <summary>The types of a claim.</summary>
    public const short ByBlocks = 0, ByAd = 1;

    /// <summary>The two draws: keys of their rows, and their gacha groups.</summary>
    public const short GOLD_GACHA_INDEX = 1800, BOOSTER_GACHA_INDEX = 1801;

    private const int PriceWithoutRow = 9999;

    /// <summary>The day's total of blocks that each claim needs.</summary>
    public static int[] Goals => GameTableManager.Instance.ContentsConf?.eMagicpotRequire ?? [];

    /// <summary>The reagent that one claim brings.</summary>
    public static int Portion => GameTableManager.Instance.ContentsConf?.eMagicpotCount ?? 0;

    public override bool Daily => true;

    public static long ReagentOf(EventApiData? record) => record.GetEventValue(Reagent, 0);

    public static int Count(EventApiData? record, int counter) => (int)record.GetEventValue(Counters, counter);

    public static int PriceOf(int draw) => GameTableManager.GetNullableData<EventMagicpotTable>(draw)?.gachaPrice ?? PriceWithoutRow;

    public static bool CanClaimBlocks(EventApiData? record)
    {
        int claims = Count(record, BlockClaims);
        return claims < Goals.Length && Count(record, Blocks) >= Goals[claims];
    }

    public override void NewDay(EventApiData record, EventMasterData row) => record.SetEventFirstArryValueList(Counters, 0);

    public override bool Badge(EventApiData record, EventMasterData row) =>
        CanClaimBlocks(record)
        || (ReagentOf(record) > 0 && GameTableManager.Instance.FindTable<EventMagicpotTable>()?.Any(draw => ReagentOf(record) >= draw.gachaPrice) == true);

    public override void StageEnd(EventApiData record, bool won)
    {
        if (!won)
            return;
        int destroyed = Math.Max(0, (int)QuestManager.Instance.GetCrashBlockCount());
        record.SetEventDataValue(Counters, Blocks, Math.Min(short.MaxValue, Count(record, Blocks) + destroyed));
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventMagicpotPopup>(LimitedEvent.MAGICPOT);
}
