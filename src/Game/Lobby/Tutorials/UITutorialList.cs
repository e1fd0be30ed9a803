/*
 * Fills the help's scroll list and shows the first page of the selected tutorial. SetInfo splits
 * the rows by the player's best stage, FillCell turns each index into a reached or a locked cell,
 * and a tap comes back through Select, which shows the page and redraws the cells. All of them
 * work on mSelectedCount, an index into the reached rows.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>The help: the pages of all stages that the player has reached, the newest first, and locks for those to come.</summary>
public sealed class UITutorialList : UIBasePopup
{
    public TutorialPage mPage = null!;
    public UIListView mScroll = null!;

    private List<TutorialTable> mTutorials = [], mShowTutorialsList = [];
    private int mSelectedCount;

    public override void SetInfo(IUIInfoData? data)
    {
        int stage = CachingManager.Instance.Stages.GetBestStageNormal();
        mTutorials = GameTableManager.Instance.GetStageStartTutorials();
        // With a best stage of 12 and rows that start at 1, 10 and 20, this gives 10, 1; the row
        // of 20 becomes a lock.
        mShowTutorialsList = [.. mTutorials.Where(row => row.tutorialStart <= stage).OrderByDescending(static row => row.tutorialStart)];
        mSelectedCount = 0;
        // The callback, both lists and the selection are set before Init, since FillCell reads
        // them as soon as cells are filled.
        mScroll.OnUpdateItem = FillCell;
        mScroll.Init(itemSizeX: 0, itemSizeY: 0, mTutorials.Count, forceItemSize: false);
        ShowPage();
        base.SetInfo(data);
    }

    [Operation]
    public void OnClose() => Close();

    private void FillCell(int index, Node cell)
    {
        bool isReached = index < mShowTutorialsList.Count;
        // Locked cells take their index straight from mTutorials. That hits the right rows only as
        // long as the table's list rises by tutorialStart: with 1, 10, 20 and two reached, index 2
        // is the row of 20.
        var row = isReached ? mShowTutorialsList[index] : mTutorials[index];
        cell.Get<UIScrollItemTutorial>()?.SetInfo(index, mSelectedCount, row, isLocked: !isReached, Select);
    }

    private void Select(int index)
    {
        mSelectedCount = index;
        ShowPage();
        mScroll.Refresh(isRestrictWithinBounds: false);
    }

    private void ShowPage()
    {
        mPage.Clear();
        // With no reached row the default has no steps, so the pattern fails and the page stays
        // cleared.
        if (mShowTutorialsList.ElementAtOrDefault(mSelectedCount).step is not [var first, ..])
            return;
        if (GameTableManager.GetData<TutorialStepTable>(first, out var step) && GameTableManager.GetData<TutorialPageTable>(step.dialogue, out var page))
            mPage.Show(page, firstFilmOnly: true);
    }

    [GallerySample]
    internal static void Sample()
    {
        CachingManager.Instance.Stages.SetFinalStage(StageSamples.Stage);
        UIManager.Instance.OpenModalWindow<UITutorialList>();
    }
}
