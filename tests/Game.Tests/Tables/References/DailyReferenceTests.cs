using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class DailyReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<ReturnGiftTable>()) Named<ItemTable>("return_gift", row.giftId);
        foreach (var row in Rows<AttendanceTable>())
        {
            Named<ItemTable>("attendance", row.rewardId);
            Named<AttendanceTable>("attendance", row.next);
        }
        foreach (var row in Rows<PlayPassTable>()) Named<ItemTable>("e_playpass", row.rewardId, row.rewardId2);
        Assert.Empty(Faults);
    }
}
