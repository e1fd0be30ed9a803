using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Lobby;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.WorldMap.Steps;

/// <summary>Shows how far it is to the stage that opens the next part of the world, and leads to the next stage.</summary>
public sealed class UILackStagePopup : UIBaseWindow
{
    public Label? mCurrentStage, mNeedStage;
    public Slider? mNeedStageSlider;

    /// <summary>The button for a normal stage, and the one for the challenge.</summary>
    public Node?[] mButtonGrops = [];

    private bool mConfirmClick;

    public void SetLackInfo(int naviIndex)
    {
        mConfirmClick = false;
        CachingManager.Instance.Stages.GetBestStageInfo(out var mode, out short best);
        int current = GameTableManager.ConvertStageNum(best);
        int need = StageNumberOf(naviIndex);
        int previous = StageNumberOf(naviIndex - 1);
        mButtonGrops.ShowGroupArrayObject((int)mode - 1);
        mCurrentStage.SetText(UIUtils.GetCountComma(current));
        mNeedStage.SetText(UIUtils.GetCountComma(need));
        mNeedStageSlider.SetValue(previous < current ? Math.Clamp((current - previous) / (float)(need - previous), 0, 1) : 0);
    }

    [Operation]
    public void OnConfirm()
    {
        if (mIsClose)
            return;
        mConfirmClick = true;
        Close();
    }

    [Operation]
    public void OnClose()
    {
        if (!mIsClose)
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override void InActive()
    {
        if (mConfirmClick)
            LobbyShortcuts.ShortcutsUI(Shortcuts.STAGE);
        mConfirmClick = false;
        base.InActive();
    }

    /// <summary>The number of the stage that the player stands at when the step opens.</summary>
    private static int StageNumberOf(int naviIndex) =>
        GameTableManager.GetNullableData<WorldNaviTable>(naviIndex) is { } step ? GameTableManager.ConvertStageNum(step.stageRequire + 1) : 1;

    [GallerySample]
    internal static void Sample()
    {
        CachingManager.Instance.Stages.SetFinalStage(10002);
        UIManager.Instance.OpenModalWindow<UILackStagePopup>()?.SetLackInfo(313004);
    }
}
