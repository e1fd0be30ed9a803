using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.NightShift;

/// <summary>
/// Three quests a day, and rewards for how many were completed in all. Its lists: the day's end and the total; the rewards claimed;
/// what each quest has got today; the kinds of block whose quests were claimed today. <c>last</c> is the key of today's quest row.
/// </summary>
public sealed class NightShiftEvent() : LiveEvent(LimitedEvent.NIGHTSHIFT, 2, 0, QuestsADay, 0)
{
    public const int ClaimedRewards = 1, Collected = 2, ClaimedQuests = 3;

    private const int QuestsADay = 3, FirstRow = 10001, SecondsADay = 86400, TotalPlace = 1;

    public override bool Daily => true;

    public static long TotalOf(EventApiData? record) => record.GetEventValue(0, TotalPlace);

    public static void CountQuest(EventApiData record) => record.Raise(0, TotalPlace, 1);

    public static EventNightShiftQuestTable? TodayOf(EventApiData? record) => GameTableManager.GetNullableData<EventNightShiftQuestTable>(record?.last ?? 0);

    public static bool IsClaimed(EventApiData? record, EventNightShiftTable reward) => record.GetEventFirstArryValueList(ClaimedRewards).Contains(reward.index);

    public static bool CanClaim(EventApiData? record, EventNightShiftTable reward) => TotalOf(record) >= reward.requireCount && !IsClaimed(record, reward);

    public override void Begin(EventApiData record, EventMasterData row) => NewDay(record, row);

    /// <summary>Days are counted up to the day's end, so an event's first day has the second row.</summary>
    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.SetEventFirstArryValueList(Collected, 0);
        record.ClearEventFirstArryValueList(ClaimedQuests);
        int days = (int)((TimeManager.Instance.ServerTimeDayExpireLong - row.begin) / SecondsADay);
        int rows = GameTableManager.Instance.GetTableCount<EventNightShiftQuestTable>();
        record.last = FirstRow + (rows > 0 ? days % rows : days);
    }

    public override bool Badge(EventApiData record, EventMasterData row) =>
        GameTableManager.Instance.GetNightShiftTable().Exists(reward => CanClaim(record, reward))
        || (TodayOf(record) is { } today && Enumerable.Range(0, QuestsADay).Any(place => NightQuest.Of(record, today, place)?.CanClaim == true));

    public override void StageEnd(EventApiData record, bool won)
    {
        if (!won)
            return;
        foreach (var (place, kind) in (TodayOf(record)?.target ?? []).Index())
            record.Raise(Collected, place, QuestManager.Instance.GetBlockData(kind));
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventNightShiftPopup>(LimitedEvent.NIGHTSHIFT);
}
