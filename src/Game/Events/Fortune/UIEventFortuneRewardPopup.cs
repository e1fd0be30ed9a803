using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Fortune;

/// <summary>A prize between the halves of its cookie, with a saying.</summary>
public sealed class UIEventFortuneRewardPopup : UIBasePopup
{
    private const int GoodLuck = 2170504;

    public Node? mItemParent;
    public Label? mCountLabel, mFortuneLabel;

    private UIStandardItem? mStandardItem;
    private string? toast;

    /// <param name="closeDelay">Seconds of game time; with 0 the popup waits for the player.</param>
    /// <param name="toast">Follows the popup, unless it is empty.</param>
    public void SetItemInfo(int itemId, int count, string fortune, float closeDelay, string toast)
    {
        this.toast = toast;
        (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(itemId);
        mCountLabel.SetNumber(count);
        mFortuneLabel.SetText(fortune);
        SceneWorld.Calls.Cancel(this);
        if (closeDelay > 0)
            SceneWorld.Calls.After(this, closeDelay, Close);
    }

    public override void Close()
    {
        SceneWorld.Calls.Cancel(this);
        if (!toast.IsNullOrEmpty())
            UIWindowToast.Show(toast);
        toast = null;
        base.Close();
    }

    [GallerySample]
    internal static void Sample() =>
        UIManager.Instance.OpenModalWindow<UIEventFortuneRewardPopup>()?.SetItemInfo(9021, 2, GameTableManager.GetText(GoodLuck), closeDelay: 0, toast: "");
}
