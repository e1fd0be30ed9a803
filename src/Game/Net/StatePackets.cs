using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.Net;

/// <summary>The whole state of a player as the server has it.</summary>
public class PlayerState : PacketBody
{
    public HeartTabData heart = new();
    public GoldTabData gold = new();
    public DiaTabData diamond = new();
    public StarTabData star = new();
    public UserTabData user = new();
    public ItemTabData item = new();
    public ShopTabData shop = new();
    public QuestTabData quest = new();
    public EventTabData evt = new();
    public AdrewardTabData? adreward, adrewardServerTime;
    public AttendTabData? attend;
    public PlayPassTabData? playpass;
    public ChallengeTapData? challenge;
    public ThemeTabData theme = new();
    public BeginnerPackageTabData beginner = new();
    public long lastTime;

    public override void Pack(ref Packer p)
    {
        p.Record(ref heart);
        p.Record(ref gold);
        p.Record(ref diamond);
        p.Record(ref star);
        p.Record(ref user);
        p.Record(ref item);
        p.Record(ref shop);
        p.Record(ref quest);
        p.Record(ref evt);
        p.Record(ref adreward);
        p.Record(ref adrewardServerTime);
        p.Record(ref attend);
        p.Record(ref playpass);
        p.Record(ref challenge);
        p.Record(ref theme);
        p.Record(ref beginner);
        p.Value(ref lastTime);
    }
}

public sealed class RQCacheDownloadAllPacket : PacketBody;

public sealed class RSCacheDownloadAllPacket : PlayerState;

public sealed class RQCacheUploadAllPacket : PlayerState
{
    /// <summary>The mails whose goods are in this state.</summary>
    public List<long> paidMails = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Numbers(ref paidMails);
    }
}

public sealed class RSCacheAllUploadPacket : PacketBody;

/// <summary>Uploads what differs from the last sync. A member that is missing has not changed.</summary>
public sealed class RQCacheChangeUploadPacket : PacketBody
{
    public List<ItemApiData>? items;
    public List<EventApiData>? events;
    public List<PurchaseApiData>? purchases;
    public List<WorldApiData>? themes;
    public HeartTabData? heart;
    public GoldTabData? gold;
    public DiaTabData? diamond;
    public StarTabData? star;
    public UserTabData? user;
    public QuestTabData? quest;
    public AdrewardTabData? adreward, adrewardServerTime;
    public AttendTabData? attend;
    public PlayPassTabData? playpass;
    public ChallengeTapData? challenge;
    public BeginnerPackageTabData? beginner;
    public long lastTime;

    /// <summary>The mails whose goods are in these changes.</summary>
    public List<long> paidMails = [];

    public override void Pack(ref Packer p)
    {
        p.RecordsOrNil(ref items);
        p.RecordsOrNil(ref events);
        p.RecordsOrNil(ref purchases);
        p.RecordsOrNil(ref themes);
        p.Record(ref heart);
        p.Record(ref gold);
        p.Record(ref diamond);
        p.Record(ref star);
        p.Record(ref user);
        p.Record(ref quest);
        p.Record(ref adreward);
        p.Record(ref adrewardServerTime);
        p.Record(ref attend);
        p.Record(ref playpass);
        p.Record(ref challenge);
        p.Record(ref beginner);
        p.Value(ref lastTime);
        p.Numbers(ref paidMails);
    }
}

public sealed class RSCacheChangeUploadPacket : PacketBody;
