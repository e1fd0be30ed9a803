using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;

namespace Brambello.Game.Social.Friends;

/// <summary>Hearts between friends count for one day of the device's clock in the player's time zone.</summary>
public static class HeartDay
{
    private static TimeManager Clock => TimeManager.Instance;

    /// <summary>Whether a heart that went or came at this time belongs to today.</summary>
    public static bool IsValidHeart(long time) => time != 0 && Clock.GetLocalTimeFromUnix(time).Date == Clock.GetLocalTime.Date;

    /// <summary>Whether the day's limit leaves a heart to send.</summary>
    public static bool GetEnoughSendHeartCount() =>
        CachingManager.Instance.Friends.GetHeartSendCount() < GameTableManager.Instance.ContentsConf?.friendSendMax;

    /// <summary>The end of the day, in UTC.</summary>
    public static DateTime GetHeartUpdateTime() => Clock.GetLocalTime.Date.AddDays(1).AddSeconds(-Clock.GetTimeGap);
}
