using Brambello.Game.Core.Time;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>Who the player is, where he lives and when he last played.</summary>
public sealed class PlayerInfo(CachingManager store)
{
    private AttendanceCache Attend => store.GameCache.userCache.attend;

    private PlayGameInfoCache Info => store.GameCache.playGameInfoCache;

    public long GetLastGamePlayTime() => Attend.lastTime;

    public void SetLastGamePlayTime() => Attend.lastTime = Math.Max(Attend.lastTime, TimeManager.Instance.GetCurrentServerTimeLong);

    /// <summary>Begins the player of a new account.</summary>
    public void UserDataInitialize(AccountConfiguration start)
    {
        TimeManager.Instance.SetDefaultTimeZone();
        store.GameCache.userCache.user.created = TimeManager.Instance.GetCurrentServerTimeLong;
        store.GameCache.userCache.user.avatar = start.avatarInit;
    }

    public string GetTimeZone() => Info.timeZone;

    /// <summary>Seconds that the player's time zone is ahead of UTC.</summary>
    public long GetTimeGap() => Info.timeGap;

    /// <summary>When it was chosen, by its own clock.</summary>
    public long GetTimeZoneChangeTime() => Info.timeZoneTime;

    /// <summary>False before the first login.</summary>
    public bool IsEqualServerTimeZone() => false;

    public void SetTimeZoneInfo(string timeZoneID, long timeGap, DateTime zoneTime) =>
        (Info.timeZone, Info.timeGap, Info.timeZoneTime) = (timeZoneID, timeGap, Calendar.ToUnix(zoneTime));
}
