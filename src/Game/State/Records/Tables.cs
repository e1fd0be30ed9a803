using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

// The server's form of the records that the game keeps in dictionaries: it has them as lists.

public sealed class ItemTabData : IPacked
{
    public List<ItemApiData> items = [];

    public void Pack(ref Packer p) => p.Records(ref items);
}

public sealed class ShopTabData : IPacked
{
    public List<PurchaseApiData> purchases = [];

    public void Pack(ref Packer p) => p.Records(ref purchases);
}

public sealed class QuestTabData : IPacked
{
    public long expire;
    public List<QuestApiData> quests = [];

    public void Pack(ref Packer p)
    {
        p.Value(ref expire);
        p.Records(ref quests);
    }
}

public sealed class EventTabData : IPacked
{
    public List<EventApiData> events = [];

    public void Pack(ref Packer p) => p.Records(ref events);
}

public sealed class AdrewardTabData : IPacked
{
    public long expire;
    public List<AdrewardApiData> adrewards = [];

    public void Pack(ref Packer p)
    {
        p.Value(ref expire);
        p.Records(ref adrewards);
    }
}

public sealed class ThemeTabData : IPacked
{
    public List<WorldApiData> themes = [];

    public void Pack(ref Packer p) => p.Records(ref themes);
}
