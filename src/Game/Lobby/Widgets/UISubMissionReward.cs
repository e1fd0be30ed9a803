using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>A balloon with a mission's reward, which turns golden when the mission is done.</summary>
public sealed class UISubMissionReward : Component
{
    public Node? mCheck, mItemParent, mStarIcon;
    public Label? mRewardCnt;
    public Widget? mBalloon;
    public Color mCompleteBallloon = new(1, 204 / 255f, 0);

    private UIStandardItem? mStandardItem;

    /// <summary>The game doesn't use it yet.</summary>
    public void SetInfo(int item, int count, bool complete)
    {
        bool isKnown = GameTableManager.IsContainsData<ItemTable>(item);
        if (isKnown)
        {
            mStandardItem ??= UIUtils.CreateItem(mItemParent);
            mStandardItem?.SetItem(item);
        }

        mStandardItem.SetActiveSelf(isKnown);
        mRewardCnt.SetText(isKnown ? $"x{count}" : "");
        mCheck.SetActiveSelf(complete);
        mStarIcon.SetActiveSelf(complete);
        mBalloon.SetColor(complete ? mCompleteBallloon : Color.White);
    }
}
