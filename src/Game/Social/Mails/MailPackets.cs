using Brambello.Game.Core.Packing;
using Brambello.Game.Net;
using Brambello.Game.State.Records;

namespace Brambello.Game.Social.Mails;

public enum MailType { SYSTEM_MAIL, SEND_OPERATION_TOOL = 2, USER_MESSAGE, INVITE_GUILD }

public sealed class RQMailListPacketBody : PacketBody;

public sealed class RSMailListPacketBody : PacketBody
{
    public int count;
    public List<Mail>? mails;

    public override void Pack(ref Packer p)
    {
        p.Value(ref count);
        p.RecordsOrNil(ref mails);
    }
}

/// <summary>Opens mails. It carries the records that their goods touch, as these will be afterwards.</summary>
public sealed class RQMailOpenPacketBody : PacketBody
{
    /// <summary>The mails' ids in decimal digits.</summary>
    public List<string> mails = [];
    public GoldTabData? gold;
    public DiaTabData? diamond;
    public HeartTabData? heart;
    public StarTabData? star;
    public List<ItemApiData>? items;

    public override void Pack(ref Packer p)
    {
        p.Texts(ref mails);
        p.Record(ref gold);
        p.Record(ref diamond);
        p.Record(ref heart);
        p.Record(ref star);
        p.RecordsOrNil(ref items);
    }
}

public sealed class RSMailOpenPacketBody : PacketBody
{
    public int count;

    /// <summary>The mails that are left in the mailbox.</summary>
    public List<Mail> mails = [];
    public List<long> openMails = [];

    /// <summary>It comes empty; the game fills it with what it has granted.</summary>
    public List<RewardItem> rewardItems = [];

    public override void Pack(ref Packer p)
    {
        p.Value(ref count);
        p.Records(ref mails);
        p.Numbers(ref openMails);
        p.Records(ref rewardItems);
    }
}

public sealed class RQBMailSendPacketody : PacketBody
{
    /// <summary>A user key in decimal digits.</summary>
    public string receiver = "";
    public string content = "";

    public override void Pack(ref Packer p)
    {
        p.Value(ref receiver);
        p.Value(ref content);
    }
}

public sealed class RSBMailSendPacketody : PacketBody;
