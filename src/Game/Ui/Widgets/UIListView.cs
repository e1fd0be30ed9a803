using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>
/// Shows any number of entries with few cells: those that leave the view come in again at its other end, for the next entries.
/// Whoever owns the list tells how many entries there are and fills a cell for one of them.
/// </summary>
public sealed partial class UIListView : Component
{
    private readonly List<ListViewItem> mlistItem = [];
    private Panel? mPanel;
    private bool mHorizontal;
    private int mRowCount = 1, mColumnCount = 1, mMaxItemCount;
    private Vector2 mItemSize, mTotalItemSize;

    /// <summary>The position of the first entry.</summary>
    private Vector3 mInitPosition;

    public ScrollView mScrollView = null!;
    public ScrollBar? mScrollbar;

    /// <summary>The cell that all others are copies of; it is not shown itself.</summary>
    public Node? mItem;

    public Vector2 mItemPadding;

    /// <summary>Rows, or columns, that it has more than fill the view.</summary>
    public int mAddRowORColumn = 2;

    public bool mIsUseCustomInitPos;
    public Vector3 mInitPosition_custom;

    /// <summary>The parent of the cells, in place of the scroll view.</summary>
    public Node? mItemParent_custom;

    /// <summary>Can be dragged even when all entries are in view.</summary>
    public bool mIsAlwaysDragable;

    /// <summary>A widget whose height and position count as those of the view.</summary>
    public Widget? mViewSizeCustom;

    /// <summary>Fills a cell for an entry.</summary>
    public Action<int, Node>? OnUpdateItem { get; set; }

    public Action? OnStopMoving { get; set; }

    public int mGetItemCount { get; private set; }

    /// <summary>Cells, and entries, that stand side by side.</summary>
    private int PerLine => mHorizontal ? mRowCount : mColumnCount;

    /// <summary>The distance from one line of cells to the next.</summary>
    private float LineSize => mHorizontal ? mTotalItemSize.X : mTotalItemSize.Y;

    private float LinePadding => mHorizontal ? mItemPadding.X : mItemPadding.Y;

    /// <summary>Makes the cells, which are measured on the template unless their size is forced.</summary>
    public void Init(float itemSizeX, float itemSizeY, int itemCount, bool forceItemSize, int addRowORColumn = 2)
    {
        foreach (var item in mlistItem)
            item.mCellObject?.Destroy();
        mlistItem.Clear();
        mAddRowORColumn = addRowORColumn;
        mGetItemCount = itemCount;
        mPanel = null;
        if (mScrollView.Gone() || mItem.Gone() || mScrollView.Panel is not { } panel)
            return;

        panel.ClipMoved.Remove(OnMove);
        panel.ClipMoved.Add(OnMove);
        mScrollView.StoppedMoving.Remove(TellStopped);
        mScrollView.StoppedMoving.Add(TellStopped);

        mItem.Active = false;
        var measured = forceItemSize ? default : Layout.BoundsOf(mItem, mItem, hiddenToo: true);
        mItemSize = measured.Any ? measured.Size : new(itemSizeX, itemSizeY);
        mTotalItemSize = mItemSize + mItemPadding;
        if (mTotalItemSize.X <= 0 || mTotalItemSize.Y <= 0)
            return;

        mPanel = panel;
        Measure(new(panel.BaseClip.Z, mViewSizeCustom.Alive()?.Height ?? panel.BaseClip.W));
        for (int i = 0; i < mMaxItemCount; i++)
            mlistItem.Add(new() { mCellObject = SceneWorld.Builder.Clone(mItem, mItemParent_custom.Alive() ?? mScrollView.Node) });
        Reset();
    }

    /// <summary>Makes the cells again after the view has changed its size.</summary>
    public void FitView()
    {
        if (!mPanel.Gone())
            Init(mItemSize.X, mItemSize.Y, mGetItemCount, forceItemSize: true, mAddRowORColumn);
    }

    public void SetItemCount(int count, bool refresh)
    {
        mGetItemCount = count;
        if (refresh)
            Refresh(isRestrictWithinBounds: true);
    }

    /// <summary>Back to the first entry.</summary>
    public void Reset()
    {
        Lay(0);
        if (mIsAlwaysDragable || mPanel.Gone())
            return;

        mScrollView.Enabled = true;
        mScrollView.ResetPosition();
        float view = ViewLength;
        if (view <= GetContentsSize())
            return;
        mScrollView.SetDragAmount(mHorizontal ? LinePadding / view : 0, mHorizontal ? 0 : LinePadding / view);
        mScrollView.Enabled = false;
    }

    /// <summary>Fills all cells anew where they are.</summary>
    /// <param name="isRestrictWithinBounds">Whether a list that became shorter is pulled back into view.</param>
    public void Refresh(bool isRestrictWithinBounds)
    {
        foreach (var item in mlistItem)
            Fill(item);
        if (mIsAlwaysDragable || mPanel.Gone())
            return;

        mScrollView.Enabled = GetContentsSize() >= ViewLength;
        if (isRestrictWithinBounds && MathF.Abs(Scrolled - Math.Clamp(Scrolled, 0, MostScrolled)) > 0.01f)
            ScrollTo(Scrolled);
    }

    /// <summary>The cell that shows an entry now.</summary>
    public Node? GetItemObject(int realIDX) => mlistItem.Find(item => item.mIndex == realIDX)?.mCellObject;

    /// <summary>The game doesn't use it yet.</summary>
    public int GetItemCount() => mGetItemCount;

    public int ScrollShowMaxItemCount() => mMaxItemCount;

    /// <summary>The game doesn't use it yet.</summary>
    public Vector2 GetItemSize() => mItemSize;

    /// <summary>How long all entries are together.</summary>
    public float GetContentsSize() => (mGetItemCount + PerLine - 1) / PerLine * LineSize;

    private void Measure(Vector2 view)
    {
        var fit = view / mTotalItemSize;
        if (mScrollView.Movement == Movement.Horizontal)
        {
            mHorizontal = true;
            (mRowCount, mColumnCount) = (Math.Max(1, (int)fit.Y), (int)MathF.Round(fit.X) + mAddRowORColumn);
            mInitPosition = new((mTotalItemSize.X - view.X) / 2, mTotalItemSize.Y * (mRowCount - 1) / 2, 0);
        }
        else if (mScrollView.Movement == Movement.Vertical)
        {
            mHorizontal = false;
            (mRowCount, mColumnCount) = ((int)MathF.Round(fit.Y) + mAddRowORColumn, Math.Max(1, (int)fit.X));
            mInitPosition = new(-mTotalItemSize.X * (mColumnCount - 1) / 2, (view.Y - mTotalItemSize.Y) / 2, 0);
        }

        if (mIsUseCustomInitPos)
            mInitPosition = mInitPosition_custom;
        mMaxItemCount = mRowCount * mColumnCount;
    }

    /// <summary>Gives the cells the entries from this one on.</summary>
    private void Lay(int first)
    {
        foreach (var item in mlistItem)
            Show(item, first++);
        mScrollView.Alive()?.InvalidateBounds();
    }

    private void Show(ListViewItem item, int index)
    {
        item.mIndex = index;
        if (item.mCellObject.Gone())
            return;

        int line = index / PerLine, place = index % PerLine;
        var (column, row) = mHorizontal ? (line, place) : (place, line);
        item.mCellObject.LocalPosition = mInitPosition + new Vector3(mTotalItemSize.X * column, -mTotalItemSize.Y * row, 0);
        item.mCellObject.Name = index.ToString(CultureInfo.InvariantCulture);
        Fill(item);
    }

    private void Fill(ListViewItem item)
    {
        bool isEntry = item.mIndex >= 0 && item.mIndex < mGetItemCount;
        item.mCellObject.SetActiveSelf(isEntry); // first, for what a cell does by itself when it is shown
        if (isEntry && !item.mCellObject.Gone())
            OnUpdateItem?.Invoke(item.mIndex, item.mCellObject);
    }

    private void TellStopped(ScrollView view) => OnStopMoving?.Invoke();
}
