using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;

namespace Brambello.Game.Events;

/// <summary>Lets an event run in the gallery, where no server announces one.</summary>
internal static class EventSamples
{
    private const long SecondsLeft = 4 * 86400 + 7200;

    /// <param name="play">Writes the progress into the new record.</param>
    public static void Open<T>(LimitedEvent kind, Action<EventApiData> play, int param1 = 0) where T : UIEventBasePopup
    {
        var events = CachingManager.Instance.Events;
        long now = TimeManager.Instance.GetCurrentServerTimeLong;
        var row = new EventMasterData { id = (int)kind, name = kind.ToString(), widget = 1, param1 = param1, begin = now - 1, end = now + SecondsLeft };
        events.SetEventMasterData([row]);
        events.RemoveEventData(row.id);
        var record = events.CheckEventData(row);
        play(record);
        UIManager.Instance.OpenModalWindow<T>()?.SetEventData(row, record);
    }
}
