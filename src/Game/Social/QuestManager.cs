using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Social;

/// <summary>The quests of the day. None are given yet.</summary>
public sealed class QuestManager : Singleton<QuestManager>
{
    /// <summary>An item was gained, or used when the count is below 0.</summary>
    public void UpdateItemQuest(int itemId, long count) { }

    /// <param name="condition">What exactly was done, where quests of a kind differ in that.</param>
    public void UpdateQuest(QuestSubType type, long count, int condition) { }

    /// <summary>Counts what the won stage destroyed.</summary>
    public void StageEndUpdateQuest() { }
}
