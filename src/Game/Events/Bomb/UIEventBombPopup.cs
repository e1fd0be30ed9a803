/*
 * Runs the prize machine: Refresh shows the cost and the button, OnFrame lets the strip drift, and
 * OnReceiveItem opens the machine. The prize is drawn and booked before anything moves; Draw then
 * only steers the strip to it and shows the reward. While mDirecting is set, the drift stops and
 * further openings are refused, until EndDraw or OnDisable clears it.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Tweens;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Events.Bomb;

/// <summary>The prize machine: its strip drifts past a window, and races to the prize when the player opens it.</summary>
public sealed class UIEventBombPopup : UIEventBasePopup
{
    private const int OpeningsLeft = 1019122, UsedUp = 1019039, TooFew = 1019038, DrawSound = 41800;
    private const int TooFewButton = 0, OpenButton = 1, UsedUpButton = 2;
    private const float IdleSpeed = 210, DrawTime = 2, DrawRounds = 8;

    public required ScrollView mScroll;
    public required WrapContent mScrollWrap;
    public required Node mScrollItemParent;

    /// <summary>The hidden cell that the strip's are copied from.</summary>
    public required Node mGachaItemResource;

    public Label? mOpenCountExplain;
    public Label[] mOpenNeedCountExplain = [];
    public Node[] mStateButtons = [];

    /// <summary>The curve must end at exactly 1, or another prize stands in the window.</summary>
    public Curve mOpenaniCurve = Curve.QuadOut;

    private List<GachaTable> mGachaTableList = [];

    /// <summary>The strip rests on the prize, from the draw until its popup has gone.</summary>
    private bool mDirecting;

    private float StripLength => mScrollWrap.ItemSize * mGachaTableList.Count;

    private float StripPlace => mScroll.Node.LocalPosition.Y;

    private long Cost => BombEvent.NextCost(mEventData, mMasterData);

    /// <summary>
    /// Used up is tested before too few, so a player out of openings sees that state whatever the
    /// rockets held.
    /// </summary>
    private int State =>
        BombEvent.OpeningsOf(mEventData) >= BombEvent.MostOpenings ? UsedUpButton : BombEvent.CollectedOf(mEventData) < Cost ? TooFewButton : OpenButton;

    [Operation]
    public void OnReceiveItem()
    {
        // mDirecting outlasts the draw itself while the reward popup is open, so it is tested as
        // well as IsBusy.
        if (IsBusy || mDirecting || Outdated())
            return;

        if (State != OpenButton)
        {
            UIWindowToast.Show(State == UsedUpButton ? UsedUp : TooFew);
            return;
        }

        if (GameTableManager.Instance.GetRandomGacha(BombEvent.GachaGroup) is not { } prize)
            return;
        // Cost is read before Send, because booking the opening raises the next cost: with param1
        // at 3 it goes from 3 to 6.
        new EventBombMsg(EventId, (int)Cost, prize).Send();
        Direct(Draw(prize));
    }

    protected override void Refresh()
    {
        if (mGachaTableList.Count == 0)
            FillStrip();
        mOpenCountExplain.SetText($"{GameTableManager.GetText(OpeningsLeft)} {BombEvent.MostOpenings - BombEvent.OpeningsOf(mEventData)}");
        foreach (var label in mOpenNeedCountExplain)
            label.SetText($"{BombEvent.CollectedOf(mEventData)}/{Cost}");
        mStateButtons.ShowGroupArrayObject(State);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!mDirecting)
            MoveStrip(IdleSpeed * SceneWorld.Clock.Delta);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Hiding the popup in mid-draw would otherwise leave the flag set, and the strip would
        // stand still and refuse openings when shown again.
        mDirecting = false;
    }

    private void FillStrip()
    {
        mGachaTableList = [.. GameTableManager.Instance.GetGachaGroup(BombEvent.GachaGroup) ?? []];
        foreach (var row in mGachaTableList)
        {
            if (SceneWorld.Builder.Clone(mGachaItemResource, mScrollItemParent) is not { } cell)
                continue;
            cell.Active = true;
            cell.Get<EventPrize>()?.Show(row.itemId, row.count);
        }
    }

    private void MoveStrip(float down)
    {
        // MoveContent gets a shift, so the wrapped place has the present one taken off. With
        // length 1000, place -950 and 100 down, -1050 wraps to -50 and the shift is 900. An empty
        // strip has length 0, and the remainder would not be a number.
        if (StripLength > 0)
            mScroll.MoveContent(new(0, (StripPlace - down) % StripLength - StripPlace));
    }

    private IEnumerator<Wait> Draw(GachaTable prize)
    {
        mDirecting = true;
        SoundManager.Instance.PlaySound(DrawSound);
        // The prize's place, one strip length below its offset: cells of 100, ten rows and index 2
        // give 200 - 1000 = -800.
        float target = mScrollWrap.ItemSize * mGachaTableList.FindIndex(row => row.index == prize.index) - StripLength;
        // The way down to the target plus eight full rounds. From -300 to -800 it is 500 + 8000 =
        // 8500; from -900 the target is already passed, so a lap is added: 900 + 8000 = 8900.
        float travel = (target < StripPlace ? StripPlace : StripPlace + StripLength) - target + DrawRounds * StripLength;
        for (float elapsed = 0, done = 0; elapsed < DrawTime;)
        {
            yield return Wait.Frame;
            elapsed += SceneWorld.Clock.Delta;
            float reached = travel * mOpenaniCurve.At(Math.Min(elapsed / DrawTime, 1));
            // Each frame moves only the difference from the last, so uneven frames still add up to
            // the whole travel.
            MoveStrip(reached - done);
            done = reached;
        }

        Reward(prize.itemId, prize.count);
        // The strip rests until the reward popup closes; if none is open, the draw ends at once,
        // or the flag would stay set.
        if (UIManager.Instance.FindUIWindow<UIEventRewardPopup>(active: true) is { } popup)
            popup.SetInActiveCallBack(EndDraw);
        else
            EndDraw();
    }

    private void EndDraw()
    {
        mDirecting = false;
        if (Node.Shown)
            Reload();
    }

    /// <summary>
    /// With 14 rockets and no openings made, two can be tried: they cost 3 and 6, and the 5 left
    /// are too few for the third at 9.
    /// </summary>
    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventBombPopup>(LimitedEvent.BOMB, static record => record.Raise(0, 0, 14), param1: 3);
}
