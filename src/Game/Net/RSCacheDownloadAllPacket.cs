using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.Net;

/// <summary>The whole state of a player as the server has it.</summary>
public sealed class RSCacheDownloadAllPacket : IPacked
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

    public void Pack(ref Packer p)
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
