using Brambello.Game.Account;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Logs;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Flow;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using static Brambello.Game.Stage.StageLogs;

namespace Brambello.Game.Stage;

/// <summary>
/// What a stage costs: hearts, items and diamonds. Whether the player can pay was asked by the window that made the message.
/// </summary>
internal static class StageCostHandlers
{
    private const short Yes = 1;

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>Charges a heart for a stage. One that goes on where it was interrupted has been paid for already.</summary>
    public static void OnStageStartMessage(StageStartMsg msg)
    {
        if (msg.crashContinue == Yes)
            return;

        PayHeart();
        CountTry(msg.mode, msg.stageId, msg.adBoosterOn);
        UIEvent.Invoke<EventGoodsChange>();
        QueueStageLog(LogSubType.STAGE_START, msg.stageId, msg.adBoosterOn);
        Store.DirtyCaching();
        SendHeartUse(msg.stageId);
        SendExperience("A731_Exp1GameReady", "A831_Exp2GameReady");
    }

    /// <summary>Gives up the present try and begins another. In the first stages that is free.</summary>
    public static void OnStageRestartMessage(StageRestartMsg msg)
    {
        ReStageLogSend(msg.stageId);
        PlayLogAdd(msg);
        if (Store.Stages.IsNoticeLobbyOpen())
            PayHeart();
        CountTry(msg.mode, msg.stageId, msg.adBoosterOn);
        Store.DirtyCaching();
        StageEndHandler.UpdateEventAndQuestData(isSuccess: false);
        UIEvent.Invoke<EventGoodsChange>();
        SendExperience("A731_Exp1GameReady", "A831_Exp2GameReady");
    }

    private static void ReStageLogSend(int stageId)
    {
        LogManager.Send("Stage", new() { ["Main"] = Text(stageId), ["Lose"] = Text(1) });
        SendHeartUse(stageId);
    }

    private static void PlayLogAdd(StageRestartMsg msg)
    {
        Store.Logs.AddPlayLogCache(CreatePlayLog(msg.stageId, StageResult.Left, score: 0));
        QueueStageLog(LogSubType.STAGE_END, msg.stageId);
        QueueStageLog(LogSubType.STAGE_START, msg.stageId, msg.adBoosterOn);
    }

    /// <summary>Sells more moves for diamonds, or for an ad when the price is 0.</summary>
    public static void OnStageContinueMessage(StageContinueMsg msg)
    {
        if (msg.price > 0)
        {
            Store.Items.AddItem((int)GoodsType.Diamond, -msg.price);
            UIEvent.Invoke<EventGoodsChange>();
        }
        else
        {
            AdManager.Instance.Deduction(AdApiType.STAGE_CONTINUE);
        }

        QuestManager.Instance.UpdateQuest(QuestSubType.Continue, count: 1, condition: 0);
        ContiueLogSend(msg);
        Store.DirtyCaching();
        // The stage saves itself with its new moves: they must be paid for by then.
        UIEvent.Invoke<UIWriteCacingEvent>();
        PuzzleStageManager.Instance.Continue();
    }

    /// <summary>Spends the items that were ticked before the stage.</summary>
    public static void OnSkillItemUseMessage(SkillItemUseMsg msg)
    {
        if (msg.itemIndexList.IsNullOrEmpty())
            return;

        foreach (int item in msg.itemIndexList)
        {
            SpendItem(item, msg.stageId);
            string? report = item switch
            {
                StageItems.ThreeMoves => "play_item_3turn",
                StageItems.Rainbow => "play_item_rainbowmush",
                StageItems.BombPair => "play_item_mushrooms",
                _ => null,
            };
            if (report is not null)
                AttributionManager.Instance.SendEvent(report, once: false);
        }

        Store.DirtyCaching();
    }

    /// <summary>Spends an item that is used in the stage; after its end none is spent.</summary>
    public static void OnUsingSkillItemMessage(UsingSkillItemMsg msg)
    {
        if (GameSceneManager.Instance.PlayState == PlayStateType.End)
            return;

        SpendItem(msg.itemIndex, msg.stageId);
        Store.DirtyCaching();
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    private static void PayHeart()
    {
        if (!PuzzleStageManager.Instance.HasFreeHeart)
            Store.Items.AddItem((int)GoodsType.Heart, -1);
    }

    private static void SpendItem(int item, int stageId)
    {
        Store.Items.AddItem(item, -1);
        Store.Logs.AddCommonItemLogCache(LogSubType.GAME_USE, item, -1, stageId);
    }

    private static void CountTry(StageModeType mode, short stageId, short adBoosterOn)
    {
        Store.Hearts.AddUserExp();
        if (adBoosterOn == Yes)
            AdManager.Instance.Deduction(AdApiType.STAGE_BOOSTER);
        if (mode == StageModeType.Normal && Store.Stages.GetBestClearStageNormal() < stageId)
            Store.Stages.AddStageTryCount();
    }

    private static void ContiueLogSend(StageContinueMsg msg)
    {
        short stage = PuzzleStageManager.Instance.LastSelectedStage;
        long diamonds = Store.Purse.GetDiamondCount();

        LogManager.Send("Stage", new() { ["Continue"] = Text(stage), ["ContinueCount"] = new(1) });
        Store.Logs.AddCommonLogCache(new()
        {
            date = TimeManager.Instance.GetLogDate,
            type = (short)LogType.STAGE,
            subType = (short)LogSubType.STAGE_CONTINUE,
            idx = msg.stageId,
            quantity = -msg.price,
            total = diamonds,
        });

        if (msg.price < 1)
            return;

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
}
