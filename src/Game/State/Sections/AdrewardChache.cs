using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

/// <summary>The ads watched in a day, by kind.</summary>
public sealed class AdrewardChache : GameCacheBase
{
    /// <inheritdoc cref="QuestCache.expire"/>
    public long expire;
    public Dictionary<int, AdrewardApiData> adrewards = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref expire);
        p.Records(ref adrewards);
    }

    public void Take(AdrewardTabData? record)
    {
        if (record is null)
            return;

        expire = record.expire;
        foreach (var ad in record.adrewards)
            adrewards[ad.type] = ad;
    }
}
