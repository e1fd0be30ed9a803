using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Events.Treasure;

/// <summary>One chest with its gauge.</summary>
public sealed class UIScrollItem_EventTreasure : Component
{
    /// <summary>The chest while it is filling, when it is full, and when it is open.</summary>
    public Node[] mBoxGroup = [];

    public AtlasSprite? mMissionIcon;
    public Slider? mProgressSlider;
    public Label? mProgressLabel, mConditionExplain;

    private EventTreasureTable mTable;
    private BoxState mState;
    private Action<int>? mReciveCallBack;

    public void Show(EventTreasureTable box, long progress, BoxState state, Action<int> open)
    {
        mTable = box;
        mState = state;
        mReciveCallBack = open;

        bool isKnown = GameTableManager.GetData<BlockData>(box.index, out var block);
        mConditionExplain.SetText(isKnown ? UIUtils.StringFormat(box.text, GameTableManager.GetText(block.name)) : "");
        mMissionIcon.SetActiveSelf(isKnown);
        if (isKnown)
            mMissionIcon.SetSprite(block.icon);

        long shown = Math.Min(box.require, progress);
        mProgressSlider.SetValue(box.require > 0 ? (float)shown / box.require : 1);
        mProgressLabel.SetText($"{UIUtils.GetCountComma(shown)}/{UIUtils.GetCountComma(box.require)}");
        mBoxGroup.ShowGroupArrayObject(state - BoxState.PROGRESS);
    }

    [Operation]
    public void OnRecieveReward()
    {
        if (mState == BoxState.COMPLETE)
            mReciveCallBack?.Invoke(mTable.index);
    }
}
