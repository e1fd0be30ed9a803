using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

/// <summary>A world that the player owns.</summary>
public sealed class WorldApiData : IPacked
{
    public int theme;

    /// <summary>How far it is built.</summary>
    public int navi;

    public void Pack(ref Packer p)
    {
        p.Value(ref theme);
        p.Value(ref navi);
    }

    public bool IsSynced(WorldApiData? other) => other is not null && (theme, navi) == (other.theme, other.navi);
}

/// <summary>A world with its animals and what they have made, which stay on the device.</summary>
public sealed class WorldData : IPacked
{
    public WorldApiData world = new();
    public List<ProduceItemData> produceItemList = [];
    public Dictionary<int, ActorStatusData> actors = [];

    public void Pack(ref Packer p)
    {
        p.Record(ref world);
        p.Records(ref produceItemList);
        p.Records(ref actors);
    }
}

/// <summary>The counters of an animal's needs.</summary>
public sealed class ActorStatusData : IPacked
{
    public ushort mPain, mSleep, mHungry, mProduce, mSpecial1, mSpecial2, mSpecial3;
    public int mIndex;
    public long mRecoveryTime;

    public void Pack(ref Packer p)
    {
        p.Value(ref mPain);
        p.Value(ref mSleep);
        p.Value(ref mHungry);
        p.Value(ref mProduce);
        p.Value(ref mSpecial1);
        p.Value(ref mSpecial2);
        p.Value(ref mSpecial3);
        p.Value(ref mIndex);
        p.Value(ref mRecoveryTime);
    }
}
