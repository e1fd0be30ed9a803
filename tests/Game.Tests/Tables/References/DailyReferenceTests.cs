using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Tests.Tables.References;

public sealed class DailyReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<ReturnGiftTable>())
            Named<ItemTable>("return_gift", row.giftId);
        foreach (var row in Rows<AttendanceTable>())
        {
            Named<ItemTable>("attendance", row.rewardId);
            Named<AttendanceTable>("attendance", row.next);
        }

        foreach (var row in Rows<PlayPassTable>())
            Named<ItemTable>("e_playpass", row.rewardId, row.rewardId2);
        Assert.Empty(Faults);
    }

    [Fact]
    public void The_calendar_is_a_ring_and_every_month_has_a_ladder_whose_medals_add_up()
    {
        Load();
        foreach (var row in Rows<AttendanceTable>())
            Check(row.next != 0 && row.week == (row.day + 6) / 7, $"attendance {row.index} ends the chain or lies in the wrong week");
        for (int month = 1; month <= 12; month++)
        {
            int medals = 0;
            foreach (var row in Tables.GetSeasonPlayPassTables(month) ?? [])
            {
                medals += row.medal;
                Check(row.medalTotal == medals, $"e_playpass {row.index}: the total should be {medals}");
            }

            Check(medals > 0, $"e_playpass: month {month} has no levels");
        }

        Assert.Empty(Faults);
    }

    /// <summary>The player begins with one picture, and whoever has them all can't use a ticket.</summary>
    [Fact]
    public void The_calendar_alone_brings_a_ticket_for_each_picture_before_it_repeats_itself()
    {
        Load();
        var rows = Rows<AttendanceTable>().ToDictionary(static row => row.index);
        List<int> days = [];
        int day = Tables.mStartAttendaceIndex;
        for (; !days.Contains(day); day = rows[day].next)
            days.Add(day);
        var tickets = days.FindAll(index => rows[index].rewardId == UIWindowGacha.Ticket);
        Assert.Equal(Rows<AvatarTable>().Count() - 1, tickets.Count);
        Assert.All(tickets, ticket => Assert.True(days.IndexOf(ticket) < days.IndexOf(day)));
        Assert.DoesNotContain(Rows<PackageTable>(), static bag => PackageContents.Of(bag.index).Any(static part => part.itemId == UIWindowGacha.Ticket));
    }
}
