/*
 * Lists the prizes of the wake event's gacha group in a scrolling list. ShowPrizes sets the cell
 * callback and the count from the same prize list, then starts a routine that resets the list a
 * moment later.
 */
using Brambello.Engine.Time;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Events.Wake;

/// <summary>Lists what a battery can give.</summary>
public sealed class UIEventWakeRewardPopup : UIBasePopup
{
    private const float CellWidth = 200, CellHeight = 220;
    private const double LayoutSeconds = 0.01;

    public UIListView mRewardList = null!;

    public void ShowPrizes()
    {
        var prizes = GameTableManager.Instance.GetGachaGroup(WakeEvent.GachaGroup) ?? [];
        // Set before Init, so that a cell can be filled as soon as the list asks for it.
        mRewardList.OnUpdateItem = (index, cell) => cell.Get<UIScrollItemReward_EventWakeGacha>()?.Show(prizes[index].itemId, prizes[index].count);
        mRewardList.Init(CellWidth, CellHeight, prizes.Count, forceItemSize: true);
        Start(ResetList());
    }

    private IEnumerator<Wait> ResetList()
    {
        // The wait lets Init take hold before the list is reset and refreshed.
        yield return Wait.Real(LayoutSeconds);
        mRewardList.Reset();
        mRewardList.Refresh(isRestrictWithinBounds: true);
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIEventWakeRewardPopup>()?.ShowPrizes();
}

public sealed class UIScrollItemReward_EventWakeGacha : EventPrize;
