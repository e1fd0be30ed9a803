using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Messages;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage.Skills;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>From the announced goals to the first touch: the view of all boards, and what the player brought along.</summary>
public sealed partial class PuzzleStageManager
{
    private const float TutorialDelay = 0.1f, ReplaceDelay = 0.1f;

    /// <summary>What events and ads add to the score at the end, in percent.</summary>
    private int mScoreAdd;

    /// <summary>Shows all boards and then begins to play. With a single board the scroller calls back at once, and play begins within this call.</summary>
    public void StartGame()
    {
        if (CurrentScroller is not { } scroller || CurrentStage is not { } stage)
            return;

        // First, since a try that is given up is reported with its counts.
        Pay();
        Counts.Initialize();
        Counts.StageLimitAdd(IsResumed ? CurrentLimit : stage.limitValue);
        ScoreEventCheck();
        QuestManager.Instance.BlockDataClear();
        QuestManager.Instance.LoadCrashQuestBlockDataFromCache();
        if (!IsResumed)
        {
            OwesAdSpecial = AdManager.Instance.GetAdRecord(AdApiType.STAGE_BOOSTER)?.UsePlayReward() == true;
            StreakStep = GetStreakStep();
        }

        // Saved before anything that the player brought along acts: the board is written again when it has settled.
        // Its price follows at once. Killed in between, the game has neither, since a stage that isn't paid for is not offered.
        CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData(survivesPowerCut: true);
        CachingManager.Instance.WriteDirtyCaching();
        scroller.StartPhase(StartPhase);
        PlayMusic();
        SkillManager.Instance.CreateSkill();
    }

    private void Pay()
    {
        if (payment is null)
            return;

        if (StageStartUseItemList.Count > 0)
            new SkillItemUseMsg(StageStartUseItemList, LastSelectedStage).Send();
        payment.Send();
        payment = null;
    }

    private void StartPhase()
    {
        CurrentPhaseBoard?.OnStartPhase(CurrentScroller?.CurrentPhaseNum ?? 1);
        if (StageStartUseItemList.Count > 0)
            UIStageSkillItemBoosterPopup.Open(OnStartItemsUsed);
        else
            CanBoosterEventShow();
    }

    /// <summary>Turns a random colour block into a special, for which the player has watched an ad.</summary>
    private static void SetAdViewBooster(PuzzleBoard board)
    {
        int special = (GameTableManager.Instance.ContentsConf?.adBoostSpecialBlock ?? []).Where(static id => id != 0).ToArray().GetRandomItem();
        if (special == 0 || board.CurrentLevel is not { } level)
            return;

        var drawn = board.CollectTopLayerTilesByColor([.. level.availableColors], colorCheck: true).GetRandomItem();
        if (drawn is not null && board.GetCenterAvailableTile(drawn.mX, drawn.mY) is { } tile)
            board.ReplaceGeneratedBooster([(tile, special)], ReplaceDelay, callback: null);
    }

    private void OnStartItemsUsed()
    {
        CrashPuzzleDataManager.Instance.SaveCrashPuzzleStageData();
        CanBoosterEventShow();
    }

    private int GetStreakStep() => LastStageType == StageModeType.Normal && UIUtils.IsNoticeLobbyOpen()
        ? CachingManager.Instance.Events.RunningRecord(LimitedEvent.BOOSTER)?.last ?? 0
        : 0;

    /// <summary>Starts the stage, behind the popup of the booster event when the player has reached a step there.</summary>
    private void CanBoosterEventShow()
    {
        if (StreakStep > 0)
            UIStageEventBoosterPopup.OpenPopup(StreakStep, StageStart);
        else
            StageStart();
    }

    private void StageStart()
    {
        // Last, since the items and the streak might take the block that is about to become this special.
        if (OwesAdSpecial && CurrentPhaseBoard is { } board)
            SetAdViewBooster(board);
        OwesAdSpecial = false;
        CurrentStageState = StageState.Started;
        StartCountdown();
        CurrentlyHandleInput = true;
        CurrentPhaseBoard?.OnStartGame();
        AdManager.Instance.SetInterstitialReserveFlag(true);
        if (!IsResumed)
            UIUtils.DelayUnScaledTime(TutorialDelay, () => TutorialManager.Instance.StageStartTutorial(CurrentStage));
        else if (IsGoalsComplete())
            CheckEndGame();
    }

    private void ScoreEventCheck()
    {
        mScoreAdd = UIUtils.IsNoticeLobbyOpen() ? CachingManager.Instance.Events.GetEventFirstParam(LimitedEvent.SCORE) : 0;
        if (AdManager.Instance.GetAdRecord(AdApiType.STAGE_SCORE)?.UsePlayReward() == true && GameTableManager.Instance.ContentsConf is { } conf)
            mScoreAdd += (int)(conf.adBoostScoreProb * 100);
    }
}
