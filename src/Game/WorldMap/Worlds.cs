using Brambello.Game.State;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap;

/// <summary>The worlds that the player owns.</summary>
public sealed class Worlds(CachingManager store)
{
    private WorldCache World => store.GameCache.worldCache;

    /// <summary>What a new account has.</summary>
    public void WorldInfoInitialize(AccountConfiguration start)
    {
        World.showWorld = start.themeBasicEntry;
        int[] themes = start.themeInit ?? [], steps = start.naviInit ?? [];
        for (int i = 0; i < themes.Length; i++)
            World.worlds[themes[i]] = new() { world = new() { theme = themes[i], navi = i < steps.Length ? steps[i] : 0 } };
    }

    /// <summary>Begins the care for animals that the player owns and that have no state yet.</summary>
    public void ActorWrappingData() { }

    /// <summary>The animals of the world that is shown grow hungrier, sleepier and the like by one step.</summary>
    public void ActorStatusUpdate() { }
}
