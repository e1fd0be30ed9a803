using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Stage.Ready;

/// <summary>The blocks that a stage asks for, side by side.</summary>
public sealed class UIStageReady_StageInfo : Component
{
    public Table? mGoalIconGroup;
    public AtlasSprite?[] mGoalIconArray = [];

    public void SetBlockData(List<int> goals)
    {
        for (int i = 0; i < mGoalIconArray.Length; i++)
        {
            var row = i < goals.Count ? GameTableManager.GetNullableData<BlockData>(goals[i]) : null;
            mGoalIconArray[i].SetActiveSelf(row is not null);
            if (row is not null) mGoalIconArray[i].SetSprite(row.Value.icon);
        }
        mGoalIconGroup.Alive()?.Reposition();
    }
}
