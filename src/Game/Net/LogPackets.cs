using System.Globalization;
using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.Net;

/// <summary>The log entries of a device that the server doesn't have yet.</summary>
public sealed class RQLogsUploadPacket : PacketBody
{
    public string udid = "";
    public List<CommonLogData2> logs = [];
    public List<PlayLogData> playLog2s = [];
    public List<ShopLogData>? shopLogs;
    public List<ReturnLogData> returnLogs = [];
    public List<MailfailLog2> mailfailLogs = [];
    public List<SaveFailLog2> savefailLogs = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref udid);
        p.Records(ref logs);
        p.Records(ref playLog2s);
        p.RecordsOrNil(ref shopLogs);
        p.Records(ref returnLogs);
        p.Records(ref mailfailLogs);
        p.Records(ref savefailLogs);
    }
}

public sealed class RSLogsUploadPacket : PacketBody;

// Log entries as they are sent: their 64-bit numbers, but for the dates, are decimal texts.

public sealed class CommonLogData2 : IPacked
{
    public long date;
    public short type, subType;
    public int idx;
    public string quantity = "", total = "", val1 = "", val2 = "", val3 = "", val4 = "";

    public static CommonLogData2 Of(CommonLogData entry) => new()
    {
        date = entry.date,
        type = entry.type,
        subType = entry.subType,
        idx = entry.idx,
        quantity = entry.quantity.ToString(CultureInfo.InvariantCulture),
        total = entry.total.ToString(CultureInfo.InvariantCulture),
        val1 = entry.val1.ToString(CultureInfo.InvariantCulture),
        val2 = entry.val2.ToString(CultureInfo.InvariantCulture),
        val3 = entry.val3.ToString(CultureInfo.InvariantCulture),
        val4 = entry.val4,
    };

    public void Pack(ref Packer p)
    {
        p.Value(ref date);
        p.Value(ref type);
        p.Value(ref subType);
        p.Value(ref idx);
        p.Value(ref quantity);
        p.Value(ref total);
        p.Value(ref val1);
        p.Value(ref val2);
        p.Value(ref val3);
        p.Value(ref val4);
    }
}

public sealed class MailfailLog2 : IPacked
{
    public long date;
    public string mailId = "";

    public static MailfailLog2 Of(MailfailLog entry) => new() { date = entry.date, mailId = entry.mailId.ToString(CultureInfo.InvariantCulture) };

    public void Pack(ref Packer p)
    {
        p.Value(ref date);
        p.Value(ref mailId);
    }
}

public sealed class SaveFailLog2 : IPacked
{
    public long pDate;
    public string userKey = "", msg = "";

    public static SaveFailLog2 Of(SaveFailLog entry) =>
        new() { pDate = entry.pDate, userKey = entry.userKey.ToString(CultureInfo.InvariantCulture), msg = entry.msg };

    public void Pack(ref Packer p)
    {
        p.Value(ref pDate);
        p.Value(ref userKey);
        p.Value(ref msg);
    }
}
