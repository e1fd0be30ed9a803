/*
 * Books what starting, restarting and continuing a stage and using items cost, and logs it.
 * Starting and restarting share CountTry, and both item methods share SpendItem. The methods
 * change the store and queue their logs first and call DirtyCaching afterwards, so that the mark
 * covers both. EventGoodsChange is raised once hearts or diamonds have been booked.
 */
using System.Globalization;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Social;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Flow;

/// <summary>
/// What a stage costs: hearts, items and diamonds. Whether the player can pay was asked by the window that sent the message.
/// </summary>
public sealed partial class GameSceneManager
{
    /// <summary>
    /// Flags in the messages are shorts, and 1 means set.
    /// </summary>
    private const short Yes = 1;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>A stage that goes on where it was interrupted has been paid for already.</summary>
    partial void OnStageStartMessage(StageStartMsg msg)
    {
        // Leaving here skips the heart, the try count and the logs alike.
        if (msg.crashContinue == Yes) return;
        // While a heart period runs, a start takes no heart.
        if (!Store.Hearts.IsUseHeartPeriod()) Store.Items.AddItem((int)GoodsType.Heart, -1);
        CountTry(msg.mode, msg.stageId, msg.adBoosterOn);
        UIEvent.Invoke<EventGoodsChange>();
        QueueStageLog(LogSubType.STAGE_START, msg.stageId, msg.adBoosterOn);
        Store.DirtyCaching();
        SendHeartUse(msg.stageId);
        // Comes after CountTry, because it reads the experience count and CountTry calls
        // AddUserExp.
        SendExperience("A731_Exp1GameReady", "A831_Exp2GameReady");
    }

    /// <summary>Gives up the present try and begins another. In the first stages that is free.</summary>
    partial void OnStageRestartMessage(StageRestartMsg msg)
    {
        LogManager.Send("Stage", new() { ["Main"] = Text(msg.stageId), ["Lose"] = Text(1) });
        SendHeartUse(msg.stageId);
        // The try that is given up is logged with result -1 and score 0, before the new one is
        // counted.
        Store.Logs.AddPlayLogCache(CreatePlayLog(msg.stageId, result: -1, score: 0));
        // A restart ends one try and starts another, so it queues both entries, in that order;
        // only the start carries the booster flag.
        QueueStageLog(LogSubType.STAGE_END, msg.stageId);
        QueueStageLog(LogSubType.STAGE_START, msg.stageId, msg.adBoosterOn);
        // A heart is taken only when no heart period runs and IsNoticeLobbyOpen is true; either
        // exemption makes the restart free.
        if (!Store.Hearts.IsUseHeartPeriod() && Store.Stages.IsNoticeLobbyOpen()) Store.Items.AddItem((int)GoodsType.Heart, -1);
        CountTry(msg.mode, msg.stageId, msg.adBoosterOn);
        Store.DirtyCaching();
        // The abandoned try counts as a lost stage for events and quests.
        UpdateEventAndQuestData(isSuccess: false);
        UIEvent.Invoke<EventGoodsChange>();
        SendExperience("A731_Exp1GameReady", "A831_Exp2GameReady");
    }

    /// <summary>More moves for diamonds, or for an ad when the price is 0.</summary>
    partial void OnStageContinueMessage(StageContinueMsg msg)
    {
        if (msg.price > 0)
        {
            Store.Items.AddItem((int)GoodsType.Diamond, -msg.price);
            UIEvent.Invoke<EventGoodsChange>();
        }
        else
        {
            // A price of 0 takes no diamonds and uses up one STAGE_CONTINUE ad instead.
            AdManager.Instance.Deduction(AdApiType.STAGE_CONTINUE);
        }
        QuestManager.Instance.UpdateQuest(QuestSubType.Continue, 1, 0);
        // Runs after the payment, so that the diamond count it logs is read with the price already
        // taken.
        LogContinue(msg);
        Store.DirtyCaching();
        // The stage saves itself with its new moves: they must be paid for by then.
        UIEvent.Invoke<UIWriteCacingEvent>();
        PuzzleStageManager.Instance.Continue();
    }

    /// <summary>Items that were ticked before the stage.</summary>
    partial void OnSkillItemUseMessage(SkillItemUseMsg msg)
    {
        if (msg.itemIndexList.IsNullOrEmpty()) return;
        foreach (int item in msg.itemIndexList)
        {
            // Each entry costs one item, so an id that is listed twice is spent twice.
            SpendItem(item, msg.stageId);
            // Only these three items are reported; another id gives null and is spent without a
            // report.
            string? report = item switch { 9020 => "play_item_3turn", 9021 => "play_item_rainbowmush", 9022 => "play_item_mushrooms", _ => null };
            if (report is not null) AttributionManager.Instance.SendEvent(report, once: false);
        }
        Store.DirtyCaching();
    }

    /// <summary>An item acted in the stage; after its end none is spent.</summary>
    partial void OnUsingSkillItemMessage(UsingSkillItemMsg msg)
    {
        if (mCurScene?.PlayState == PlayStateType.End) return;
        SpendItem(msg.itemIndex, msg.stageId);
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    /// <summary>
    /// Takes one item and logs the same -1 against the stage. The caller must call DirtyCaching
    /// afterwards, which lets a loop do it once.
    /// </summary>
    private static void SpendItem(int item, int stageId)
    {
        Store.Items.AddItem(item, -1);
        Store.Logs.AddCommonItemLogCache(LogSubType.GAME_USE, item, -1, stageId);
    }

    private static void CountTry(StageModeType mode, short stageId, short adBoosterOn)
    {
        Store.Hearts.AddUserExp();
        if (adBoosterOn == Yes) AdManager.Instance.Deduction(AdApiType.STAGE_BOOSTER);
        // Only a normal stage beyond the best cleared one counts as a try: with a best of 12,
        // stage 13 counts and a replay of 12 doesn't.
        if (mode == StageModeType.Normal && Store.Stages.GetBestClearStageNormal() < stageId) Store.Stages.AddStageTryCount();
    }

    private static void LogContinue(StageContinueMsg msg)
    {
        short stage = PuzzleStageManager.Instance.LastSelectedStage;
        long diamonds = Store.Purse.GetDiamondCount();
        LogManager.Send("Stage", new() { ["Continue"] = Text(stage), ["ContinueCount"] = new(1) });
        // This entry is written for ads too, with quantity 0; a price of 10 gives -10.
        Store.Logs.AddCommonLogCache(new()
        {
            date = TimeManager.Instance.GetLogDate,
            type = (short)LogType.STAGE,
            subType = (short)LogSubType.STAGE_CONTINUE,
            idx = msg.stageId,
            quantity = -msg.price,
            total = diamonds,
        });
        // From here on the entries concern diamonds, which an ad doesn't cost.
        if (msg.price < 1) return;
        LogManager.Send("DiamondUse", new() { ["Continue"] = new(msg.price), ["StageID"] = Text(stage) });
        Store.Logs.AddCommonLogCache(new()
        {
            date = TimeManager.Instance.GetLogDate,
            type = (short)LogType.DIAMOND,
            subType = (short)LogSubType.STAGE_CONTINUE,
            idx = (int)GoodsType.Diamond,
            quantity = -msg.price,
            total = diamonds,
            val1 = msg.stageId,
        });
    }

    private static void QueueStageLog(LogSubType subType, int stageId, long val1 = 0, long val2 = 0) => Store.Logs.AddCommonLogCache(new()
    {
        date = TimeManager.Instance.GetLogDate,
        type = (short)LogType.STAGE,
        subType = (short)subType,
        idx = stageId,
        val1 = val1,
        val2 = val2,
    });

    private static PlayLogData CreatePlayLog(short stageId, short result, int score)
    {
        // The counters are read as they stand now, so the log must be made while they still
        // describe the try that ended.
        var counts = LogManager.GetLogValue();
        return new()
        {
            date = TimeManager.Instance.GetCurrentServerTimeLong,
            stageId = stageId,
            result = result,
            starScore = score,
            leftCnt = counts.GetLeftCount(),
            contCnt = (short)counts.ContCnt,
            itemUsedCnt = counts.GetSkillItemUseCntConvertString(),
        };
    }

    private static void SendHeartUse(int stageId) => LogManager.Send("HeartUse", new() { ["Main"] = new(1), ["StageID"] = Text(stageId) });

    /// <summary>Reports a new player's first two stages.</summary>
    private static void SendExperience(string first, string second)
    {
        long stages = Store.GameCache.inventoryCache.heart.exp;
        // A count of 1 sends the first name and 2 the second; any other count sends nothing.
        if (stages is 1 or 2) LogManager.SendOnce(stages == 1 ? first : second);
    }

    /// <summary>
    /// The invariant culture keeps the logged digits the same whatever the device's language.
    /// </summary>
    private static LogData Text(int number) => new(TypeCode.String, number.ToString(CultureInfo.InvariantCulture));
}
