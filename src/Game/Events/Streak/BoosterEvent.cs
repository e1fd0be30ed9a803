using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.Events.Streak;

/// <summary>Each stage won in a row raises a step, and the next stage begins with that step's specials. The step is the record's <c>last</c>.</summary>
public sealed class BoosterEvent() : LiveEvent(LimitedEvent.BOOSTER)
{
    public override void StageEnd(EventApiData record, bool won)
    {
        int highest = GameTableManager.Instance.ContentsConf?.eBoosterMax ?? 0;
        record.last = (short)(won ? Math.Min(record.last + 1, highest) : 0);
        CachingManager.Instance.Events.SetEventData(record);
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventBoosterPopup>(LimitedEvent.BOOSTER);
}
