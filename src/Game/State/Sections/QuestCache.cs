using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

/// <summary>The quests of a day.</summary>
public sealed class QuestCache : GameCacheBase
{
    /// <summary>When that day ends.</summary>
    public long expire;
    public Dictionary<int, QuestApiData> quests = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref expire);
        p.Records(ref quests);
    }
}
