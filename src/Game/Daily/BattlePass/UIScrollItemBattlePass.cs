using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Daily.BattlePass;

/// <summary>A level of the pass with its two rewards. Of what it has twice, the first is the free track's and the second the paid one's.</summary>
public sealed class UIScrollItemBattlePass : Component
{
    /// <summary>The states of a reward: it is claimed, still ahead, or waits to be claimed.</summary>
    public enum ButtonType { RECEIVE, OFF, ON }

    private const int Free = 0, Paid = 1;

    private readonly UIStandardItem?[] mItems = new UIStandardItem?[2];

    public Label? mDay;

    /// <summary>Marks the last level that was reached.</summary>
    public Node? mCurrent;

    /// <summary>Covers the paid reward while that track is not owned.</summary>
    public Node? mLockObject;
    public Node?[] mItemParents = [], mOnFx = [];
    public Label?[] mItemCounts = [];

    /// <summary>A button for each <see cref="ButtonType"/>.</summary>
    public Node?[] mFreeItmeButtons = [], mPaidItemButtons = [];

    /// <summary>The line that leads to this level, and the one that leads on from it.</summary>
    public Node?[] mLines = [];

    private PlayPassTable mTable;
    private Action? mBuyPaidClick;
    private Action<short, bool>? mClickAction;

    public static ButtonType StateOf(PlayPassTable row, bool isFree, bool isReached)
    {
        if (CachingManager.Instance.PlayPass.IsPlayPassReceive(row.index, isFree))
            return ButtonType.RECEIVE;
        return isReached ? ButtonType.ON : ButtonType.OFF;
    }

    /// <param name="nextLevel">The level that the player works on.</param>
    /// <param name="level">This row's own, from 1 on.</param>
    /// <param name="clickAction">Claims a row's reward; true for the free one.</param>
    public void SetInfo(PlayPassTable table, int nextLevel, int level, Action<short, bool>? clickAction, Action? buyPaidClick)
    {
        mTable = table;
        mClickAction = clickAction;
        mBuyPaidClick = buyPaidClick;
        int reached = Math.Max(nextLevel - 1, 0);
        mDay.SetNumber(level);
        mCurrent.SetActiveSelf(level == reached);
        mLockObject.SetActiveSelf(!CachingManager.Instance.PlayPass.HasPaidTrack);
        for (int i = 0; i < mLines.Length; i++)
            mLines[i].SetActiveSelf(level + i <= reached);
        ShowTrack(Free, table.rewardId, table.rewardCount, StateOf(table, isFree: true, level <= reached), mFreeItmeButtons);
        ShowTrack(Paid, table.rewardId2, table.rewardCount2, StateOf(table, isFree: false, level <= reached), mPaidItemButtons);
    }

    [Operation]
    public void OnFreeRecivedClick() => mClickAction?.Invoke(mTable.index, true);

    [Operation]
    public void OnPaidRecivedClick() => mClickAction?.Invoke(mTable.index, false);

    [Operation]
    public void OnBuyPaidClick() => mBuyPaidClick?.Invoke();

    private void ShowTrack(int track, int item, long count, ButtonType state, Node?[] buttons)
    {
        (mItems[track] ??= UIUtils.CreateItem(mItemParents.ElementAtOrDefault(track)))?.SetItem(item);
        var amount = mItemCounts.ElementAtOrDefault(track);
        amount.SetText(UIUtils.GetCountComma(count));
        amount?.Node.Active = state != ButtonType.RECEIVE;
        mOnFx.ElementAtOrDefault(track).SetActiveSelf(state == ButtonType.ON);
        buttons.ShowGroupArrayObject((int)state);
    }
}
