using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Ready;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby;

/// <summary>What lies above the world between stages.</summary>
public sealed class UIWindowLobby : UIBaseWindow
{
    private const int StageNumber = 1019114, ResumeQuestion = 1003019;

    public Label? mStageLabelGroup;

    private Action? mChangeStageSceneCallback, mChangeLoginSceneCallback;

    /// <summary>The ways out. Each is called once, when the screen is covered.</summary>
    public void SetChangeSceneEvent(Action? stageSceneCallback, Action? loginSceneCallback) =>
        (mChangeStageSceneCallback, mChangeLoginSceneCallback) = (stageSceneCallback, loginSceneCallback);

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mStageLabelGroup.SetText(UIUtils.StringFormat(StageNumber, CachingManager.Instance.Stages.GetBestStageNormalNum()));
    }

    public override bool OnKeyEscapeExcute()
    {
        UIManager.CallApplicationQuitDialog(null);
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void BestStageGoing() => OnBestStage();

    /// <summary>Opens the next stage's ready window. As long as there is no challenge, the last stage stays when all are won.</summary>
    public void OnBestStage()
    {
        var stages = CachingManager.Instance.Stages;
        stages.SetLastSelectStage(StageModeType.Normal, stages.GetBestStageNormal());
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
