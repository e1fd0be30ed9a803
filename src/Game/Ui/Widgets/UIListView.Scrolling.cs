using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Places along the list are counted from its scroll view's origin towards its end: to the right, or downwards.</summary>
public sealed partial class UIListView
{
    private bool mFocusImmediateRun;

    private float ViewLength => mHorizontal ? mPanel!.FinalClip.Z : mPanel!.FinalClip.W;

    /// <summary>The middle of the view.</summary>
    private float ViewMiddle
    {
        get
        {
            if (mViewSizeCustom.Alive() is not { } view)
                return Along(new(mPanel!.FinalClip.X, mPanel.FinalClip.Y, 0));
            view.UpdateAnchors();
            return Along(mScrollView.Node.ToLocal(view.WorldCorners.Centre));
        }
    }

    /// <summary>Where the first entry begins.</summary>
    private float FirstEdge => Along(mInitPosition) - (LineSize - LinePadding) / 2;

    /// <summary>How much of the list lies before the view, and how much of it can.</summary>
    private float Scrolled => Along(new(mPanel!.FinalClip.X, mPanel.FinalClip.Y, 0)) - ViewLength / 2 - FirstEdge;

    private float MostScrolled => Math.Max(0, GetContentsSize() - LinePadding - ViewLength);

    /// <summary>Jumps to an entry, which then is the first in view, as far as the list is long enough.</summary>
    /// <param name="backwards">Counts the entries from the end.</param>
    public void SetFocusImmediate(int focusIndex, bool backwards)
    {
        if (mPanel.Gone() || mlistItem.Count == 0)
            return;

        float before = Math.Max(0, focusIndex) / PerLine * LineSize;
        ScrollTo(backwards ? GetContentsSize() - before : before);
        Refresh(isRestrictWithinBounds: false);
    }

    private void ScrollTo(float before)
    {
        mFocusImmediateRun = true;
        PanelSpring.Stop(mScrollView.Node);
        mScrollView.Momentum = default;
        before = Math.Clamp(before, 0, MostScrolled);
        float by = Scrolled - before;
        mScrollView.MoveContent(mHorizontal ? new(by, 0) : new(0, -by));
        Lay((int)(before / LineSize) * PerLine);
        mFocusImmediateRun = false;
        Recycle();
        UpdateScrollbar();
    }

    private float Along(Vector3 place) => mHorizontal ? place.X : -place.Y;

    private void OnMove(Panel panel)
    {
        if (mFocusImmediateRun || mlistItem.Count == 0)
            return;
        Recycle();
        UpdateScrollbar();
    }

    /// <summary>Cells that lie further from the middle of the view than half of all cells go to the other end.</summary>
    private void Recycle()
    {
        float middle = ViewMiddle, half = mMaxItemCount / PerLine * LineSize / 2;
        while (Distance(mlistItem[0]) < -half && mlistItem[0].mIndex + mMaxItemCount < mGetItemCount)
            for (int i = 0; i < PerLine; i++)
                Move(mlistItem[0], mlistItem.Count - 1, mMaxItemCount);
        while (Distance(mlistItem[^1]) > half && mlistItem[0].mIndex > 0)
            for (int i = 0; i < PerLine; i++)
                Move(mlistItem[^1], place: 0, -mMaxItemCount);

        float Distance(ListViewItem item) => item.mCellObject.Alive() is { } cell ? Along(cell.LocalPosition) - middle : 0;
    }

    private void Move(ListViewItem item, int place, int entries)
    {
        mlistItem.Remove(item);
        mlistItem.Insert(place, item);
        Show(item, item.mIndex + entries);
        mScrollView.InvalidateBounds();
    }

    private void UpdateScrollbar()
    {
        float length = GetContentsSize();
        if (mScrollbar.Gone() || length <= 0)
            return;

        float half = ViewLength / 2 - (mPanel!.Clipping != Clipping.Soft ? 0 : mHorizontal ? mPanel.Softness.X : mPanel.Softness.Y);
        float before = ViewMiddle - half - FirstEdge, after = length - before - 2 * half;
        bool fits = length <= 2 * half;
        (before, after) = fits ? (Part(-before), Part(-after)) : (Part(before), Part(after));
        float hidden = before + after;
        mScrollbar.BarSize = fits ? 1 : 1 - hidden;
        mScrollbar.Value = hidden > 0.001f ? before / hidden : 0;

        float Part(float size) => Math.Clamp(size / length, 0, 1);
    }
}
