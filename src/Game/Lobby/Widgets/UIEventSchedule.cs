using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Events;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>Shows an object only while a live event of one kind runs, which none does without a session.</summary>
public class UIEventSchedule : Component
{
    public LimitedEvent mType;
    public Node? mObject;

    private bool mIsUpdate;
    private DateTime mStartTime, mEndTime;

    protected EventMasterData? mEventData { get; private set; }

    public virtual void Refresh(IEvent? data)
    {
        var events = CachingManager.Instance.Events;
        mEventData = events.GetEventMasterData(events.IsOpenedEvent(mType));
        mIsUpdate = mEventData is not null;
        if (mEventData is null)
        {
            SetActiveSelfButton(false);
            return;
        }

        mStartTime = TimeManager.Instance.GetLocalTimeFromUnix(mEventData.begin);
        mEndTime = TimeManager.Instance.GetLocalTimeFromUnix(mEventData.end);
    }

    public virtual void SetActiveSelfButton(bool active) => mObject.SetActiveSelf(active);

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<EventLimitedBtn>(Refresh);
        this.ListenWhileEnabled<EventLocalMode>(Refresh);
        Refresh(null);
    }

    protected override void OnFrame()
    {
        if (!mIsUpdate)
            return;

        var now = TimeManager.Instance.GetLocalTime;
        mIsUpdate = now <= mEndTime;
        SetActiveSelfButton(mIsUpdate && now >= mStartTime);
    }

    protected override double DueIn => double.PositiveInfinity;
}

/// <summary>Shows an object while the event runs, and by how much that multiplies.</summary>
public sealed class UIEventScheduleGold : UIEventSchedule
{
    public Label? mEventParm;

    public override void Refresh(IEvent? data)
    {
        base.Refresh(data);
        mEventParm.SetText(mEventData is null ? "" : $"x{mEventData.param1}");
    }
}
