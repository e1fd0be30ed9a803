using Brambello.Game.Core.Messages;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;
using Brambello.Game.Tables;

namespace Brambello.Game.State;

/// <summary>How far the player has come in the stages that are played one after another, and which one he chose.</summary>
public sealed class StageProgress(CachingManager store)
{
    private const int ChallengeStageOffset = 20000;

    private StageModeType mLastSelectStageMode;
    private short mLastSelectStage;

    private StageCache Stage => store.GameCache.stageCache;

    private PlayPassCache Tries => store.GameCache.userCache.playPass;

    private UserTabData User => store.GameCache.userCache.user;

    /// <summary>The highest normal stage that is open; 0 until the tables of the patch are there.</summary>
    public short mNormalMaxStage { get; private set; }

    /// <summary>The highest stage that was won, 0 before the first.</summary>
    public short GetBestClearStageNormal() => Stage.final;

    public short GetBestClearStageNormalNum() => GameTableManager.ConvertStageNum(GetBestClearStageNormal());

    /// <summary>The next stage to play; the last one again when all are won.</summary>
    public short GetBestStageNormal()
    {
        if (GameTableManager.Instance.SystemConf is null)
            return Stage.final;
        return Stage.final >= mNormalMaxStage ? mNormalMaxStage : NextStage;
    }

    public short GetBestStageNormalNum() => GameTableManager.ConvertStageNum(GetBestStageNormal());

    public short GetNormalMaxStage() => mNormalMaxStage;

    public void SetNormalMaxStage() => mNormalMaxStage = GameTableManager.Instance.GetMaxStageIndex();

    /// <summary>Events, medals and notices begin when this stage is won.</summary>
    public bool IsNoticeLobbyOpen() => GameTableManager.Instance.ContentsConf is { } conf && Stage.final >= conf.noticeLobbyOpen;

    /// <summary>A stage was won; an old one changes nothing.</summary>
    public void SetFinalStage(int stageIndex)
    {
        if (stageIndex <= Stage.final)
            return;

        Stage.final = (short)stageIndex;
        store.GameCache.inventoryCache.pice.finalStage = (short)stageIndex;
        Tries.trycnt = 0;
    }

    public void AddStageTryCount() => Tries.trycnt++;

    public int GetTryCount() => Tries.trycnt;

    /// <summary>
    /// What the lobby's start button opens: the next stage, or after the last one the challenge's next place. Without a challenge the last one stays open.
    /// </summary>
    public void GetBestStageInfo(out StageModeType mode, out short index)
    {
        int place = store.Challenge.GetChallengeStep() - 1;
        bool challenge = Stage.final >= mNormalMaxStage && GameTableManager.Instance.GetStageTable(StageModeType.Challenge, ChallengeStage(place)) is not null;
        mode = challenge ? StageModeType.Challenge : StageModeType.Normal;
        index = challenge ? (short)place : GetBestStageNormal();
    }

    /// <param name="stage">A stage's index; in the challenge a place among the week's stages, from 0 on.</param>
    public void SetLastSelectStage(StageModeType mode, int stage)
    {
        mLastSelectStageMode = mode;
        mLastSelectStage = (short)(mode == StageModeType.Normal ? stage : ChallengeStage(stage));
    }

    /// <summary>Chooses the very stage that was interrupted: the week's stages may have changed since.</summary>
    public void SetInterruptedStage(StageModeType mode, short stage) => (mLastSelectStageMode, mLastSelectStage) = (mode, stage);

    public void GetLastSelectStage(out StageModeType mode, out short stageIndex) => (mode, stageIndex) = (mLastSelectStageMode, mLastSelectStage);

    /// <summary>The highest stage whose gacha was claimed. The game doesn't use it yet.</summary>
    public short GetClearGachaStage() => Stage.rewardedStage;

    /// <summary>Counts how often in a row a stage was lost again.</summary>
    /// <param name="result">A <see cref="StageResult"/>.</param>
    public void SetConsDefeat(int result, int stageIndex)
    {
        if (result != StageResult.Won && stageIndex == User.consDefStage)
            User.consDefeats++;
        else
            (User.consDefStage, User.consDefeats) = ((short)stageIndex, 0);
    }

    public int GetConsDefeats() => User.consDefeats;

    private short NextStage => (short)Math.Max(Stage.final + 1, GameTableManager.mStartStageIndex);

    private int ChallengeStage(int place) =>
        GameTableManager.GetData<ChallengeSchedule>((int)store.Challenge.mChallengeWeek, out var week) && week.specialStage.IsInOfRange(place)
            ? week.specialStage![place]
            : place + ChallengeStageOffset;
}
