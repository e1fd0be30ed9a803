using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Ready;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Lobby;

/// <summary>What lies above the world between stages.</summary>
public sealed class UIWindowLobby : UIBaseWindow
{
    private const int StageNumber = 1019114, ResumeQuestion = 1003019;

    public Label? mStageLabelGroup;

    private StageModeType mMode;
    private short mBestStageIndex;
    private Action? mChangeStageSceneCallback, mChangeLoginSceneCallback;

    /// <summary>The ways out. Each is called once, when the screen is covered.</summary>
    public void SetChangeSceneEvent(Action? stageSceneCallback, Action? loginSceneCallback) =>
        (mChangeStageSceneCallback, mChangeLoginSceneCallback) = (stageSceneCallback, loginSceneCallback);

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        var stages = CachingManager.Instance.Stages;
        stages.GetBestStageInfo(out mMode, out mBestStageIndex);
        mStageLabelGroup.SetText(UIUtils.StringFormat(StageNumber, stages.GetBestStageNormalNum()));
    }

    public override bool OnKeyEscapeExcute()
    {
        UIManager.CallApplicationQuitDialog(null);
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void BestStageGoing() => OnBestStage();

    /// <summary>Opens the next stage's ready window.</summary>
    public void OnBestStage()
    {
        CachingManager.Instance.Stages.SetLastSelectStage(mMode, mBestStageIndex);
        UIManager.Instance.OpenModalWindow<UIWindowStageReady>()?.SetStageEnterEvent(retry: false, mChangeStageSceneCallback);
    }

    /// <summary>Asks whether the stage that was interrupted goes on.</summary>
    public void ShowCrashStageContinuePopup() => UIWindowDialogCommon.BaseOpen(ResumeQuestion, answer =>
    {
        var interrupted = CrashPuzzleDataManager.Instance;
        if (answer != DialogButtonClickType.Confirm)
        {
            interrupted.ClearCrashInGameStageData();
            return;
        }
        interrupted.SetChangeSceneEvent(mChangeStageSceneCallback);
        interrupted.SendPacketCrashStartStage();
    });

    public void OnChangeLoginScene() => UIFade.FadeInOut(FadeState.ALPHA, mChangeLoginSceneCallback, 0.5f, 0, 0.5f);
}
