using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Stage.Ready;

/// <summary>The blocks that a stage asks for, side by side, and how many of each.</summary>
public sealed class UIStageReady_StageInfo : Component
{
    public Table? mGoalIconGroup;
    public AtlasSprite?[] mGoalIconArray = [];
    public Label?[] mGoalAmountArray = [];

    public void SetBlockData(List<(int Block, int Amount)> goals)
    {
        for (int i = 0; i < mGoalIconArray.Length; i++)
        {
            var row = i < goals.Count ? GameTableManager.GetNullableData<BlockData>(goals[i].Block) : null;
            mGoalIconArray[i].SetActiveSelf(row is not null);
            if (row is null) continue;
            mGoalIconArray[i].SetSprite(row.Value.icon);
            if (mGoalAmountArray.IsInOfRange(i)) mGoalAmountArray[i].SetText(UIUtils.GetCountComma(goals[i].Amount));
        }
        mGoalIconGroup.Alive()?.Reposition();
        mGoalIconGroup.Alive()?.Get<UIAdjustSize>()?.Refresh();
    }
}
