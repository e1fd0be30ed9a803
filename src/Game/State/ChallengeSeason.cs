using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.State;

/// <summary>The weekly challenge: a ladder of stages that begins anew with each season.</summary>
public sealed class ChallengeSeason(CachingManager store)
{
    private const int ScheduleWeeks = 50, DefaultSteps = 200;

    private StageCache Stage => store.GameCache.stageCache;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    /// <summary>The row of the schedule that this week plays.</summary>
    public long mChallengeWeek { get; private set; }

    /// <summary>How long a season lasts; shorter where nobody but testers plays. The game doesn't use it yet.</summary>
    public static long GetCurrentSesonExpireTime() => Seasons.Length;

    public static long GetCurrentChallengeWeek() => Seasons.NumberAt(Now);

    public bool CheckChallengeInfoExpire() => CheckChallengeInfoExpire(Stage.challenge.season);

    /// <summary>Whether a season that ends then is over.</summary>
    public bool CheckChallengeInfoExpire(long season) => season != Seasons.EndAt(Now);

    /// <summary>Begins the new season when the stored one is over.</summary>
    public void ChallengeInfoExpireRefrsh()
    {
        mChallengeWeek = (GetCurrentChallengeWeek() - 1) % ScheduleWeeks + 1;

        if (CheckChallengeInfoExpire())
        {
            store.Stages.SetNormalMaxStage();
            Stage.challengeInfo.rank = 0;
            Stage.challengeInfo.rankingChangeTime = 0;
            Stage.challengeInfo.ranking.Clear();
            Stage.challengeInfo.myRanking.Clear();
            Stage.challenge = NewChallengeTapData();
            UIEvent.Invoke<EventLobbyRefresh>();
        }
        else if (store.Stages.mNormalMaxStage == 0)
        {
            store.Stages.SetNormalMaxStage();
        }
    }

    public static ChallengeTapData NewChallengeTapData() => new() { season = Seasons.EndAt(Now) };

    /// <summary>Takes over what the server tells about the season and its best players.</summary>
    public void SetChallengeInfo(long season, int rank, List<RankData>? top100)
    {
        if (Stage.challenge.season != season)
            ChallengeInfoExpireRefrsh();
        Stage.challengeInfo.rank = rank;
        Stage.challengeInfo.rankingChangeTime = Now;
        Stage.challengeInfo.ranking = ByRank(top100);
    }

    public void SetChallengeMyRankInfo(List<RankData>? myRank) => Stage.challengeInfo.myRanking = ByRank(myRank);

    /// <summary>The step to play, from 1 on.</summary>
    public int GetChallengeStep() => Math.Min(Stage.challenge.finalStage + 1, LastStep);

    public bool IsMaxChallengeStage() => Stage.challenge.finalStage >= LastStep;

    /// <summary>Counts a step that was won.</summary>
    public void SetChallengeStep()
    {
        store.GameCache.userCache.playPass.trycnt = 0;
        Stage.challenge.finalStage++;
    }

    /// <summary>The steps won.</summary>
    public short GetStageGrade() => Stage.challenge.finalStage;

    public int GetTrophyCount() => Stage.challenge.trophy;

    public void AddTrophyCount(int count) => Stage.challenge.trophy += count;

    public int GetRanking() => Stage.challengeInfo.rank;

    public List<RankData> GetRankingList() => Stage.challengeInfo.ranking;

    public List<RankData> GetMyRankingList() => Stage.challengeInfo.myRanking;

    public long GetChangeRankingTime() => Stage.challengeInfo.rankingChangeTime;

    public long GetChallengeEndTime() => Stage.challenge.season;

    private static int LastStep => GameTableManager.Instance.ContentsConf?.maxChallengeStep ?? DefaultSteps;

    private static Seasons Seasons => Seasons.Of(GameConfiguration.DomainType_Static, GameTableManager.Instance.ContentsConf);

    private static List<RankData> ByRank(List<RankData>? list) => [.. (list ?? []).OrderBy(static row => row.rank)];
}
