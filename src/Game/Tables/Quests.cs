namespace Brambello.Game.Tables;

public enum QuestType { Daily, Once, MAX }

public enum QuestSubType
{
    None, Attend, Ceremony, GetItem, UseItem, Destroy, DestroyBomb, DestroyObstacle, DailyComplete,
    Advertisement, JoinDepratment, HeartRequest, StageClearSuccess, Continue, AdView,
}

/// <summary>Something to do <c>require</c> times. A day's missions hold one quest of each group.</summary>
public class QuestBaseTable
{
    public QuestSubType subType;
    public short group, targetType;
    public int index, target, desc, require;
}

public sealed class QuestTable : QuestBaseTable
{
    public QuestType type;
    public short sortTop;
    public int next, step, name, rewardId, rewardcount;
}

/// <summary>A gift for a player who was away for <c>day</c> days.</summary>
public struct ReturnGiftTable
{
    public short day;
    public int index, giftId, giftCount;
}

public struct AttendanceTable
{
    public int index;
    /// <summary>The row that follows.</summary>
    public int next;
    public short attendanceNum, week, day;
    public int rewardId, rewardCount;
}

/// <summary>A level of a season's pass, with a free and a paid reward.</summary>
public struct PlayPassTable
{
    public short index, month;
    public int rewardId, rewardId2, medal, medalTotal;
    public long rewardCount, rewardCount2;
}
