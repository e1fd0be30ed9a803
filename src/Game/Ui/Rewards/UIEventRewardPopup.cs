using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Shows the reward of a live event, until a tap or for a given time.</summary>
public sealed class UIEventRewardPopup : UIBaseWindow
{
    public Label? mCount;
    public Node? mItemParent;

    private UIStandardItem? mStandardItem;
    private string mToastPopup = "";

    public bool IsClose { get; private set; }

    /// <param name="closeDelay">Seconds of game time; with 0 the popup waits for the player.</param>
    /// <param name="toastPopup">A toast that follows the popup, unless it is empty.</param>
    public void SetItemInfo(int itemIndex, int itemCount, float closeDelay, string toastPopup)
    {
        UIEvent.Invoke<EventGoodsChange>();
        SetStandardItem(itemIndex);
        mCount.SetNumber(itemCount);
        mToastPopup = toastPopup;
        IsClose = false;
        StopAll();
        if (closeDelay > 0)
            Start(CloseAfter(closeDelay));
    }

    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);

    [Operation]
    public void OnClose()
    {
        if (IsClose)
            return;

        IsClose = true;
        if (!mToastPopup.IsNullOrEmpty())
            UIWindowToast.Show(mToastPopup);
        Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    private IEnumerator<Wait> CloseAfter(double seconds)
    {
        yield return seconds;
        OnClose();
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIEventRewardPopup>()?.SetItemInfo(9021, 3, closeDelay: 0, toastPopup: "");
}
