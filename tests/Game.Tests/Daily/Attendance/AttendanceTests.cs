using Brambello.Engine.Hosting;
using Brambello.Game.Core;
using Brambello.Game.Daily.Attendance;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Lobby;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Daily.Attendance;

public sealed class AttendanceTests : LobbyWindowTest
{
    private static int Ticks(UIWindowAttendance window) => window.mArrayReward.Count(static day => day.mCheckAni!.Node.Active);

    private static int Week(UIWindowAttendance window) => Array.FindIndex(window.mWeekTab, static tab => tab.Value) + 1;

    [Theory]
    [InlineData(0, 1, 1, 1)]
    [InlineData(6, 7, 1, 7)]
    [InlineData(7, 8, 2, 1)]
    [InlineData(28, 101, 1, 1)]
    public void The_first_opening_of_a_day_pays_the_next_row_and_the_second_only_shows_it(int last, int paid, int week, int ticks)
    {
        var gift = GameTableManager.GetNullableData<AttendanceTable>(paid)!.Value;
        long expected = Count(gift.rewardId) + gift.rewardCount;
        Store.Attendance.SetLoginRewardIndex(last);
        var window = Open<UIWindowAttendance>();
        Assert.Equal((expected, week, ticks), (Count(gift.rewardId), Week(window), Ticks(window)));
        Assert.Equal((true, false), (UIUtils.GetClickLock(), Store.GameCache.IsDirty));
        Play("wait 0.7");
        Close<UIRewardSinglePopUp>();
        window.mWeekTab[3].Value = true;
        Close<UIWindowAttendance>();

        Open<UIWindowAttendance>();
        Assert.Equal((expected, 4, 0, false), (Count(gift.rewardId), Week(window), Ticks(window), UIUtils.GetClickLock()));
    }

    [Fact]
    public void Leaving_during_the_stamp_ends_the_lock_and_still_shows_the_gift()
    {
        Open<UIWindowAttendance>().OnClose();
        Play("wait 0.3");
        Assert.Equal((false, null), (UIUtils.GetClickLock(), Shown<UIRewardSinglePopUp>()));
        Play("until UIRewardSinglePopUp 1");
    }

    [Fact]
    public void At_the_end_of_a_chain_nothing_is_shown_as_paid()
    {
        const int last = 900;
        Run.Of<TextAssets>().FromArchives = static _ => "index,next,attendanceNum,week,day,rewardId,rewardCount\n900,0,9,1,1,10,5"u8.ToArray();
        GameTableManager.Instance.AddTable<AttendanceTable>("attendance.csv");
        GameTableManager.Instance.SetAttendanceTable();
        Store.Attendance.SetLoginRewardIndex(last);
        Open<UIWindowAttendance>();
        Assert.False(UIUtils.GetClickLock());
        Play("wait 1");
        Assert.Equal((null, last), (Shown<UIRewardSinglePopUp>(), Store.Attendance.GetLoginRewardIndex()));
    }
}
