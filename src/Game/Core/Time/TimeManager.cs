using Brambello.Engine.Time;
using Brambello.Game.Tables;

namespace Brambello.Game.Core.Time;

/// <summary>
/// The game's clock: how fast play runs, what time it is here and on the server, and when the next day begins.
/// The device's time decides nearly everything; the server's only what its own calendar rules.
/// </summary>
public sealed partial class TimeManager : MonoSingleton<TimeManager>
{
    /// <summary>Seconds by which the date and <see cref="DeviceClock.Elapsed"/> may part before the device counts as having slept.</summary>
    private const double LeastSleep = 60;

    private readonly Dictionary<Type, EventTimeBase> mEvents = [];

    private double mDifferTime;
    private long mSeverTime;
    private DateTime dateOfServerTime;

    /// <summary>The device's time in unix seconds.</summary>
    public long GetCurrentServerTimeLong => Calendar.ToUnix(DeviceClock.UtcNow);

    public long GetLogDate => GetCurrentServerTimeLong;

    /// <summary>The device's time.</summary>
    public DateTime GetCurrentServerDateTime => DeviceClock.UtcNow;

    public long GetCurrentServerTimeMilliseconds => (DeviceClock.UtcNow - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>Whether the player is logged in; the account service says so. Without, the server's time reads 0.</summary>
    public bool HasLoginSession { get; set; }

    public bool IsResponseServerTime => mSeverTime != 0;

    /// <summary>The server's time in unix seconds, 0 while it is not known.</summary>
    public long GetRealServerTimeLongNotCheckLoggedIn =>
        IsResponseServerTime ? mSeverTime + (long)Math.Floor(DeviceClock.Elapsed - mDifferTime) : 0;

    /// <inheritdoc cref="GetRealServerTimeLongNotCheckLoggedIn"/>
    public long GetRealServerTimeLong => HasLoginSession ? GetRealServerTimeLongNotCheckLoggedIn : 0;

    /// <summary>The server's time, the device's while it is not known.</summary>
    public long GetCurrentRealTimeAndCurrentTimeLong => IsResponseServerTime ? GetRealServerTimeLongNotCheckLoggedIn : GetCurrentServerTimeLong;

    public void SetRealServerTime(long serverTime, bool isSetDayExpire)
    {
        mDifferTime = DeviceClock.Elapsed;
        mSeverTime = serverTime;
        dateOfServerTime = DeviceClock.UtcNow;
        if (isSetDayExpire)
            SetServerTimeDayExpireTime();
    }

    /// <summary>
    /// Whether the device has slept since the server's time came, or was set to another date. After a sleep that time lags behind,
    /// and only the server knows which of the two it was.
    /// </summary>
    public bool IsServerTimeInDoubt =>
        IsResponseServerTime && Math.Abs((DeviceClock.UtcNow - dateOfServerTime).TotalSeconds - (DeviceClock.Elapsed - mDifferTime)) > LeastSleep;

    public T GetTimeEvent<T>() where T : EventTimeBase, new()
    {
        if (!mEvents.TryGetValue(typeof(T), out var known))
            mEvents.Add(typeof(T), known = new T());
        return (T)known;
    }

    public void AddTimeEvent<T>(Action<IEvent?> call) where T : EventTimeBase, new() => GetTimeEvent<T>().Listeners.Add(call);

    public void RemoveTimeEvent<T>(Action<IEvent?> call) where T : EventTimeBase => Known<T>()?.Listeners.Remove(call);

    public void InvokeTimeEvent<T>(IEvent? data) where T : EventTimeBase => Known<T>()?.Listeners.Raise(data);

    public void RemoveTypeTimeEvents<T>() where T : EventTimeBase => Known<T>()?.Listeners.Clear();

    public void RemoveAllTimeEvents()
    {
        foreach (var known in mEvents.Values)
            known.Listeners.Clear();
    }

    public void Terminate() => RemoveAllTimeEvents();

    private EventTimeBase? Known<T>() => mEvents.GetValueOrDefault(typeof(T));

    protected override void OnCreate() => ResetGameTimeScale();

    protected override void OnFrame()
    {
        mDeltaTime = mIsPause ? 0 : SceneWorld.Clock.Delta;
        mAccumTime += mDeltaTime;
        if (mInitializedTimeZone)
        {
            CheckLocalDay();
            if (FollowsServerDays)
                CheckServerDay();
        }

        CheckFreeOffers();
    }

    /// <summary>Shows a shop's badge when its free offer has come back.</summary>
    private void CheckFreeOffers()
    {
        var tables = GameTableManager.Instance;
        if (tables.mRefresShopBadgeRefreshTime is not 0 and var time && time < GetCurrentServerTimeLong)
            tables.ShopAllBadgeRefrsh();
    }
}
