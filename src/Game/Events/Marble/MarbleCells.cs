using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Marble;

/// <summary>A cell of the dice board. This plain one shows nothing of its row: it is the start.</summary>
public class UIEventMarble_CellBase : Component
{
    public virtual void SetData(int position, EventMarbleBoard row) { }
}

/// <summary>A cell that pays an item.</summary>
public sealed class UIEventMarble_CellItem : UIEventMarble_CellBase
{
    public Label? mCountLabel;
    public Node? mItemParent;

    private UIStandardItem? mStandardItem;

    public override void SetData(int position, EventMarbleBoard row)
    {
        (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(row.itemId);
        mCountLabel.SetText(UIUtils.GetCountComma(row.count));
    }
}

/// <summary>A cell that gives dice.</summary>
public sealed class UIEventMarble_CellLabel : UIEventMarble_CellBase
{
    public Label? mCountLabel;

    public override void SetData(int position, EventMarbleBoard row) => mCountLabel.SetText($"+{row.parameter}");
}

/// <summary>A cell that sends the piece on or back.</summary>
public sealed class UIEventMarble_CellMove : UIEventMarble_CellBase
{
    private const int CellsPerSide = 4;

    /// <summary>An arrow for each side of the board.</summary>
    public AtlasSprite[] mImages = [];

    public Label? mCount;

    public override void SetData(int position, EventMarbleBoard row)
    {
        mCount.SetText(row.cellType == MarbleBoardCellType.BACK ? $"{row.parameter}" : $"+{row.parameter}");
        for (int side = 0; side < mImages.Length; side++)
            mImages[side].SetActiveSelf(side == position / CellsPerSide);
    }
}
