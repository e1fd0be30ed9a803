using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>
/// A stage costs a heart, and hearts come back with time. Nothing runs for that: whoever asks for them brings them up to date first.
/// </summary>
public sealed class Hearts(CachingManager store)
{
    /// <summary>The most that a countdown shows: 999 minutes.</summary>
    private const int mAddHeartMaxTime = 59940;

    /// <summary>The seconds that one heart takes; read once, so that a patch doesn't change it in mid-play.</summary>
    private int mAddHeartTime;
    private int mHeartUpdateRemainTime;

    private HeartTabData Heart => store.GameCache.inventoryCache.heart;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    private static ContentsConfiguration? Conf => GameTableManager.Instance.ContentsConf;

    /// <summary>The stored count, without those that came back since.</summary>
    public int GetTotalHeartCount() => Heart.heart;

    /// <summary>The game doesn't use it yet.</summary>
    public void UpdateHeart(int count) => Heart.heart = count;

    /// <summary>The game doesn't use it yet.</summary>
    public void UpdateHeartRT(long time) => Heart.heartRT = time;

    /// <summary>A stage begins.</summary>
    public void AddUserExp() => Heart.exp++;

    /// <summary>Adds the hearts that have come back.</summary>
    public void UpdateHeartTime()
    {
        if (Conf is not { } conf)
            return;

        if (mAddHeartTime == 0)
            mAddHeartTime = conf.heartRegen;
        mHeartUpdateRemainTime = 0;
        var heart = Heart;
        if (heart.heart >= conf.heartMax || mAddHeartTime <= 0)
            return;

        if (Calendar.IsAhead(heart.heartRT, Now))
            heart.heartRT = Now;
        long elapsed = Now - heart.heartRT;
        long gained = Math.Max(elapsed / mAddHeartTime, 0);
        // Also when not all of them fit: the next countdown goes on from here.
        heart.heartRT += gained * mAddHeartTime;
        heart.heart = (int)Math.Min(heart.heart + gained, conf.heartMax);
        if (heart.heart < conf.heartMax)
            mHeartUpdateRemainTime = (int)Math.Min(mAddHeartTime - (elapsed - gained * mAddHeartTime), mAddHeartMaxTime);
    }

    /// <summary>Seconds to the next heart, as of the last update.</summary>
    public int GetHeartUpdateRemainTime() => mHeartUpdateRemainTime;

    /// <summary>Seconds until all hearts are back.</summary>
    public int GetHeartFullTime()
    {
        UpdateHeartTime();
        return Conf is { } conf && Heart.heart < conf.heartMax
            ? mHeartUpdateRemainTime + mAddHeartTime * (conf.heartMax - Heart.heart - 1)
            : 0;
    }

    public bool IsStageStartAble()
    {
        UpdateHeartTime();
        return IsUseHeartPeriod() || Heart.heart >= 1;
    }

    /// <summary>Stages cost nothing for a while.</summary>
    public bool IsUseHeartPeriod() => Now < GetHeartPeriodTime();

    /// <summary>Returns when the period of unlimited hearts ends.</summary>
    public long GetHeartPeriodTime() => PeriodEnd(Conf?.heartUnlimit);

    /// <summary>No ads are shown for a while.</summary>
    public bool IsUseAdRemovePeriod() => Now < GetAdRemovePeriodTime();

    /// <inheritdoc cref="GetHeartPeriodTime"/>
    public long GetAdRemovePeriodTime() => PeriodEnd(Conf?.adRemove);

    public HeartTabData GetCopyHeartData()
    {
        UpdateHeartTime();
        return new() { heart = Heart.heart, heartRT = Heart.heartRT, exp = Heart.exp, offExp = Heart.offExp };
    }

    internal void AddHeartItem(long count)
    {
        UpdateHeartTime();
        int most = Conf?.heartMax ?? int.MaxValue;
        var heart = Heart;
        long sum = heart.heart + count;
        // The countdown begins when hearts are no longer full, and has no meaning when they are.
        if (count > 0 ? sum > most : heart.heart >= most)
            heart.heartRT = Math.Max(heart.heartRT, Now);
        heart.heart = (int)Math.Clamp(count > 0 ? Math.Min(sum, most) : sum, int.MinValue, int.MaxValue);
        QuestManager.Instance.UpdateItemQuest((int)GoodsType.Heart, count);
    }

    private long PeriodEnd(int? itemId) => itemId is { } id ? store.Items.GetInventoryInfo(id)?.expire ?? 0 : 0;
}
