using Brambello.Game.Account;
using Brambello.Game.Core.Time;
using Brambello.Game.Net;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>Keeps who the player is and where they live.</summary>
public sealed class PlayerInfo(CachingManager store)
{
    private UserTabData User => store.GameCache.userCache.user;

    private PlayGameInfoCache Info => store.GameCache.playGameInfoCache;

    /// <summary>Begins the player of a new account.</summary>
    public void UserDataInitialize(AccountConfiguration start)
    {
        TimeManager.Instance.SetDefaultTimeZone();
        User.created = TimeManager.Instance.GetCurrentServerTimeLong;
        User.avatar = start.avatarInit;
    }

    /// <summary>Takes over what the login told, once the state is in step with the server's.</summary>
    public void SetUserCaching(RSLoginPacketBody reply)
    {
        SetUserName(reply.name);
        SetUserPID(reply.pid);
        store.Events.SetBannerData(reply.banners);
        store.Events.SetEventMasterData(reply.eventMasters);
        SetLoginTimeZone(reply.timeZone, reply.timeGap);
        store.Attendance.SetGiftInfo(reply.lastTime, reply.giftId, reply.giftQty);
    }

    public string GetUserName() => User.name;

    /// <summary>An empty name leaves the one that is there.</summary>
    public void SetUserName(string? name)
    {
        if (!string.IsNullOrEmpty(name))
            User.name = name;
    }

    public void SetUserPID(string? pid) => User.pid = pid ?? "";

    /// <param name="count">How often the name was changed.</param>
    public void SetUserNameCount(int count) => User.nameCnt = (short)count;

    /// <summary>The changes of the name that are still free; below 0 after paid ones.</summary>
    public int GetNickNameChangeFreeCount() => (GameTableManager.Instance.ContentsConf?.nameChangeFreeCount ?? 0) - User.nameCnt;

    public bool IsNickNameChangeFree() => GameAccountManager.IsLogging() && GetNickNameChangeFreeCount() > 0;

    public short GetStandByAvatar() => User.avatar;

    public string GetTimeZone() => Info.timeZone;

    /// <summary>Seconds that the player's time zone is ahead of UTC.</summary>
    public long GetTimeGap() => Info.timeGap;

    public void SetTimeGap(long timeGap) => Info.timeGap = timeGap;

    /// <summary>When the time zone was chosen, by that zone's clock.</summary>
    public long GetTimeZoneChangeTime() => Info.timeZoneTime;

    public void SetTimeZoneChangeTime(long time) => Info.timeZoneTime = time;

    public void SetTimeZoneInfo(string timeZoneID, long timeGap, DateTime zoneTime) =>
        (Info.timeZone, Info.timeGap, Info.timeZoneTime) = (timeZoneID, timeGap, Calendar.ToUnix(zoneTime));

    /// <summary>Notes the zone that the server knows. A state without one of its own, as after a download, adopts it.</summary>
    public void SetLoginTimeZone(string? loginTimeZone, long timeGap)
    {
        Info.loginTimeZone = loginTimeZone ?? "";
        if (Info.timeZone.Length > 0)
        {
            // The server has reckoned the reply's events with the zone's present summer time.
            TimeManager.Instance.UpdateTimeGap();
            return;
        }

        Info.timeZone = Info.loginTimeZone;
        Info.timeGap = timeGap;
        TimeManager.Instance.StartTime();
    }

    /// <summary>False before the first login, and while the server doesn't know the player's zone yet.</summary>
    public bool IsEqualServerTimeZone() => Info.loginTimeZone.Length > 0 && (Info.timeZone.Length == 0 || Info.timeZone == Info.loginTimeZone);
}
