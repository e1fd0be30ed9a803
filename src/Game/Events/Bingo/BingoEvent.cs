using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Bingo;

/// <summary>
/// A card of nine quests, another one each day. Its lists: the day's end and group; the quests' counts; the quests done; the rewards received.
/// </summary>
public sealed class BingoEvent() : LiveEvent(LimitedEvent.BINGO, 2, Quests, 0, 0)
{
    public const int Quests = 9;
    public const int Day = 0, Counts = 1, Done = 2, Received = 3;

    /// <summary>The position of the quest group in the day's list.</summary>
    public const int Group = 1;

    private const int SecondsPerDay = 86400;

    public override bool Daily => true;

    /// <summary>The lines of the record's day; the last row is the full card.</summary>
    public static List<EventBingoRewardTable> RewardsOf(EventApiData? record) =>
        GameTableManager.Instance.GetBingoRewardTable(record.GetEventValue(Day, Group)) ?? [];

    public static bool IsLineComplete(EventApiData? record, EventBingoRewardTable line) =>
        line.questList is { Length: > 0 } quests && quests.All(quest => record.GetEventFirstArryValueList(Done).Contains(quest));

    public static bool IsCardComplete(EventApiData? record) => record.GetEventFirstArrayCount(Done) >= Quests;

    public static bool IsReceived(EventApiData? record, EventBingoRewardTable reward) => record.GetEventFirstArryValueList(Received).Contains(reward.index);

    /// <summary>The groups take turns from the event's first day on, by the player's calendar.</summary>
    public static int GetTodayBingoGroupIndex(EventMasterData row)
    {
        long gap = CachingManager.Instance.Player.GetTimeGap();
        long now = TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn;
        int days = (int)((now + gap) / SecondsPerDay - (row.begin + gap) / SecondsPerDay);
        int groups = GameTableManager.Instance.mMaxBingoDay;
        return (groups > 0 ? days % groups : days) + 1;
    }

    /// <summary>Gives the running bingo's record these lists, and builds the quests from them. The game doesn't use it yet.</summary>
    public static void SetBingoEventData(List<List<long>> lists)
    {
        if (CachingManager.Instance.Events.RunningRecord(LimitedEvent.BINGO) is not { } record)
            return;
        record.data = lists;
        QuestManager.Instance.CreateBigoQuestRefrsh();
    }

    public override void Begin(EventApiData record, EventMasterData row) => NewDay(record, row);

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.SetEventDataValue(Day, Group, GetTodayBingoGroupIndex(row));
        record.SetEventFirstArryValueList(Counts, 0);
        record.ClearEventFirstArryValueList(Done);
        record.ClearEventFirstArryValueList(Received);
    }

    /// <summary>The record may be another day's or another account's by now, so the quests are built from it again.</summary>
    public override void Mend(EventApiData record)
    {
        QuestManager.Instance.ClearBingoQuest();
        QuestManager.Instance.CreateBigoQuestRefrsh();
    }

    public override bool Badge(EventApiData record, EventMasterData row) =>
        RewardsOf(record).Exists(line => IsLineComplete(record, line) && !IsReceived(record, line));

    public override void Open() => EventWindows.CreateEventUI<UIEventBingoPopup>(LimitedEvent.BINGO);
}
