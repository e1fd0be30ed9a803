using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.State;

/// <summary>When the player was last here, and what coming back has brought. A day is stored as the date of the day after it.</summary>
public sealed class AttendanceRecord(CachingManager store)
{
    /// <summary>Today's reward has not been taken yet.</summary>
    public bool IsRewardDue => TimeManager.Instance.IsDayExpireOver(GetLoginRewardLastAttend());

    private AttendanceCache Attend => store.GameCache.userCache.attend;

    public AttendanceCache GetAttendCache() => Attend;

    /// <summary>The row of the last reward that was taken; 0 before the first.</summary>
    public int GetLoginRewardIndex() => Attend.lastRewardIndex;

    public void SetLoginRewardIndex(int index) => Attend.lastRewardIndex = index;

    /// <summary>The day on which that reward was taken, stored as the date of the next day.</summary>
    public int GetLoginRewardLastAttend() => Attend.lastRewardDate;

    public void SetLoginRewardLastAttend() => Attend.lastRewardDate = TimeManager.Instance.DayExpire;

    /// <summary>Notes what the login announced. A player who has never played takes no last time from the server.</summary>
    public void SetGiftInfo(long time, int item, int count)
    {
        if (Attend.lastTime != 0)
            Attend.lastTime = time;
        Attend.giftItem = item;
        Attend.giftCount = count;
    }

    public void GiftClear() => Attend.giftItem = Attend.giftCount = 0;

    public long GetLastGamePlayTime() => Attend.lastTime;

    public void SetLastGamePlayTime()
    {
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        if (Calendar.IsPast(Attend.lastTime, now))
            Attend.lastTime = now;
    }

    /// <summary>Notes that the player is here today.</summary>
    public void SetLastAttend()
    {
        if (TimeManager.Instance.IsDayExpireOver(Attend.lastAttend))
        {
            Attend.lastAttend = TimeManager.Instance.DayExpire;
            UIEvent.Invoke<EventAttendBadge>();
        }

        store.PlayPass.PlayPassSeasonRefrsh();
        QuestManager.Instance.UpdateQuest(QuestSubType.Attend, count: 1, condition: 0);
    }
}
