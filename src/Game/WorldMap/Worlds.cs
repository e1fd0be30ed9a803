using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap;

/// <summary>The themes that the player owns, how far each is built, and what its animals have dropped.</summary>
public sealed class Worlds(CachingManager store)
{
    /// <summary>A theme's steps are numbered from its own id plus this.</summary>
    public const int FirstStep = 3001;

    /// <summary>The theme that the lobby shows.</summary>
    public int LastShowWorldIndex => Cache.showWorld;

    private WorldCache Cache => store.GameCache.worldCache;

    private static GameTableManager Tables => GameTableManager.Instance;

    /// <summary>Gives a new account its themes and its animals.</summary>
    public void WorldDataInitialize(AccountConfiguration start)
    {
        WorldInfoInitialize(start);
        store.Actors.ActorInfoInitialize(start);
    }

    public void WorldInfoInitialize(AccountConfiguration start)
    {
        Cache.showWorld = start.themeBasicEntry;
        int[] themes = start.themeInit ?? [], steps = start.naviInit ?? [];
        for (int i = 0; i < themes.Length; i++)
            SetWorldData(new() { theme = themes[i], navi = steps.ElementAtOrDefault(i) });
    }

    public void SetLastShowWorld(int theme) => Cache.showWorld = theme;

    public bool IsHaveWorld(int theme) => Cache.worlds.ContainsKey(theme);

    /// <summary>Null for a theme that the player doesn't own.</summary>
    public WorldData? GetWorldData(int theme) => Cache.worlds.GetValueOrDefault(theme);

    public WorldData? GetCurrentWorldData() => GetWorldData(Cache.showWorld);

    public void SetWorldData(WorldApiData? record)
    {
        if (record is not null)
            GetWorldNullableCreateData(record.theme).world = record;
    }

    /// <summary>A theme that is owned already stays as it is.</summary>
    public void AddWorldData(int theme) => GetWorldNullableCreateData(theme);

    /// <summary>The theme's record; the player owns it from now on.</summary>
    public WorldData GetWorldNullableCreateData(int theme) => GetWorldData(theme) ?? (Cache.worlds[theme] = CreateWorldGroundInfo(theme));

    public static WorldData CreateWorldGroundInfo(int theme) =>
        new() { world = new() { theme = theme, navi = GameTableManager.GetNullableData<WorldTable>(theme)?.naviStartId ?? 0 } };

    public void SetNaviIndex(int theme, int navi)
    {
        GetWorldNullableCreateData(theme).world.navi = navi;
        UIEvent.Invoke<EventLobbyWorldRefrsh>();
    }

    /// <summary>The step that comes next in an owned theme. A record that has no step yet is set to the first one.</summary>
    public WorldNaviTable? GetNextStep(int theme)
    {
        if (GetWorldData(theme)?.world is not { } record)
            return null;

        if (record.navi == 0)
            record.navi = Tables.FindNullableData<WorldTable>(theme)?.naviStartId ?? theme + FirstStep;
        return Tables.FindNullableData<WorldNaviTable>(record.navi);
    }

    /// <summary>Whether the theme is owned and the player has won the stage that its next step waits for.</summary>
    public bool CanBuild(int theme) =>
        GetNextStep(theme) is { } step && (NaviType)step.type != NaviType.COMPLETE && step.stageRequire < store.Stages.GetBestStageNormal();

    /// <summary>Whether the theme is owned and has nothing left to build.</summary>
    public bool IsComplete(int theme) => IsHaveWorld(theme) && (NaviType?)GetNextStep(theme)?.type is null or NaviType.COMPLETE;

    /// <summary>The highest ground, decoration or animal that the steps so far have opened, or 0. All lower ones are open too.</summary>
    public int GetCreateInfoIndex(int theme, NaviType type)
    {
        int next = GetWorldData(theme)?.world.navi ?? 0;
        var passed = Tables.GetWorldNaviList(theme).Where(step => step.index < next && (NaviType)step.type == type);
        return passed.Select(static step => step.objectId).DefaultIfEmpty().Max();
    }

    /// <summary>The game doesn't use it yet.</summary>
    public int GetCurrentWorldCreateInfoIndex(NaviType type) => GetCreateInfoIndex(Cache.showWorld, type);

    /// <summary>Reserves the room for a theme's drops, and returns how many fit: the number grows with its animals.</summary>
    public int MakeRoomForDrops(int theme)
    {
        if (GetWorldData(theme) is not { } owned)
            return 0;

        int most = (int)MathF.Ceiling((Tables.ContentsConf?.stuffDropMax ?? 0) * owned.actors.Count);
        owned.produceItemList.EnsureCapacity(most);
        return most;
    }

    /// <summary>In a theme that is full, the oldest drop gives way.</summary>
    public bool AddWorldProduceItem(int theme, ProduceItemData? item)
    {
        if (item is null || GetWorldData(theme) is not { produceItemList: var drops })
            return false;

        int most = MakeRoomForDrops(theme);
        if (drops.Count > 0 && drops.Count >= most)
        {
            WorldMapManager.Instance.ClearRemoveProduceItem(drops[0]);
            drops.RemoveAt(0);
        }

        if (drops.Count >= most)
            return false;
        drops.Add(item);
        return true;
    }

    /// <summary>False when this very item doesn't lie there.</summary>
    public bool RemoveWorldProduceItem(int theme, ProduceItemData item) => GetWorldData(theme)?.produceItemList.Remove(item) ?? false;

    /// <summary>Oldest first; null when there are none.</summary>
    public List<ProduceItemData>? GetProduceItemList(int theme) => GetWorldData(theme)?.produceItemList is { Count: > 0 } drops ? drops : null;
}
