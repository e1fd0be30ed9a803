using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.State;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Stage;

/// <summary>Keeps the running stage, so that the player can go on with it when the game was killed.</summary>
public sealed class CrashPuzzleDataManager : Singleton<CrashPuzzleDataManager>
{
    /// <summary>Whether an interrupted stage goes on, or waits for the player's answer. Null until the lobby has checked.</summary>
    private bool? m_isCrashContinue;

    private Action? mChangeStageSceneCallback;

    public StageCachingFile mStageCachingFile { get; private set; } = new();

    private static bool IsSwitchedOn => GameTableManager.Instance.ContentsConf?.gameRestore > 0;

    /// <summary>How many tries the player has paid for.</summary>
    private static long TriesPaid => CachingManager.Instance.GameCache.inventoryCache.heart.exp;

    private CrashPuzzleCache Saved => mStageCachingFile.mCrashPuzzleCache;

    /// <summary>False when the game was killed after the stage was first written, and before its price was.</summary>
    private bool IsPaid => Saved.tries < 0 || Saved.tries == TriesPaid;

    /// <summary>Whether an interrupted stage goes on, or is about to.</summary>
    public bool IsCrashContinueStatus() => m_isCrashContinue ?? false;

    /// <summary>Whether a stage can be continued after a crash. The first ones are so short that they begin anew.</summary>
    public static bool CheckCrashContinuePossbleMode(StageModeType eType) =>
        IsSwitchedOn && UIUtils.IsNoticeLobbyOpen() && eType is StageModeType.Normal or StageModeType.Challenge;

    /// <summary>Writes the stage as it stands now. A board that still moves is written when it has settled.</summary>
    /// <param name="survivesPowerCut">Waits until the disk has it, which after every move would take too long.</param>
    public void SaveCrashPuzzleStageData(bool survivesPowerCut = false)
    {
        var stage = PuzzleStageManager.Instance;
        if (stage.CurrentPhaseBoard is not { CurrentlyHandleInput: true } board || !CheckCrashContinuePossbleMode(stage.LastStageType))
            return;

        var store = CachingManager.Instance;
        var saved = Saved;
        store.Stages.GetLastSelectStage(out saved.mLastSelectStageMode, out saved.mLastSelectStage);
        (saved.mSeasonChallenge, saved.finalStage, saved.mChallengeWeek) =
            (store.Challenge.GetChallengeEndTime(), store.Challenge.GetChallengeStep(), store.Challenge.mChallengeWeek);
        saved.tries = TriesPaid;
        saved.ContinueCount = stage.ContinueCount;
        saved.ContinueRegenCount = stage.ContinueRegenCount;
        saved.CurrentLimit = stage.CurrentLimit;
        saved.levels = HashesOf(stage.CurrentScroller?.PuzzleBoards.Select(static board => board.CurrentLevel));
        (saved.startItems, saved.owesAdSpecial, saved.streakStep) = (stage.StageStartUseItemList, stage.OwesAdSpecial, stage.StreakStep);
        stage.CurrentScore.SaveCrashGameStateData(saved.CurrentScore);
        saved.CurrentPhaseNum = stage.CurrentScroller?.CurrentPhaseNum ?? 0;
        saved.mBlockConditionData = QuestManager.Instance.mBlockConditionData;
        board.SaveLevelCache(mStageCachingFile.level);
        mStageCachingFile.Write(survivesPowerCut);
    }

    /// <summary>
    /// The lobby asks this each time. While it is true the player is to be asked whether he goes on with <see cref="SendPacketCrashStartStage"/>
    /// or not, with <see cref="ClearCrashInGameStageData"/>. Once he has answered, it is false for the rest of the run.
    /// </summary>
    public bool LoadJsonCrashStageManager()
    {
        if (m_isCrashContinue == false || !IsSwitchedOn)
            return false;

        // A lost session can lead away from the question, and bring the state of another device, which has no such stage.
        mStageCachingFile = StageCachingFile.Read() ?? new();
        m_isCrashContinue = CheckCrashContinueStatus();
        return IsCrashContinueStatus();
    }

    /// <param name="callback">Changes to the stage's scene.</param>
    public void SetChangeSceneEvent(Action? callback) => mChangeStageSceneCallback = callback;

    /// <summary>Goes on with the interrupted stage.</summary>
    public void SendPacketCrashStartStage()
    {
        if (!IsCrashContinueStatus())
            return;

        bool isChallenge = Saved.mLastSelectStageMode == StageModeType.Challenge;
        if (isChallenge && CachingManager.Instance.Challenge.CheckChallengeInfoExpire(Saved.mSeasonChallenge))
        {
            UIWindowToast.Show(TextId.EventNotRunning);
            ClearCrashInGameStageData();
        }
        else
        {
            SendStartGame();
        }
    }

    /// <summary>Deletes the saved stage, which is over or which the player doesn't want back.</summary>
    public void ClearCrashInGameStageData()
    {
        // Removed, not written empty: that works on a full disk too, where a stage left behind could be won twice.
        mStageCachingFile.Delete();
        EndCrashContinue();
    }

    /// <summary>Ends the interrupted try: what is played from now on is another one.</summary>
    public void EndCrashContinue()
    {
        if (m_isCrashContinue is not null)
            m_isCrashContinue = false;
    }

    private void SendStartGame()
    {
        var store = CachingManager.Instance;
        var mode = Saved.mLastSelectStageMode;
        store.Stages.SetInterruptedStage(mode, Saved.mLastSelectStage);
        short day = mode == StageModeType.Challenge ? (short)store.Challenge.mChallengeWeek : (short)0;
        new StageStartMsg(mode, Saved.mLastSelectStage, day, adBoosterOn: 0, crashContinue: 1).Send();
        UIFade.FadeOut(FadeState.SCALE, mChangeStageSceneCallback, duration: 0.7f, startDelay: 0);
    }

    private bool CheckCrashContinueStatus()
    {
        if (!mStageCachingFile.IsEqualUser(GameAccountManager.Instance.GetUserKey()) || !CheckCrashContinuePossbleMode(Saved.mLastSelectStageMode))
            return false;
        if (!IsPaid || !IsSameStage())
            return false;

        return Saved.mLastSelectStageMode == StageModeType.Normal
            ? Saved.mLastSelectStage > 0
                && CachingManager.Instance.Stages.GetBestClearStageNormalNum() + 1 >= GameTableManager.ConvertStageNum(Saved.mLastSelectStage)
            : Saved is { mLastSelectStage: >= 0, mSeasonChallenge: > 0 };
    }

    /// <summary>Whether the stage is still the one that was saved. After a patch its goals may ask for what the saved board and counts don't have.</summary>
    private bool IsSameStage()
    {
        if (GameTableManager.Instance.GetStageTable(Saved.mLastSelectStageMode, Saved.mLastSelectStage) is not { } stage)
            return false;

        int phase = Saved.CurrentPhaseNum - 1;
        return GameTableManager.GetNullableData<StageMapTable>(stage.stage)?.mapId is { } levels
            && levels.IsInOfRange(phase) && levels[phase] == mStageCachingFile.level.id
            && (Saved.levels.Length == 0 || Saved.levels == HashesOf(levels.Select(LevelFile.Load)));
    }

    private static string HashesOf(IEnumerable<Level?>? phases) => string.Join(' ', phases?.Select(static level => level?.hash) ?? []);
}
