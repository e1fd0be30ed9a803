using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Fortune;

/// <summary>
/// A ladder of cookies a day, each opened by an ad and followed by a wait. Its lists: the day's end; the time from which the next cookie is there.
/// <c>last</c> is the key of the level opened last, 0 for none.
/// </summary>
public sealed class FortuneEvent() : LiveEvent(LimitedEvent.FORTUNE, 1, 1)
{
    public const int NextCookie = 1;

    /// <summary>A level's key is the sum of this and its number.</summary>
    public const int KeyBase = 1000;

    public static List<EventFortuneTable> Levels => GameTableManager.Instance.FindTable<EventFortuneTable>()?.OrderBy(static row => row.index).ToList() ?? [];

    public override bool Daily => true;

    private static long Now => TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn;

    public static int OpenedOf(EventApiData? record) => Math.Max(0, (record?.last ?? 0) - KeyBase);

    /// <summary>Seconds until the next cookie is there; below 0 once that time has passed.</summary>
    public static long WaitOf(EventApiData? record) => record.GetEventValue(NextCookie, 0) - Now;

    public static FortuneState NowState(EventApiData? record)
    {
        if (OpenedOf(record) >= GameTableManager.Instance.GetTableCount<EventFortuneTable>())
            return FortuneState.SoldOut;
        return WaitOf(record) > 0 ? FortuneState.Delivery : FortuneState.Cookie;
    }

    public override void NewDay(EventApiData record, EventMasterData row)
    {
        record.last = 0;
        record.SetEventDataValue(NextCookie, 0, 0);
    }

    public override bool Badge(EventApiData record, EventMasterData row) => NowState(record) == FortuneState.Cookie && WaitOf(record) < 0;

    public override void Open() => EventWindows.CreateEventUI<UIEventFortunePopup>(LimitedEvent.FORTUNE);
}

public enum FortuneState { Cookie, Delivery, SoldOut }
