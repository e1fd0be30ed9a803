using Brambello.Game.Core.Packing;
using Brambello.Game.State.Records;

namespace Brambello.Game.State.Sections;

public sealed class WorldCache : GameCacheBase
{
    /// <summary>The one that the lobby shows.</summary>
    public int showWorld;

    /// <summary>The player's worlds by theme.</summary>
    public Dictionary<int, WorldData> worlds = [];

    /// <summary>The kinds of animals that the player owns.</summary>
    public List<int> actorSpecies = [];

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref showWorld);
        p.Records(ref worlds);
        p.Numbers(ref actorSpecies);
    }

    /// <summary>The records of the worlds that the server has too, by theme.</summary>
    public Dictionary<int, WorldApiData> ConvertThemeServerData()
    {
        var themes = new Dictionary<int, WorldApiData>();
        foreach (var owned in worlds.Values)
            themes.TryAdd(owned.world.theme, owned.world);
        return themes;
    }
}
