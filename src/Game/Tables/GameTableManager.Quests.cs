namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    private readonly Dictionary<int, List<QuestTable>> mMissionsGroup = [];
    private readonly List<ReturnGiftTable> mReturnGiftWrappingTable = [];
    private readonly Dictionary<(int Attendance, int Week), Dictionary<int, AttendanceTable>> mAttendanceTable = [];
    private readonly Dictionary<int, List<PlayPassTable>> mSeasonPlayPass = [];

    /// <summary>The first of all attendance rewards.</summary>
    public int mStartAttendaceIndex { get; private set; }

    public void LoadQuestTable()
    {
        AddTable<QuestTable>("quest.csv");
        WrapperQuestTable();
    }

    public void WrapperQuestTable() =>
        mMissionsGroup.Regroup(Rows<QuestTable>(), row => row.type != QuestType.Once ? row.group : null);

    /// <summary>The achievements for <see cref="QuestType.Once"/>, all other quests for <see cref="QuestType.Daily"/>, else null.</summary>
    public Dictionary<int, QuestTable>? GetQuestTable(QuestType type) => type switch
    {
        QuestType.Once => Rows<QuestTable>().Cast<QuestTable>().Where(static row => row.type == QuestType.Once).ToDictionary(static row => row.index),
        QuestType.Daily => Rows<QuestTable>().Cast<QuestTable>().Where(static row => row.type != QuestType.Once).ToDictionary(static row => row.index),
        _ => null,
    };

    public int GetMissionGroupCount() => mMissionsGroup.Count;

    /// <summary>A random mission of each group but those the player holds already.</summary>
    public List<QuestTable> CreateDataQuestList(List<int>? haveGroupList)
    {
        var quests = new List<QuestTable>();
        foreach (int group in mMissionsGroup.Keys)
            if (haveGroupList?.Contains(group) != true)
                CreateRandomQuest(group, quests);
        return quests;
    }

    public void CreateRandomQuest(int group, List<QuestTable> quests)
    {
        if (mMissionsGroup.TryGetValue(group, out var missions))
            quests.Add(missions.GetRandomItem()!);
    }

    public void LoadAttendanceTable()
    {
        AddTable<ReturnGiftTable>("return_gift.csv");
        AddTable<AttendanceTable>("attendance.csv");
        AddTable<PlayPassTable>("e_playpass.csv");
        SetReturnGiftTable();
        SetAttendanceTable();
        PlayPassTableWrapping();
    }

    public void SetReturnGiftTable() => mReturnGiftWrappingTable.Refill(Rows<ReturnGiftTable>(row => row.day));

    public void SetAttendanceTable()
    {
        mAttendanceTable.Clear();
        mStartAttendaceIndex = 0;
        foreach (AttendanceTable row in Rows<AttendanceTable>())
        {
            if (mStartAttendaceIndex == 0 || mStartAttendaceIndex > row.index)
                mStartAttendaceIndex = row.index;
            if (!mAttendanceTable.TryGetValue((row.attendanceNum, row.week), out var days))
                mAttendanceTable.Add((row.attendanceNum, row.week), days = []);
            days.TryAdd(row.day % 7 == 0 ? 7 : row.day % 7, row);
        }
    }

    public void PlayPassTableWrapping() => mSeasonPlayPass.Regroup(Rows<PlayPassTable>(row => row.index), row => row.month);

    /// <summary>The gifts for returning players, from the shortest absence on.</summary>
    public List<ReturnGiftTable> GetReturnGiftTables() => mReturnGiftWrappingTable;

    /// <summary>A week of an attendance set by its days, 1 to 7.</summary>
    public Dictionary<int, AttendanceTable>? GetDicAttendanceWeek(int attendance, int week) =>
        mAttendanceTable.GetValueOrDefault((attendance, week));

    public List<PlayPassTable>? GetSeasonPlayPassTables(int season) => mSeasonPlayPass.GetValueOrDefault(season);

    /// <summary>The level of a season's pass that so many medals reach.</summary>
    public int GetPlayPassLevel(int season, long medalCount) =>
        GetSeasonPlayPassTables(season)?.TakeWhile(row => row.medalTotal <= medalCount).Count() ?? 0;
}
