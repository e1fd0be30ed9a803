using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Stage.Popups;

/// <summary>Warns a player who leaves a stage of what a live event would lose. Each check is true when its dialog opened.</summary>
public static class StageWarnings
{
    private const int Missile = 5140, StreakEnds = 2180002;

    private static EventProgress Events => CachingManager.Instance.Events;

    /// <summary>Opens the first warning that applies to the running stage.</summary>
    /// <param name="leave">Runs when the player leaves in spite of the warning.</param>
    public static bool Warn(Action leave)
    {
        var stage = PuzzleStageManager.Instance;
        return BoosterCheck(stage.LastStageType, stage.LastSelectedStage, OnAnswer) || BombCheck(OnAnswer);

        void OnAnswer(DialogButtonClickType answer)
        {
            if (answer == DialogButtonClickType.Confirm)
                leave();
        }
    }

    public static bool BombCheck(Action<DialogButtonClickType>? callback)
    {
        int missiles = QuestManager.Instance.GetBlockData(Missile);
        if (Events.IsOpenedEvent(LimitedEvent.BOMB) <= 0 || missiles <= 0)
            return false;

        UIWindowDialogStageEventCacel.Open(
            GameTableManager.GetText(TextId.BombEvent), GameTableManager.GetText(TextId.BombLoss), "special_small_missile", missiles, callback);
        return true;
    }

    /// <summary>Only the newest normal stage counts for the booster event.</summary>
    public static bool BoosterCheck(StageModeType mode, int stageIndex, Action<DialogButtonClickType>? callback) =>
        mode == StageModeType.Normal && (short)stageIndex == CachingManager.Instance.Stages.GetBestStageNormal() && BooosterCheck(callback);

    public static bool BooosterCheck(Action<DialogButtonClickType>? callback)
    {
        long id = Events.IsOpenedEvent(LimitedEvent.BOOSTER);
        if (id <= 0 || Events.GetEventData(id) is not { last: not 0 } progress)
            return false;

        string name = UIUtils.StringFormat(TextId.BoosterStep, progress.last);
        UIWindowDialogStageEventCacel.Open(name, GameTableManager.GetText(StreakEnds), UIUtils.GetBoosterSpriteName(progress.last), callback);
        return true;
    }
}
