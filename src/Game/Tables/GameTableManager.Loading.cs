using System.Collections;

namespace Brambello.Game.Tables;

/// <summary>The two loads: the few tables built into the game, and after each patch all the others. Each step is a frame's work.</summary>
public sealed partial class GameTableManager
{
    public IEnumerable LoadResourcesTables()
    {
        LoadConfigurationTableFromResource();
        LoadBuiltInTextTable();
        AddTableFromResources<ResourceSoundData>("sound.csv");
        AddTableFromResources<ResourceUITemplateTable>("uitemplate.csv");
        AddTableFromResources<EuropeTable>("europe.csv");
        AddTableFromResources<FilterTable>("text_filter_all.csv");
        yield return null;
    }

    public IEnumerable LoadBundleTables()
    {
        ClearPatchData();
        AddTable<SoundData>("sound.csv");
        yield return null;
        AddTable<AvatarTable>("avatar.csv");
        yield return null;

        foreach (object? frame in LoadStageTable())
            yield return frame;
        foreach (object? frame in LoadPuzzleTable())
            yield return frame;
        foreach (object? frame in LoadUITemplateTable())
            yield return frame;
        foreach (object? frame in LoadLocailTable())
            yield return frame;

        Action[] steps =
        [
            LoadConfigurationTableFromBundle, LoadSkillTable, LoadQuestTable, LoadItemTable, LoadShopTable, LoadEffectTable,
            LoadAttendanceTable, LoadWorldTable, ActorLoadTable, LoadStoryTable, LoadWidgetSwitchTable, LoadContentEventTable,
            LoadTutorialTable, LoadGuildTable,
        ];
        foreach (var load in steps)
        {
            load();
            yield return null;
        }
    }

    /// <summary>Empties and forgets every table that came from the archives.</summary>
    public void ClearPatchData()
    {
        foreach (var (type, table) in mTableMap)
        {
            if (!IsPatchData(type))
                continue;
            table.Clear();
            mTableMap.Remove(type);
        }
    }

    public static bool IsPatchData(Type type) =>
        type != typeof(ResourceSoundData) && type != typeof(ResourceTextTable) && type != typeof(ResourceUITemplateTable)
        && type != typeof(EuropeTable) && type != typeof(FilterTable);
}
