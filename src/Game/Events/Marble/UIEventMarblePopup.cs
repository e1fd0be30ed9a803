/*
 * Shows the dice board and plays back throws that the record already holds. A click rolls the die
 * and sends the message that books the throw; Replay then rolls the same number, hops the piece
 * and follows the move cells by the rules of MarbleBoard, and ends with a reload. Refresh sets the
 * widgets from the record. The piece's position, the dice label and mTurnCount run behind the
 * record during a replay, so the coroutine works from its own numbers and doesn't read the
 * record's cell or dice.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.Events.Tickets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using static Brambello.Game.Events.Marble.MarbleEvent;

namespace Brambello.Game.Events.Marble;

/// <summary>The dice board. A throw is booked and paid at once; die and piece then replay it.</summary>
public sealed class UIEventMarblePopup : TicketGamePopup
{
    private const double LandingSeconds = 0.5;

    public Node[] mPostionCells = [];

    /// <summary>A model for each <see cref="MarbleBoardCellType"/>.</summary>
    public Node[] mCellTypeObjects = [];

    public UIEventMarble_Piece mPiece = null!;
    public UIEventMarble_Dice mDice = null!;
    public UIEventMarble_DiceAdd mDIceAdd = null!;
    public Animator? mDiceCast;
    public Node? mArrivedCell, mDiceBuyGroup, mDiceSoldOutGroup, mDiceBuy, mDiceBuyAlram;
    public Label? mDiceCountLabel;

    private List<EventMarbleBoard> mCellInfo = [];

    /// <summary>The laps on show. During a walk the record is ahead of them.</summary>
    private int mTurnCount;

    public override DailyTickets Tickets => TicketsOf(mEventData);

    private long Dice => mEventData.GetEventValue(Counters, DiceLeft);

    [Operation]
    public void OnPlayClick()
    {
        if (IsBusy || Outdated() || Dice <= 0)
            return;

        // Read before the send, because booking changes DiceLeft. With 2 dice and a landing on a
        // cell that gives 3, the record goes to 2 - 1 + 3 = 4, while the replay shows 1 and
        // reaches 4 when the new dice arrive.
        long diceBefore = Dice;
        int die = RandomSource.Instance.Next(1, UIEventMarble_Dice.Faces + 1);
        // The handler walks from the position sent here, not from the one in the record, so the
        // piece must stand on its booked cell when a throw starts.
        if (new EventMarbleMsg(EventId, (short)mPiece.mCurrentPosIndx, (short)die, mCellInfo).Send())
            Direct(Replay(die, diceBefore - 1));
    }

    protected override EventTicketPopup? OpenTicketPopup() => UIManager.Instance.OpenModalWindow<UIEventMarbleDiceTicketPopup>();

    protected override IMessage TicketMessage(short number) => new EventMarbleAddMsg(number);

    protected override void Refresh()
    {
        // Models are cloned into the cells once; building again on a later refresh would stack a
        // second set on them.
        if (mCellInfo.Count == 0)
            BuildBoard();
        // The piece goes first, since MarkCell copies its position.
        mPiece.Place(PositionOf(mEventData));
        MarkCell();
        mDIceAdd.SetActiveSelf(false);
        mDiceCountLabel.SetNumber(Dice);

        bool isOverForToday = Dice <= 0 && Tickets.Taken >= Tickets.Count;
        mDiceBuyGroup.SetActiveSelf(!isOverForToday);
        mDiceSoldOutGroup.SetActiveSelf(isOverForToday);
        mDiceCast.SetActiveSelf(Dice > 0);
        mDiceCast.SetBoolEvent("Disable", value: false);
        mDiceBuy.SetActiveSelf(Dice <= 0);
        mDiceBuyAlram.SetActiveSelf(MarbleBuyDice(mEventData));
        ShowLaps(mEventData.last);
    }

    private void BuildBoard()
    {
        mCellInfo = MarbleBoard.Cells();
        // The piece wraps at the number of nodes and the booking at the number of rows, so both
        // must be equal for a replay to end on the booked cell. On 16 cells, 14 + 5 = 19 books 19
        // / 16 = 1 lap and position 3; the piece hops onto the start once and calls onLap once.
        mPiece.Init(mPostionCells, onLap: () => ShowLaps(mTurnCount + 1));
        foreach (var (position, row) in mCellInfo.Take(mPostionCells.Length).Index())
        {
            // The cell type is the index into the models, so their order must follow the enum. A
            // type without a model leaves its position bare.
            if (mCellTypeObjects.ElementAtOrDefault((int)row.cellType) is not { } model)
                continue;
            SceneWorld.Builder.Clone(model, mPostionCells[position])?.Get<UIEventMarble_CellBase>()?.SetData(position, row);
        }
    }

    private void MarkCell()
    {
        mArrivedCell.SetActiveSelf(true);
        mArrivedCell?.LocalPosition = mPiece.Node.LocalPosition;
    }

    private void ShowLaps(int laps)
    {
        mTurnCount = laps;
        var steps = Steps();
        // The goal is the last step that has a gauge item. Laps beyond it are cut in the label: 7
        // laps with a goal of 5 show 5/5.
        int most = steps.Take(mGaugeItem.Length).LastOrDefault().requireCount;
        mProgressLabel.SetText($"{Math.Min(most, laps)}/{most}");
        ShowGauge(steps, laps, mEventData.GetEventFirstArryValueList(Received), step => new EventMarbleRewardMsg(EventId, step));
    }

    private IEnumerator<Wait> Replay(int die, long diceLeft)
    {
        mDiceCast.SetBoolEvent("Disable", value: true);
        mDiceCountLabel.SetNumber(diceLeft);
        yield return Wait.For(mDice.Roll(die));
        mArrivedCell.SetActiveSelf(false);
        yield return Wait.For(mPiece.PlayMove(die));
        // The same limit as in GetEventMarbleBoard, one hop per cell at most, so the walk ends
        // even where move cells lead in a circle. A negative parameter hops back: from position 6,
        // -2 leads to 4.
        for (int hops = 0; hops < mCellInfo.Count && CellUnderPiece().IsMove(); hops++)
        {
            yield return Wait.Real(LandingSeconds);
            yield return Wait.For(mPiece.PlayMove(CellUnderPiece().parameter));
        }

        MarkCell();
        var cell = CellUnderPiece();
        // The handler has already paid, so both branches only show what was won.
        if (cell.cellType == MarbleBoardCellType.DICE)
        {
            yield return Wait.For(mDIceAdd.Play(cell.parameter, onArrived: () => mDiceCountLabel.SetNumber(diceLeft + cell.parameter)));
        }
        else if (cell.cellType is MarbleBoardCellType.SPECIAL or MarbleBoardCellType.NORMAL)
        {
            yield return Wait.Real(LandingSeconds);
            Reward(cell.itemId, cell.count);
        }

        Reload();
    }

    /// <summary>A position without a row counts as a start cell, on which nothing happens.</summary>
    private EventMarbleBoard CellUnderPiece() => mCellInfo.ElementAtOrDefault(mPiece.mCurrentPosIndx);

    [GallerySample]
    internal static void Sample() => EventSamples.Open<UIEventMarblePopup>(LimitedEvent.MARBLE, static record =>
    {
        // Three laps with the reward for lap 1 received; the piece is at position 1003 - 1001 = 2,
        // with 2 dice left.
        record.last = 3;
        record.data[Counters] = [1003, 9, 1, 2, 14];
        record.data[Received] = [1];
    });
}
