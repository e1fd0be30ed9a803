using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Events.Marble;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Rewards;
using static Brambello.Game.Tables.MarbleBoardCellType;

namespace Brambello.Game.Tests.Events.Marble;

public sealed class MarbleTests() : EventPlayTest<UIEventMarblePopup>(LimitedEvent.MARBLE)
{
    /// <summary>A ring of 28 cells, each paying its position in gold, but for one of another kind at position 2.</summary>
    private static List<EventMarbleBoard> Ring(MarbleBoardCellType kind, int parameter) =>
    [
        .. Enumerable.Range(0, 28).Select(i => i == 2
            ? new EventMarbleBoard { index = 1003, cellType = kind, parameter = parameter }
            : new EventMarbleBoard { index = 1001 + i, cellType = NORMAL, itemId = Gold, count = i }),
    ];

    private static int CellNearestToPiece(UIEventMarblePopup popup) =>
        popup.mPostionCells.Index().MinBy(cell => (cell.Item.LocalPosition - popup.mPiece.Node.LocalPosition).Length()).Index;

    [Theory]
    [InlineData(BACK, -5, 24, 6, 25, 1, 0, 25)]
    [InlineData(BACK, -30, 0, 2, 0, 0, 0, 0)]
    [InlineData(FORWARD, 27, 1, 1, 1, 1, 0, 1)]
    [InlineData(DICE, 2, 0, 2, 2, 0, 2, 0)]
    [InlineData(DICE, 2, 27, 1, 0, 1, 0, 0)]
    [InlineData(FORWARD, 0, 0, 2, 2, 0, 0, 0)]
    public void A_throw_ends_where_the_cells_send_it(MarbleBoardCellType kind, int parameter, short from, short die, int to, int laps, int dice, int paid)
    {
        long gold = Count(Gold);
        new EventMarbleMsg(Id, from, die, Ring(kind, parameter)).Send();
        Assert.Equal([1001 + to, 0, 0, dice, 1], Record.data[1]);
        Assert.Equal((laps, gold + paid), (Record.last, Count(Gold)));
    }

    [Fact]
    public void The_piece_walks_to_the_cell_that_was_booked()
    {
        Record.data[1][3] = 99;
        var popup = Open();
        Assert.Equal(popup.mPostionCells.Length, MarbleBoard.Cells().Count);

        for (int throws = 1; throws <= 12; throws++)
        {
            popup.OnPlayClick();
            popup.OnPlayClick();

            int walkedTo = -1;
            Game.Until(() =>
            {
                if (UIUtils.GetClickLock())
                    walkedTo = CellNearestToPiece(popup);
                return !UIUtils.GetClickLock();
            });

            Assert.Equal((MarbleEvent.PositionOf(Record), throws), (walkedTo, Record.data[1][4]));
            if (Shown<UIEventRewardPopup>() is not null)
                Close<UIEventRewardPopup>();
        }
    }

    [Fact]
    public void A_popup_taken_down_during_a_throw_leaves_the_interface_alive()
    {
        var popup = Open();
        popup.OnPlayClick();
        Game.Seconds(1.4);
        popup.InActive();
        Assert.False(UIUtils.GetClickLock());
        Game.Seconds(0.1);
        Open();
        Game.Seconds(0.5);
        Assert.Equal(popup.mPostionCells[MarbleEvent.PositionOf(Record)].LocalPosition, popup.mPiece.Node.LocalPosition);
    }

    [Fact]
    public void Column_blasts_of_lost_stages_earn_dice_too_and_row_blasts_do_not()
    {
        Record.data[1][3] = 0;
        Assert.False(HasBadge);
        foreach (int block in (int[])[5120, 5120, 5110, 5120])
            QuestManager.Instance.AddBlockData(block);
        Store.Events.UpdateStageEnd(isSuccess: false);
        Assert.True(HasBadge);

        var popup = Open();
        Game.Play("tap mDiceBuy\nwait 0.4");
        Shown<UIEventMarbleDiceTicketPopup>()!.mTickets[0].OnTake();
        Assert.Equal([0, 3, 1, 1, 0], Record.data[1]);
        Assert.True(popup.mDiceCast!.Node.Shown);
    }

    [Fact]
    public void Midnight_leaves_one_die_the_piece_and_the_laps()
    {
        int laps = MarbleEvent.Steps()[0].requireCount;
        Record.last = laps;
        Record.data[1] = [1007, 40, 2, 3, 11];
        PassDays(1);
        Assert.Equal([1007, 0, 0, 1, 11], Record.data[1]);

        long gold = Count(Gold);
        foreach (var step in Open().mGaugeItem.SelectMany(step => new[] { step, step }))
            step.OnClick();
        Assert.Equal(gold + MarbleEvent.Steps()[0].rewardCount, Count(Gold));
        Assert.Equal([laps], Record.data[2]);
    }
}
