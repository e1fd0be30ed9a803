using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.Flow;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Net;
using Brambello.Game.Ui;

namespace Brambello.Game.Tests.Events;

/// <summary>A player who is logged in while one event runs, from today on for a week.</summary>
public abstract class EventPlayTest<TPopup> : OnlineTest where TPopup : UIEventBasePopup
{
    protected const long Id = 77;
    protected const int Gold = 10;

    private readonly LimitedEvent kind;

    protected EventPlayTest(LimitedEvent kind)
    {
        this.kind = kind;
        Game = NewPlayer();

        // The game has no scenes here, but messages need their manager.
        _ = GameSceneManager.Instance;
        Store.Stages.SetFinalStage((short)GameTableManager.Instance.ContentsConf!.noticeLobbyOpen);
        TimeManager.Instance.SetServerTimeDayExpireTime();
        Store.Events.SetEventMasterData([new() { id = Id, name = kind.ToString(), widget = 1, begin = Clock.Now - 60, end = Clock.Now + 7 * Day }]);
        Store.Events.CheckEventData();
    }

    protected TestGame Game { get; }

    protected static EventApiData Record => Store.Events.GetEventData(Id)!;

    protected bool HasBadge => Store.Events.IsShowEventAlarm(Store.Events.GetEventMasterData(kind)!);

    protected static long Count(int item) => Store.Items.GetItemCount(item);

    protected TPopup Open()
    {
        EventWindows.CreateEventUI<TPopup>(kind);
        Game.Seconds(0.4);
        return Shown<TPopup>()!;
    }

    /// <summary>Moves the server's time on, as the lobby would notice it.</summary>
    protected void PassDays(int days)
    {
        Clock.Now += days * Day;
        TimeManager.Instance.SetRealServerTime(Clock.Now, isSetDayExpire: true);
        Store.Events.CheckEventData();
    }

    protected void Close<T>() where T : UIBaseWindow
    {
        Assert.IsType<T>(Shown<T>()).Close();
        Game.Seconds(0.4);
    }
}
