using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.Social.Quests;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Events.Streak;

/// <summary>Each stage won in a row raises a step, and the next stage begins with that step's specials. The step is the record's <c>last</c>.</summary>
public sealed class BoosterEvent() : LiveEvent(LimitedEvent.BOOSTER)
{
    public override void StageEnd(EventApiData record, bool won)
    {
        int highest = GameTableManager.Instance.ContentsConf?.eBoosterMax ?? 0;
        record.last = (short)(won ? Math.Min(record.last + 1, highest) : 0);
    }

    public override void Open() => EventWindows.CreateEventUI<UIEventBoosterPopup>(LimitedEvent.BOOSTER);
}
