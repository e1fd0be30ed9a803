using Brambello.Engine.Time;
using Brambello.Game.Account.Options;
using Brambello.Game.Core.Language;
using Brambello.Game.Net;
using Brambello.Game.State;

namespace Brambello.Game.Core.Time;

/// <summary>Where the player lives, and what the clocks show there.</summary>
public sealed partial class TimeManager
{
    private static readonly TimeSpan mTimeZoneChangeCoolTime = TimeSpan.FromDays(7);

    private bool mInitializedTimeZone;
    private string mTimeZoneId = "";
    private TimeSpan mBaseUtcOffset;
    private DateTime mTimeZoneTime;

    private static PlayerInfo Player => CachingManager.Instance.Player;

    public string GetTimeZoneId => mTimeZoneId;

    public int GetTimeGap => (int)mBaseUtcOffset.TotalSeconds;

    /// <summary>What the clocks show where the player lives.</summary>
    public DateTime GetLocalTime => mInitializedTimeZone ? DeviceClock.UtcNow + mBaseUtcOffset : DeviceClock.LocalNow;

    /// <summary>The latest that the player's clocks may have shown before they were set back.</summary>
    public DateTime LatestLocalTime => GetLocalTime.AddSeconds(Calendar.Leeway);

    public long GetLocalTimeLong => Calendar.ToUnix(GetLocalTime);

    public DateTime GetLocalTimeFromUnix(long unixTime) => Calendar.FromUnix(unixTime) + mBaseUtcOffset;

    public DateTime GetZoneTimeUnixTimestampLong(long time) => GetLocalTimeFromUnix(time);

    public DateTime GetZoneTimeUnixTimestampInServer => GetLocalTimeFromUnix(GetRealServerTimeLongNotCheckLoggedIn);

    public DateTime GetZoneTimeUnixTimestampInLocal => GetLocalTimeFromUnix(GetCurrentServerTimeLong);

    /// <summary>How long ago the player has moved. A move that a wrong clock has stored locks nobody in.</summary>
    public TimeSpan GetTimeZoneChangeAfterTIme => mTimeZoneTime > LatestLocalTime ? TimeSpan.MaxValue : GetLocalTime - mTimeZoneTime;

    /// <summary>Takes up the saved time zone, or the device's when there is none. From then on the days are counted.</summary>
    public void StartTime()
    {
        if (Player.GetTimeZone() is { Length: > 0 } saved)
        {
            mTimeZoneId = saved;
            UpdateTimeGap();
            mTimeZoneTime = Calendar.FromUnix(Player.GetTimeZoneChangeTime());
        }
        else
        {
            SetDefaultTimeZone();
        }

        mInitializedTimeZone = true;
        SetExpireTimes();
    }

    /// <summary>Takes up the summer time of the player's zone, or its end. The present day ends as it would have without that.</summary>
    public void UpdateTimeGap()
    {
        if (Calendar.ZoneGap(mTimeZoneId, DeviceClock.UtcNow) is { } gap)
            Player.SetTimeGap(gap);
        mBaseUtcOffset = TimeSpan.FromSeconds(Player.GetTimeGap());
    }

    /// <summary>Adopts the device's time zone, in a way that lets the player change it at once.</summary>
    public void SetDefaultTimeZone()
    {
        var deviceNow = DeviceClock.UtcNow.AddSeconds(LocalNotification.GetNativeTimeZoneGMT());
        Adopt(LocalNotification.GetNativeTimeZone(), deviceNow - mTimeZoneChangeCoolTime);
    }

    /// <summary>Moves the player to the device's present time zone; refused within seven days of the last move.</summary>
    public bool SetTimeZone(string? timeZoneId)
    {
        if (timeZoneId.IsNullOrEmpty() || timeZoneId == mTimeZoneId || GetTimeZoneChangeAfterTIme < mTimeZoneChangeCoolTime)
            return false;
        Adopt(timeZoneId, GetLocalTime);
        return true;
    }

    /// <summary>Does the same, and tells the server. The callback runs afterwards, also when that has failed.</summary>
    public void SetTimeZone(string? timeZoneId, Action? responseCallback)
    {
        if (SetTimeZone(timeZoneId) && !WebManager.Instance.RequestUserTimeZone(timeZoneId!, _ => responseCallback?.Invoke()))
            responseCallback?.Invoke();
    }

    private void Adopt(string timeZoneId, DateTime since)
    {
        mTimeZoneId = timeZoneId;
        mTimeZoneTime = since;
        mBaseUtcOffset = TimeSpan.FromSeconds(LocalNotification.GetNativeTimeZoneGMT());
        Player.SetTimeZoneInfo(timeZoneId, GetTimeGap, since);
    }
}
