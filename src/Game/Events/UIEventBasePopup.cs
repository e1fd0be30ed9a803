using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Events;

/// <summary>The popup of a live event. All that it shows comes from the event's row and record; it keeps no numbers of its own.</summary>
public abstract class UIEventBasePopup : UIWindowCache
{
    public Label? mRemainTime;

    /// <summary>The end of the day that is on show.</summary>
    private long shownDayEnd;

    private long shownSecondsLeft;
    private bool isDirecting;

    protected EventMasterData mMasterData { get; private set; } = new();

    protected EventApiData mEventData { get; private set; } = new();

    protected long EventId => mMasterData.id;

    /// <summary>Whether the popup is closing or showing a draw, so that it takes no taps.</summary>
    protected bool IsBusy => mIsClose || isDirecting;

    protected bool HasEnded => SecondsLeft == 0;

    /// <summary>A record with fewer lists closes the popup.</summary>
    protected virtual int NeededLists => 0;

    private long SecondsLeft => Math.Max(0, mMasterData.end - TimeManager.Instance.GetRealServerTimeLongNotCheckLoggedIn);

    /// <summary>Shows a prize that has been paid, and with it the goods; with 0 seconds it waits for a tap.</summary>
    public static void Reward(int item, long count, float seconds = 2) =>
        UIManager.Instance.OpenModalWindow<UIEventRewardPopup>()?.SetItemInfo(item, (int)count, seconds, toastPopup: "");

    public virtual void SetEventData(EventMasterData master, EventApiData? data)
    {
        mMasterData = master;
        Take(data);
    }

    [Operation]
    public virtual void OnClose()
    {
        if (mIsClose)
            return;
        UIEvent.Invoke<AllEventWidgetBadge>();
        Close();
    }

    public override bool IsKeyEscapeExcute() => true;

    public override bool OnKeyEscapeExcute()
    {
        if (!IsBusy)
            OnClose();
        return true;
    }

    protected abstract void Refresh();

    /// <summary>Reads the stored record again and shows it.</summary>
    protected void Reload() => Take(CachingManager.Instance.Events.Record(EventId));

    /// <summary>The first step of every claim or draw: a popup that shows yesterday, or an event that is over, is refreshed and pays nothing.</summary>
    /// <param name="withDialog">A dialog tells of the new day too, and not only a toast of the event's end.</param>
    protected bool Outdated(bool withDialog = false)
    {
        bool wasReset = LiveEvent.Of(mMasterData.name) is { Daily: true } && shownDayEnd != TimeManager.Instance.ServerTimeDayExpireLong;
        if (!wasReset && !HasEnded && CachingManager.Instance.Events.Record(EventId) == mEventData)
            return false;

        Reload();
        if (withDialog && (wasReset || HasEnded))
            UIWindowDialogCommon.BaseOpen(TextId.EventNotRunning, callBack: null);
        else if (HasEnded)
            UIWindowToast.Show(TextId.EventNotRunning);
        return true;
    }

    /// <summary>Ends a claim that its handler has judged, and says so if the event no longer runs.</summary>
    protected void ReloadOrTellEnd()
    {
        Reload();
        if (CachingManager.Instance.Events.RunningRecord(EventId) is null)
            UIWindowToast.Show(TextId.EventNotRunning);
    }

    /// <summary>True when the event is over; a dialog then says so, and its button closes the popup.</summary>
    protected bool CloseWhenEnded()
    {
        if (HasEnded)
            UIWindowDialogCommon.BaseOpen(TextId.EventNotRunning, _ => OnClose());
        return HasEnded;
    }

    /// <summary>Locks the whole interface until the routine has ended, or the popup is taken down.</summary>
    protected void Direct(IEnumerator<Wait> routine) => Start(Locked(routine));

    protected override void OnFrame()
    {
        if (SecondsLeft != shownSecondsLeft)
            ShowTime();
    }

    protected override void OnDisable() => Unlock();

    private void Take(EventApiData? record)
    {
        CachingManager.Instance.Events.CheckDailyEventExpire(record);
        mEventData = record ?? new();
        shownDayEnd = TimeManager.Instance.ServerTimeDayExpireLong;
        ShowTime();
        if (mEventData.data.Count < NeededLists)
            OnClose();
        else
            Refresh();
    }

    private void ShowTime()
    {
        shownSecondsLeft = SecondsLeft;
        mRemainTime.SetText(UIUtils.GetRemainTime(shownSecondsLeft, oneLine: true));
    }

    private IEnumerator<Wait> Locked(IEnumerator<Wait> routine)
    {
        isDirecting = true;
        UIUtils.SetClickLock(isLock: true);
        try
        {
            while (routine.MoveNext())
                yield return routine.Current;
        }
        finally
        {
            Unlock();
        }
    }

    private void Unlock()
    {
        if (isDirecting)
            UIUtils.SetClickLock(isLock: false);
        isDirecting = false;
    }
}
