using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>The saved missions of the day. <see cref="QuestManager"/> knows their rules and writes back by id; an unknown id changes nothing.</summary>
public sealed class QuestRecords(CachingManager store)
{
    private QuestCache Section => store.GameCache.questCache;

    public void QuestUpdateCount(int questId, int count) => Find(questId)?.count = count;

    public void QuestUpdateComplete(int questId, int done)
    {
        if (Find(questId) is not { } quest)
            return;
        quest.done = (short)done;
        quest.time = TimeManager.Instance.GetCurrentServerTimeLong;
    }

    public void QuestUpdateRewaded(int questId, int rewarded) => Find(questId)?.rewarded = (short)rewarded;

    public bool CanQuestReward(int questId) => Find(questId) is { done: 1, rewarded: 0 };

    /// <summary>Draws the missions of a new day; on the same day, only those of groups that a patch has added.</summary>
    public void QuestInfoExpireRefrsh()
    {
        var clock = TimeManager.Instance;
        if (clock.IsDayExpireOverLocalTime(Section.expire))
        {
            Section.expire = clock.DayExprieLong;
            Section.quests.Clear();
        }

        if (Section.quests.Count < GameTableManager.Instance.GetMissionGroupCount())
            DrawMissingGroups();
        QuestManager.Instance.CreateDayMission(Section.quests);
    }

    private void DrawMissingGroups()
    {
        List<int> held = [];
        foreach (var quest in Section.quests.Values)
            if (GameTableManager.GetData<QuestTable>(quest.questId, out var row))
                held.Add(row.group);
        foreach (var row in GameTableManager.Instance.CreateDataQuestList(held))
            Section.quests.TryAdd(row.index, new() { questId = row.index });
    }

    private QuestApiData? Find(int questId) => Section.quests.GetValueOrDefault(questId);
}
