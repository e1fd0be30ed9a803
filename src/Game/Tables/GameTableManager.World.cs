namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    /// <summary>The ids of a theme: its animals and their levels begin so far above the theme's own id.</summary>
    private const int ThemeRange = 10000, FirstActor = 2000, FirstActorLevel = 4000;

    // What belongs to each theme, by index.
    private readonly Dictionary<int, List<ActorTable>> mActorTable = [];
    private readonly Dictionary<int, List<WorldGroundTable>> mGroupGroundTable = [];
    private readonly Dictionary<int, List<WorldDecoTable>> mGroupStepTable = [];
    private readonly Dictionary<int, List<WorldNaviTable>> mGroupNaviTable = [];

    public void LoadWorldTable()
    {
        AddTable<WorldTable>("theme.csv");
        AddTable<WorldGroundTable>("theme_ground.csv");
        AddTable<WorldDecoTable>("theme_deco.csv");
        AddTable<WorldNaviTable>("theme_navi.csv");
        WrappingGroundTable();
        WrappingStepTable();
        WrappingNaviTable();
    }

    public void ActorLoadTable()
    {
        AddTable<ActorTable>("actor.csv");
        AddTable<ActorTimeLineTable>("actor_timeline.csv");
        AddTable<ActorModelsTable>("actor_models.csv");
        AddTable<ActorStatusUpdateTable>("actor_state.csv");
        WrappingUnitTable();
    }

    public void WrappingGroundTable() => mGroupGroundTable.Regroup(Rows<WorldGroundTable>(row => row.index), row => row.theme);

    public void WrappingStepTable() => mGroupStepTable.Regroup(Rows<WorldDecoTable>(row => row.index), row => row.theme);

    public void WrappingNaviTable() => mGroupNaviTable.Regroup(Rows<WorldNaviTable>(row => row.index), row => row.theme);

    public void WrappingUnitTable() => mActorTable.Regroup(Rows<ActorTable>(row => row.index), row => GetActorThemeID(row.index));

    /// <summary>The themes in the order they are shown in.</summary>
    public List<WorldTable>? GetSortWorldTables() =>
        GetTableCount<WorldTable>() > 0 ? [.. Rows<WorldTable>(row => row.sort).Cast<WorldTable>()] : null;

    public List<ActorTable>? GetWorldActorList(int worldIndex) => mActorTable.GetValueOrDefault(worldIndex);

    public List<WorldGroundTable> GetGroundList(int worldIndex) => mGroupGroundTable.GetValueOrDefault(worldIndex) ?? [];

    public List<WorldDecoTable> GetStepList(int worldIndex) => mGroupStepTable.GetValueOrDefault(worldIndex) ?? [];

    public List<WorldNaviTable> GetWorldNaviList(int theme) => mGroupNaviTable.GetValueOrDefault(theme) ?? [];

    public int GetMaxActorCount(int worldIndex) => GetWorldActorList(worldIndex)?.Count ?? 0;

    /// <summary>A piece of a theme's ground by its place in the theme; its index is 0 where there is none.</summary>
    public WorldGroundTable GetGroundTable(int worldIndex, int groundindex) => GetGroundList(worldIndex).ElementAtOrDefault(groundindex);

    public static int GetActorThemeID(int actorIndex) => actorIndex / ThemeRange * ThemeRange;

    public static int GetActorIndex(int theme, int index) => theme + index + FirstActor;

    public static int GetActorLevelCostIndex(int theme, int level) => theme + level + FirstActorLevel;
}
