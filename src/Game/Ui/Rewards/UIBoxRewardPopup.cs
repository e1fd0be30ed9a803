/*
 * Plays the opening of one of two boxes and shows the item and count that the caller passes to
 * SetItemInfo after opening the window. It only displays the reward and announces the changed
 * goods a little later. The button and the back key both close it through OnConfirm.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>A box opens and shows what was in it.</summary>
public sealed class UIBoxRewardPopup : UIWindowCache
{
    private const int StarBox = 1, PlainBox = 2;
    private const float OpensAfter = 1;

    public Animator? mItemBoxAni;
    public Node? mItemParent;
    public Label? mItemCount;

    private UIStandardItem? mStandardItem;

    public void SetItemInfo(bool isStarBox, int itemIndex, int itemCount)
    {
        mItemBoxAni?.SetInt("box", isStarBox ? StarBox : PlainBox);
        mItemCount.SetNumber(itemCount);
        SetStandardItem(itemIndex);
        // Waits a second in unscaled time, so listeners hear of the new goods only after the box
        // has had time to open.
        UIUtils.DelayUnScaledTime(OpensAfter, static () => UIEvent.Invoke<EventGoodsChange>());
    }

    public void SetStandardItem(int index) => (mStandardItem ??= UIUtils.CreateItem(mItemParent))?.SetItem(index);

    [Operation]
    public void OnConfirm()
    {
        // A second tap or back key does nothing once the window is closing.
        if (!mIsClose)
            Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnConfirm();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIBoxRewardPopup>()?.SetItemInfo(isStarBox: true, 9011, 2);

    [GallerySample("open", Seconds = 2.5)]
    internal static void OpenSample() => Sample();
}
