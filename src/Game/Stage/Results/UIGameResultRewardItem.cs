using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Stage.Results;

/// <summary>An item that the stage brought.</summary>
public sealed class UIGameResultRewardItem : Component
{
    public Node? mParent;
    public UICountUp? mCountLabel;

    /// <summary>Shows the factor of a running event.</summary>
    public Node? mEventGroup;
    public Label? mEventLabel;

    private UIStandardItem? mItem;

    public void SetInfo(int itemId, int quantity, int rate)
    {
        Node.Active = quantity > 0;
        if (quantity <= 0)
            return;

        mCountLabel.Alive()?.Show(quantity);
        SetStandardItem(itemId);
        mEventGroup.SetActiveSelf(rate > 1);
        mEventLabel.SetText($"x{rate}");
    }

    public void SetStandardItem(int index) => (mItem ??= UIUtils.CreateItem(mParent))?.SetItem(index);
}
