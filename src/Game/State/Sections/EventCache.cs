using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

public sealed class EventCache : GameCacheBase
{
    /// <summary>What was reached in each event, by its id.</summary>
    public Dictionary<long, EventApiData> events = [];

    /// <summary>The schedule, as the login brought it.</summary>
    public List<EventMasterData> eventMasterDatas = [];
    public List<BannerData> bannerDatas = [];
    public BeginnerPackageTabData beginnerPackage = new();

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Records(ref events);
        p.Records(ref eventMasterDatas);
        p.Records(ref bannerDatas);
        p.Record(ref beginnerPackage);
    }
}
