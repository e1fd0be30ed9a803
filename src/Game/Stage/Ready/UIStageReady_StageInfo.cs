using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Puzzle.Levels;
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

    public void SetBlockData(List<(int Block, int Amount)> goals, ReachScoreGoal? scoreGoal)
    {
        var shown = goals.ConvertAll(static goal => (Icon: GameTableManager.GetNullableData<BlockData>(goal.Block)?.icon, goal.Amount));
        if (scoreGoal is not null)
            shown.Add((ReachScoreGoal.Icon, scoreGoal.score));
        for (int i = 0; i < mGoalIconArray.Length; i++)
        {
            var (icon, amount) = shown.ElementAtOrDefault(i);
            mGoalIconArray[i].SetActiveSelf(icon is not null);
            if (icon is null)
                continue;

            mGoalIconArray[i].SetSprite(icon);
            if (mGoalAmountArray.IsInOfRange(i))
                mGoalAmountArray[i].SetText(UIUtils.GetCountComma(amount));
        }

        mGoalIconGroup.Alive()?.Reposition();
        mGoalIconGroup.Alive()?.Get<UIAdjustSize>()?.Refresh();
    }
}
