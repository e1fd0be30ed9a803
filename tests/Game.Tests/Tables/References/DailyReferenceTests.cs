using Brambello.Game.Tables;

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
}
