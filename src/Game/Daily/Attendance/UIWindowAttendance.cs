using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Daily.Attendance;

/// <summary>The calendar of daily gifts. Its first opening of a day pays the next gift; a day that was missed skips none.</summary>
public sealed class UIWindowAttendance : UIBaseWindow
{
    private const int WeekText = 1010002, NoTab = -1;

    /// <summary>The tabs of the weeks.</summary>
    public Toggle[] mWeekTab = [];

    /// <summary>The seven days of the week that is shown.</summary>
    public UIAttendanceReward[] mArrayReward = [];

    /// <summary>This opening has paid a gift, whose animation is still to come.</summary>
    private bool mIsDirectedReward;

    /// <summary>The week and the day of the last gift in the calendar, both counted from 0.</summary>
    private int mTodayWeekIndex, mTodayDayIndex;
    private int mWeekTabIndex = NoTab;

    private static AttendanceRecord Record => CachingManager.Instance.Attendance;

    private static AttendanceTable? Today => GameTableManager.GetNullableData<AttendanceTable>(Record.GetLoginRewardIndex());

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        WriteCaptions();
        mIsDirectedReward = Record.IsRewardDue && Pay();
        (mTodayWeekIndex, mTodayDayIndex) = Today is { } today ? (today.week - 1, UIUtils.GetDayOfWeek(today.day) - 1) : (0, 0);
        int week = mIsDirectedReward || mWeekTabIndex == NoTab ? mTodayWeekIndex : mWeekTabIndex;
        mWeekTabIndex = NoTab;
        if (!mWeekTab.IsInOfRange(week))
            return;

        if (mWeekTab[week].Value)
            OnSelectWeekTab(week);
        else
            mWeekTab[week].Set(on: true);
    }

    [Operation]
    public void OnChangeTabClick()
    {
        if (Toggle.Current is { Value: true } tab)
            OnSelectWeekTab(Array.IndexOf(mWeekTab, tab));
    }

    [Operation]
    public void OnClose()
    {
        UIEvent.Invoke<EventAttendBadge>();
        Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    protected override void OnDisable()
    {
        UIUtils.SetClickLock(isLock: false);
        base.OnDisable();
    }

    [GallerySample]
    internal static void Sample()
    {
        Record.SetLoginRewardIndex(GameTableManager.Instance.mStartAttendaceIndex + 2);
        Record.SetLoginRewardLastAttend();
        UIManager.Instance.OpenModalWindow<UIWindowAttendance>();
    }

    /// <summary>False at the end of a chain, where the handler has nothing to pay.</summary>
    private static bool Pay()
    {
        new AttendRewardMsg((short)Record.GetLoginRewardIndex()).Send();
        return !Record.IsRewardDue;
    }

    /// <summary>At every opening, as the language may have changed since the last.</summary>
    private void WriteCaptions()
    {
        for (int i = 0; i < mWeekTab.Length; i++)
            foreach (var label in mWeekTab[i].Node.GetAllBelow<Label>(hiddenToo: true))
                label.Text = UIUtils.StringFormat(WeekText, i + 1);
        for (int i = 0; i < mArrayReward.Length; i++)
            mArrayReward[i].SetDay(i + 1);
    }

    private void OnSelectWeekTab(int week)
    {
        if (!mWeekTab.IsInOfRange(week))
            return;

        mWeekTabIndex = week;
        if (GameTableManager.Instance.GetDicAttendanceWeek(Today?.attendanceNum ?? 1, week + 1) is not { } days)
            return;

        for (int day = 0; day < mArrayReward.Length; day++)
        {
            if (!days.TryGetValue(day + 1, out var row))
                continue;

            int fromToday = (week, day).CompareTo((mTodayWeekIndex, mTodayDayIndex));
            mArrayReward[day].SetReward(row.rewardId, row.rewardCount);
            mArrayReward[day].SetCheck(isCheck: fromToday <= 0, isCheckDirect: fromToday == 0 && mIsDirectedReward);
        }

        mIsDirectedReward = false;
    }
}
