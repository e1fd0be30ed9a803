using System.Collections;
using Brambello.Engine.Time;
using Brambello.Game.Core.Time;

namespace Brambello.Game.Tables;

public sealed partial class GameTableManager
{
    /// <summary>The first normal stage.</summary>
    public const short mStartStageIndex = 10001;

    private readonly List<StageScheduleTable> mNormalMaxStageSchedualeList = [];
    private readonly List<ChallengeRankingRward> mRankingRwardList = [];

    public IEnumerable LoadStageTable()
    {
        AddTable<ChallengeSchedule>("special_schedule.csv");
        yield return null;
        AddTable<StageScheduleTable>("stage_schedule.csv");
        yield return null;

        foreach (object? frame in AddTableSync<StageMapTable>("stage.csv"))
            yield return frame;
        foreach (object? frame in AddTableSync<NormalStageTable>("stage_normal.csv"))
            yield return frame;
        foreach (object? frame in AddTableSync<SpecialStageTable>("stage_special.csv"))
            yield return frame;
        foreach (object? frame in AddTableSync<ChallengeRankingRward>("stage_special_reward.csv"))
            yield return frame;

        StageTableWrapping();
        yield return null;
        NormalMaxStageSchedualeWrapping();
        yield return null;
    }

    public void StageTableWrapping() => mRankingRwardList.Refill(Rows<ChallengeRankingRward>(row => row.index));

    public void NormalMaxStageSchedualeWrapping() =>
        mNormalMaxStageSchedualeList.Refill(Rows<StageScheduleTable>(row => row.openTime));

    public StageTableBase? GetStageTable(StageModeType type, int index) => type switch
    {
        StageModeType.Challenge => FindData<SpecialStageTable>(index, out var special) ? special : null,
        StageModeType.Normal => FindData<NormalStageTable>(index, out var normal) ? normal : null,
        _ => null,
    };

    /// <summary>The number that players see: 1 for the first stage.</summary>
    public static short ConvertStageNum(int stageIndex) => (short)Math.Max(stageIndex - mStartStageIndex + 1, 1);

    /// <summary>The highest normal stage that is open by now.</summary>
    public short GetMaxStageIndex()
    {
        long now = Calendar.ToUnix(DeviceClock.UtcNow);
        int open = mNormalMaxStageSchedualeList.FindLastIndex(row => row.openTime <= now);
        return (short)(open >= 0 ? mNormalMaxStageSchedualeList[open].openStage : GetNormalMaxStage());
    }

    public int GetNormalMaxStage() => SystemConf?.mainStageRange is [_, int last, ..] ? last : mStartStageIndex;

    public int GetStartStage() => SystemConf?.mainStageRange is [int first, ..] ? first : mStartStageIndex;

    /// <summary>The challenge's rewards from the first place on.</summary>
    public List<ChallengeRankingRward> GetRankingReardList() => mRankingRwardList;
}
