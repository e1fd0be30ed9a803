using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Flow;
using Brambello.Game.Lobby.Tutorials;
using Brambello.Game.Net;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Results;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using static Brambello.Game.Stage.StageLogs;

namespace Brambello.Game.Stage;

/// <summary>What a stage brings. All of it is on disk before a window shows it.</summary>
internal static class StageEndHandler
{
    private static CachingManager Store => CachingManager.Instance;

    /// <summary>
    /// The stage that can be gone on with is dropped first: were the game killed in between, the player would win it twice.
    /// Events, medals and the first clear go by the progress before this stage.
    /// </summary>
    public static void OnStageEndMessage(StageEndMsg msg)
    {
        CrashPuzzleDataManager.Instance.ClearCrashInGameStageData();
        int score = msg.score + msg.eventScore;
        var play = CreatePlayLog(msg.stageId, msg.result, score);
        var result = GetReultData(msg);
        UpdateEventAndQuestData(msg.result == StageResult.Won);
        if (msg.result == StageResult.Won)
            Win(result, score);
        QueueStageLog(LogSubType.STAGE_END, msg.stageId, msg.result, score);
        Store.Logs.AddPlayLogCache(play);
        Store.WriteGameCaching(changeId: true);
        StageEndUIShow(msg.IsHome, result);
        UIEvent.Invoke<EventGoodsChange>();
        SendExperience("A733_Exp1Result", "A833_Exp2Result");
    }

    private static UIGameReultData GetReultData(StageEndMsg msg) => new()
    {
        mMode = msg.mode,
        mStageId = msg.stageId,
        mResult = msg.result,
        mScore = msg.score,
        mEvnetScore = msg.eventScore,
        mEventRate = (short)Store.Events.GetEventFirstParam(LimitedEvent.GOLD),
    };

    public static void UpdateEventAndQuestData(bool isSuccess)
    {
        if (!Store.Stages.IsNoticeLobbyOpen())
            return;

        Store.Events.UpdateStageEnd(isSuccess);
        if (isSuccess)
            QuestManager.Instance.StageEndUpdateQuest();
    }

    private static void Win(UIGameReultData result, int score)
    {
        var stage = GameTableManager.Instance.GetStageTable(result.mMode, result.mStageId);
        if (stage is not null)
            SetRewardItems(stage, score, result);
        AddStageClearInfo(result);

        // The win that opens the missions is the first that they count.
        QuestManager.Instance.UpdateQuest(QuestSubType.StageClearSuccess, count: 1, condition: 0);
        TutorialManager.Instance.StageStartTutorialEnd(stage);
        LogEventSend(result);
        LobbyAttendUpdateCheck(result.mStageId, result.mFirstClear);
        Store.BeginnerPackage.SettingBeginnerPackage();
        if (result.mMode == StageModeType.Normal && result.mStageId == Store.Stages.GetNormalMaxStage()
            && LocalPrefs.GetIntFromKey(LocalPrefs.PREFS_CHALLENGEMODE_START, defaultValue: 0) == 0)
            LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_CHALLENGEMODE_START, 1);
    }

    /// <summary>The stage that opens the lobby also counts as the day's visit there.</summary>
    private static void LobbyAttendUpdateCheck(short stageId, bool isFirst)
    {
        if (isFirst && stageId == (short)(GameTableManager.Instance.ContentsConf?.noticeLobbyOpen ?? 0))
            QuestManager.Instance.UpdateQuest(QuestSubType.Attend, count: 1, condition: 0);
    }

    private static void SetRewardItems(StageTableBase stage, int score, UIGameReultData result)
    {
        result.mFirstClear = IsFirstClear(result.mMode, result.mStageId);
        result.mGrade = GetResultGrade(score);
        if (result.mFirstClear)
            AddFirstClearRewards(stage, result);
        int diamonds = GetStageReward(stage, result);
        if (diamonds > 0)
            Receive(result, (int)GoodsType.Diamond, diamonds);
    }

    private static bool IsFirstClear(StageModeType mode, short stageId) =>
        mode == StageModeType.Challenge || Store.Stages.GetBestClearStageNormal() < stageId;

    private static void AddFirstClearRewards(StageTableBase stage, UIGameReultData result)
    {
        result.mHartCount = GetHeart(stage);
        GetFirstClearReward(stage, result);
        if (!Store.Stages.IsNoticeLobbyOpen())
            return;
        result.mMedalCount = GetMedalCount(result.mMode, Store.Stages.GetTryCount());
        Store.PlayPass.AddPlayPassTicketItem(result.mMedalCount);
    }

    /// <summary>Pays the hearts that a stage brings, and returns their number.</summary>
    private static short GetHeart(StageTableBase stage)
    {
        if (stage.heart <= 0)
            return 0;
        Store.Items.AddItem((int)GoodsType.Heart, stage.heart);
        return (short)stage.heart;
    }

    private static void GetFirstClearReward(StageTableBase stage, UIGameReultData result)
    {
        if (stage is { rewardId: > 0, rewardCnt: > 0 })
            Receive(result, stage.rewardId, stage.rewardCnt);
    }

    private static void Receive(UIGameReultData result, int itemId, int quantity)
    {
        Store.Items.AddItem(itemId, quantity);
        result.AddReceived(itemId, quantity);
    }

    /// <summary>Returns the number of stars whose score was reached.</summary>
    private static short GetResultGrade(int score) =>
        (short)(Array.FindLastIndex(PuzzleStageManager.Instance.GetStarScore() ?? [], needed => score >= needed) + 1);

    /// <summary>Returns the medals for the season's pass: more for fewer tries. Seasons go by the server's time, so without it there are none.</summary>
    private static int GetMedalCount(StageModeType mode, int tries)
    {
        if (TimeManager.Instance.GetRealServerTimeLong == 0)
            return 0;
        return mode == StageModeType.Challenge ? 3 : Math.Clamp(4 - tries, 1, 3);
    }

    private static int GetStageReward(StageTableBase stage, UIGameReultData result)
    {
        int reward = stage.gold;
        int left = LogManager.GetLogValue().GetLeftCount();
        if (left > 0)
            reward += left * (GameTableManager.Instance.SystemConf?.fomulaGold ?? 0);
        if (stage is not NormalStageTable { starGold: { Length: > 0 } starGold })
            return reward;
        return (reward + starGold.Take(result.mGrade).Sum()) * Math.Max((int)result.mEventRate, 1);
    }

    private static void AddStageClearInfo(UIGameReultData result)
    {
        if (result.mMode == StageModeType.Normal)
        {
            Store.Stages.SetFinalStage(result.mStageId);
            return;
        }

        Store.Challenge.SetChallengeStep();
        Store.Challenge.AddTrophyCount(result.mGrade);
    }

    private static void LogEventSend(UIGameReultData result)
    {
        foreach (var item in result.mReceived)
            StageEndLogEventSend(item, result.mStageId);
        StageLogSend(result.mStageId);
        ReportMilestone(result);
        TurnRemainLogSend();
    }

    private static void StageEndLogEventSend(RewardItem item, int stageId)
    {
        GoodsLogeEventSend(item.itemId, item.quantity, stageId);
        if (Store.Logs.CreateCommonItemLogData(LogSubType.STAGE_REWARD, item.itemId, item.quantity) is not { } entry)
            return;
        entry.idx = stageId;
        Store.Logs.AddCommonLogCache(entry);
    }

    private static void GoodsLogeEventSend(int itemId, int quantity, int stageId)
    {
        var (name, parameter) = (GoodsType)itemId switch
        {
            GoodsType.Heart => ("HeartGet", "Stage"),
            GoodsType.GoodsPiece => ("StarGet", "Stage"),
            GoodsType.Gold => ("GoldGet", "Main"),
            _ => ("", ""),
        };
        if (name.Length > 0)
            LogManager.Send(name, new() { [parameter] = new(quantity), ["StageID"] = Text(stageId) });
    }

    private static void StageLogSend(int stageId) => LogManager.Send("Stage", new() { ["Main"] = Text(stageId), ["Win"] = Text(1) });

    private static void ReportMilestone(UIGameReultData result)
    {
        int number = GameTableManager.ConvertStageNum(result.mStageId);
        bool milestone = number is 1 or 5 or 10 or 25 or 40 or 55 or 70 or 85 or 100 or 150 or 200 or 300 or 400 or 500
            || (number >= 600 && number % 200 == 0);
        if (result is { mMode: StageModeType.Normal, mFirstClear: true } && milestone)
            AttributionManager.Instance.SendEvent("Stage_", number);
    }

    private static void TurnRemainLogSend() =>
        LogManager.Send("TurnRemain", new() { ["Turn_Remain"] = new(LogManager.GetLogValue().GetLeftCount()) });

    private static void StageEndUIShow(bool isHome, UIGameReultData result)
    {
        if (result.mResult == StageResult.Won)
        {
            if (result.mMode == StageModeType.Challenge)
                UIManager.Instance.OpenModalWindow<UIWindowGameResultChallenge>(result);
            else
                UIManager.Instance.OpenModalWindow<UIWindowGameResultNormal>(result);
        }
        else if (isHome)
        {
            GameSceneManager.Instance.GamePlayEnd();
        }
        else
        {
            OpenReStartPopup();
        }
    }

    private static void OpenReStartPopup()
    {
        if (UIManager.Instance.OpenModalWindow<UIWindowStageReady>() is not { } ready)
            return;

        ready.SetStageEnterEvent(retry: false, static () =>
        {
            UIManager.Instance.InActiveWindowSubTopLayer();
            PuzzleStageManager.Instance.RestartGame();
        });
        ready.SetStageCancelEvent(GameSceneManager.Instance.GamePlayEnd);
    }
}
