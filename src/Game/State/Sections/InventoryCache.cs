using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

public sealed class InventoryCache : GameCacheBase
{
    public HeartTabData heart = new();
    public GoldTabData gold = new();
    public DiaTabData diamond = new();
    public StarTabData pice = new();

    /// <summary>The purchases are found by their shop row.</summary>
    public Dictionary<int, PurchaseApiData> purchases = [];
    public List<int> collectRewarded = [];

    /// <summary>The items are found by their base id.</summary>
    public Dictionary<int, ItemApiData> items = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Record(ref heart);
        p.Record(ref gold);
        p.Record(ref diamond);
        p.Record(ref pice);
        p.Records(ref purchases);
        p.Numbers(ref collectRewarded);
        p.Records(ref items);
    }
}
