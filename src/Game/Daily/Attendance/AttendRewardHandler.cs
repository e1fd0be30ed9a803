using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Daily.Attendance;

/// <summary>Pays the reward that follows the last one taken. Whether one is due was asked by the window.</summary>
internal static class AttendRewardHandler
{
    /// <summary>A row's id ends in its day. Days are reported for the first ones of the first calendars, and when a week is full.</summary>
    private const int DaysInId = 100, LastReportedDay = 15, LastReportedRow = 19999, Week = 7;

    public static void OnAttendRewardMessage(AttendRewardMsg msg)
    {
        int next = GameTableManager.GetNullableData<AttendanceTable>(msg.index)?.next ?? GameTableManager.Instance.mStartAttendaceIndex;
        if (!GameTableManager.GetData<AttendanceTable>(next, out var row))
            return;

        var store = CachingManager.Instance;
        store.Attendance.SetLoginRewardIndex(row.index);
        store.Attendance.SetLoginRewardLastAttend();
        store.Items.AddItem(row.rewardId, row.rewardCount);
        store.Logs.AddCommonItemLogCache(LogSubType.ATTEND_REWARD, row.rewardId, row.rewardCount, val1: row.day);
        store.DirtyCaching();
        Report(row.index);
        UIEvent.Invoke<EventGoodsChange>();
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    private static void Report(int row)
    {
        var attribution = AttributionManager.Instance;
        int day = row % DaysInId;
        if (day <= LastReportedDay && row <= LastReportedRow)
            attribution.SendEvent("Attend_D", day);
        attribution.SendEvent("checkin_Bonus", once: false);
        if (day == Week)
            attribution.SendEvent("checkin_Bonus_7d", once: false);
    }
}
