/*
 * Lists the capsules by ascending key, one to a slot, with the reward's icon and count and a mark
 * on those the given record holds as taken.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Capsule;

/// <summary>Shows what each capsule holds, and which of them were taken today.</summary>
public sealed class UIEventCapsuleRewardPopup : UIBasePopup
{
    public Node[] mItemParents = [], mCheckMark = [];
    public Label[] mCountLabel = [];

    /// <summary>
    /// Grows when a slot is first used, so later calls reuse the icons. A null is stored too, which
    /// keeps position i with slot i.
    /// </summary>
    private readonly List<UIStandardItem?> mStandardItems = [];

    public static void Open(EventApiData? record) => UIManager.Instance.OpenModalWindow<UIEventCapsuleRewardPopup>()?.SetItemInfo(record);

    public void SetItemInfo(EventApiData? record)
    {
        // Rows beyond the slots are left out; the labels and marks need a place for each row
        // shown.
        foreach (var (i, capsule) in CapsuleEvent.Capsules.OrderBy(static row => row.index).Take(mItemParents.Length).Index())
        {
            if (i == mStandardItems.Count)
                mStandardItems.Add(UIUtils.CreateItem(mItemParents[i]));
            mStandardItems[i]?.SetItem(capsule.rewardId);
            mCountLabel[i].SetNumber(capsule.rewardCount);
            mCheckMark[i].SetActiveSelf(CapsuleEvent.IsTaken(record, capsule.index));
        }
    }

    [GallerySample]
    internal static void Sample() => Open(new() { data = [[0], [0, 0, 2], [1002, 1004]] });
}
