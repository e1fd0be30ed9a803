using Brambello.Game.Events;
using Brambello.Game.Events.Treasure;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Events.Treasure;

public sealed class TreasureTests() : BoothTest<UIEventTreasurePopup>(LimitedEvent.TREASURE)
{
    private static EventTreasureTable First => TreasureEvent.Boxes[0];

    private static EventTreasureTable Second => TreasureEvent.Boxes[1];

    [Fact]
    public void Won_stages_fill_the_chests_and_a_full_one_opens_once()
    {
        EndStage(won: false, (Second.index, 500));
        EndStage(won: true, (First.index, First.require + 5), (Second.index, 7));
        Assert.Equal([First.require + 5, 7, 0, 0, 0], Record.data[TreasureEvent.Collected]);
        Assert.True(HasBadge);

        long wealth = Wealth;
        var popup = Open();
        foreach (int box in new[] { First.index, First.index, Second.index })
            popup.StartGacha(box);
        Assert.Equal([First.index], Record.data[TreasureEvent.Opened]);
        Assert.True(Wealth > wealth);
        Assert.False(HasBadge);
    }

    [Fact]
    public void A_chest_that_was_full_yesterday_opens_nothing()
    {
        EndStage(won: true, (First.index, First.require));
        long wealth = Wealth;
        var popup = Open();
        PassDays(1);
        popup.StartGacha(First.index);
        Assert.Equal((wealth, BoxState.PROGRESS), (Wealth, TreasureEvent.StateOf(Record, First)));
        Assert.NotNull(Shown<UIWindowDialogCommon>());
    }

    [Fact]
    public void A_short_record_gets_its_chests_back()
    {
        Record.data = [Record.data[0], [First.index]];
        Store.Events.CheckEventData();
        Assert.Equal(TreasureEvent.Boxes.Select(static box => (long)box.index), Record.data[TreasureEvent.Kinds]);
    }
}
