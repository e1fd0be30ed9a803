using System.Globalization;
using Brambello.Engine.Hosting;

namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    /// <summary>The entries of each gacha group that can be drawn.</summary>
    private readonly Dictionary<int, List<GachaTable>> GachaTypeTable = [];

    private readonly Dictionary<int, SkillWappingTable> mSkillTable = [];

    public void LoadItemTable()
    {
        AddTable<ItemTable>("item.csv");
        AddTable<GachaTable>("gacha.csv");
        AddTable<PackageTable>("package.csv");
        GachaTableWrapping();
    }

    public void GachaTableWrapping() => GachaTypeTable.Regroup(Rows<GachaTable>(), row => row.probability >= 1 ? row.type : null);

    public List<GachaTable>? GetGachaGroup(int group) => GachaTypeTable.GetValueOrDefault(group);

    /// <summary>Returns a new list of the entries that can be drawn, null when there are none.</summary>
    public List<GachaTable>? GetGachaGroupAvailableItem(int group) => GetGachaGroup(group)?.ToList();

    /// <summary>Returns a random entry of a group, drawn by weight.</summary>
    public GachaTable? GetRandomGacha(int group)
    {
        if (GetGachaGroup(group) is not { } entries)
            return null;

        int drawn = RandomSource.Instance.Next(0, entries.Sum(entry => entry.probability));
        foreach (var entry in entries)
        {
            drawn -= entry.probability;
            if (drawn < 0)
                return entry;
        }

        return null;
    }

    public ItemTable? GetItemTable(int index) => FindNullableData<ItemTable>(index);

    /// <summary>Returns null when there is no item of that type.</summary>
    public List<ItemTable>? GetItemListOfType(ItemType type) =>
        NullIfEmpty(Rows<ItemTable>().Cast<ItemTable>().Where(item => (ItemType)item.invenType == type));

    public int GetItemListCountOfType(ItemType type) => GetItemListOfType(type)?.Count ?? 0;

    public ItemTable GetSkillItemInfo(int id) => FindData<ItemTable>(id, out var item) ? item : default;

    /// <summary>The boosters on offer before a stage.</summary>
    public List<ItemTable> GetStartSkillItemInfos() => (ContentsConf?.stagereadyitem ?? []).Select(GetSkillItemInfo).ToList();

    /// <summary>The items to use during a stage.</summary>
    public List<ItemTable> GetIngameSkillItemInfos() => (ContentsConf?.ingamestageitem ?? []).Select(GetSkillItemInfo).ToList();

    public void LoadSkillTable()
    {
        AddTable<SkillTable>("skill.csv");
        AddTable<SkillDirectingGroupTable>("skill_directinggroup.csv");
        AddTable<SkillDirectingTable>("skill_directing.csv");
        WrapperSkillTable();
    }

    public void WrapperSkillTable()
    {
        mSkillTable.Clear();
        foreach (SkillTable row in Rows<SkillTable>())
            mSkillTable[row.index] = new() { table = row, targetId = Targets(row) };
    }

    /// <summary>A skill's targets as numbers; those that can't be read are 0.</summary>
    private static int[]? Targets(SkillTable skill) => skill.targetValue.IsNullOrEmpty() ? null : skill.targetSubType switch
    {
        SkillTargetSubType.BlockMainType => EnumParser<BlockType>(skill.targetValue),
        SkillTargetSubType.BlockSubType => EnumParser<BlockSubType>(skill.targetValue),
        _ => intParser(skill.targetValue),
    };

    private static int[] EnumParser<T>(string[] texts) where T : struct, Enum
    {
        string[] names = Enum.GetNames<T>();
        return Array.ConvertAll(texts, text => names.Contains(text.Trim()) ? Convert.ToInt32(Enum.Parse<T>(text)) : 0);
    }

    private static int[] intParser(string[] texts) =>
        Array.ConvertAll(texts, static text => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) ? id : 0);

    public SkillWappingTable? GetSkillWappingTable(int index) => mSkillTable.TryGetValue(index, out var skill) ? skill : null;
}
