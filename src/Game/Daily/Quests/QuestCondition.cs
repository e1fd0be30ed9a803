using Brambello.Game.Events.Bingo;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Daily.Quests;

/// <summary>How far one quest has come. Every change is written into the player's state at once.</summary>
public abstract class QuestCondition
{
    /// <summary>Whether the quest belongs to the bingo event, and not to the day's missions.</summary>
    public bool IsEventQuest { get; internal set; }

    public bool mIsDone { get; internal set; }

    /// <summary>Whether the reward was claimed; nothing is counted after that.</summary>
    public bool mIsReward { get; internal set; }

    public int mIndex { get; internal set; }

    public long mCount { get; internal set; }

    public long mMax { get; internal set; }

    /// <summary>The item, block or compliment that counts; 0 for any.</summary>
    public int mCondition { get; internal set; }

    public bool IsClaimable => mIsDone && !mIsReward;

    public long GetCount() => mIsReward ? mMax : Math.Min(mCount, mMax);

    /// <summary>Returns the progress from 0 to 1.</summary>
    public float GetPersent() => mIsReward || mCount >= mMax ? 1 : (float)mCount / mMax;

    public virtual bool IsSatisfyCondition(int condition) => !mIsReward && (mCondition == 0 || mCondition == condition);

    public void UpdateQuantity(QuestBaseTable row, long count, int condition)
    {
        if (!IsSatisfyCondition(condition))
            return;
        UpdateQuantity(count);
        QuestIsConditionDone(row, mCount >= mMax);
    }

    protected abstract void UpdateQuantity(long count);

    private void QuestIsConditionDone(QuestBaseTable row, bool isDone)
    {
        if (isDone == mIsDone)
            return;

        mIsDone = isDone;
        if (IsEventQuest)
        {
            if (isDone)
                BingoCard.SetBingoQuestComplete(mIndex);
            return;
        }

        CachingManager.Instance.Quests.QuestUpdateComplete(mIndex, isDone ? 1 : 0);
        if (!isDone)
            return;

        UIEvent.QuestBadge = true;
        if (row is QuestTable { type: QuestType.Daily, subType: not QuestSubType.DailyComplete })
            QuestManager.Instance.CountDailyComplete();
    }
}

/// <summary>Cuts the count at its goal and stores it.</summary>
public abstract class ConditionBase : QuestCondition
{
    protected override void UpdateQuantity(long count)
    {
        mCount = Math.Min(mCount, mMax);
        if (IsEventQuest)
            BingoCard.SetBingoQuestUpdateCondition(mIndex, mCount);
        else
            CachingManager.Instance.Quests.QuestUpdateCount(mIndex, (int)mCount);
    }
}

/// <summary>Adds up what happens.</summary>
public sealed class AddCondition : ConditionBase
{
    protected override void UpdateQuantity(long count)
    {
        mCount += count;
        base.UpdateQuantity(count);
    }
}

/// <summary>Takes the latest count, so that what is reported several times a day counts once.</summary>
public sealed class ConditionChange : ConditionBase
{
    protected override void UpdateQuantity(long count)
    {
        mCount = count;
        base.UpdateQuantity(count);
    }
}
