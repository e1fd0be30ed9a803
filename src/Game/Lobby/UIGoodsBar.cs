/*
 * Keeps the labels for hearts, gold and diamonds up to date while the bar is enabled. Gold and
 * diamonds change only through EventGoodsChange, which calls Refresh, while hearts are also
 * checked each frame because their countdown runs by itself. ShowHearts compares what it is about
 * to show with the last shown pair and leaves the labels alone when both are equal.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby;

/// <summary>What the player owns: hearts, with the time until the next one, gold and diamonds.</summary>
public sealed class UIGoodsBar : Component
{
    private const int AllHearts = 1019119;

    private long shownSeconds, shownHearts;

    public Label? mHeart, mHeartTime, mGold, mDiamond;

    private static CachingManager Store => CachingManager.Instance;

    protected override void OnEnable()
    {
        UIEvent.AddEvent<EventGoodsChange>(Refresh);
        Refresh(null);
    }

    protected override void OnDisable() => UIEvent.RemoveEvent<EventGoodsChange>(Refresh);

    protected override void OnFrame() => ShowHearts();

    private void Refresh(IEvent? data)
    {
        mGold.SetText(UIUtils.GetCountComma(Store.Purse.GetGoldCount()));
        mDiamond.SetText(UIUtils.GetCountComma(Store.Purse.GetDiamondCount()));
        // A remaining time that isn't negative can't equal -1, so the heart labels are written
        // again even if their numbers are the same.
        shownSeconds = -1;
        ShowHearts();
    }

    /// <summary>Hearts come back while nobody does anything. A text is only made when it changes.</summary>
    private void ShowHearts()
    {
        var hearts = Store.Hearts;
        bool isUnlimited = hearts.IsUseHeartPeriod();
        hearts.UpdateHeartTime();
        // Under an unlimited period this is its end minus the server's time: an end at 1000 and a
        // clock at 940 give 60.
        long seconds = isUnlimited ? hearts.GetHeartPeriodTime() - TimeManager.Instance.GetCurrentServerTimeLong : hearts.GetHeartUpdateRemainTime();
        // The largest long marks the unlimited state, so a change to or from it is noticed even
        // when the seconds happen to match.
        long count = isUnlimited ? long.MaxValue : hearts.GetTotalHeartCount();
        if ((seconds, count) == (shownSeconds, shownHearts)) return;
        (shownSeconds, shownHearts) = (seconds, count);
        mHeart.SetText(isUnlimited ? "∞" : UIUtils.GetCountComma(count));
        // At zero seconds or less there is nothing to count down, and a fixed text takes the place
        // of the time.
        mHeartTime.SetText(seconds > 0 ? UIUtils.GetTimeStringAuto(seconds) : GameTableManager.GetText(AllHearts));
    }
}
