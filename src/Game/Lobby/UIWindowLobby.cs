using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Lobby;

/// <summary>What lies above the world between stages.</summary>
public sealed class UIWindowLobby : UIBaseWindow
{
    private const int StageNumber = 1019114;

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
        if (mStageLabelGroup is not null) mStageLabelGroup.Text = Text.Format(GameTableManager.GetText(StageNumber), stages.GetBestStageNormalNum());
    }

    public override bool IsKeyEscapeExcute() => true;

    [Operation]
    public void BestStageGoing()
    {
        CachingManager.Instance.Stages.SetLastSelectStage(mMode, mBestStageIndex);
        UIFade.FadeOut(FadeState.ALPHA, mChangeStageSceneCallback, 0.5f, 0);
    }

    public void OnChangeLoginScene() => UIFade.FadeInOut(FadeState.ALPHA, mChangeLoginSceneCallback, 0.5f, 0, 0.5f);
}
