/*
 * Shows the prizes of one waffle box. Open asks UIManager for the window and passes the box to
 * Show, which sets the box's picture and fills the cells from the gacha group filed under the
 * box's index.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Waffle;

/// <summary>Shows what one box can hold.</summary>
public sealed class UIEventWaffleGachaWindow : UIBasePopup
{
    public AtlasSprite? mBoxSprite;
    public Node mResourece = null!;
    public Node[] mItemParents = [];

    public static void Open(EventWaffleGachaTable box) => UIManager.Instance.OpenModalWindow<UIEventWaffleGachaWindow>()?.Show(box);

    private void Show(EventWaffleGachaTable box)
    {
        mBoxSprite.SetSprite(box.icon);
        // A box without a gacha group yields an empty list here instead of null.
        EventCells.Fill(mItemParents, mResourece, GameTableManager.Instance.GetGachaGroup(box.index) ?? [],
            static (UIitemAndCount cell, GachaTable prize) => cell.SetItemInfo(prize.itemId, prize.count));
    }

    [GallerySample]
    internal static void Sample() => Open(GameTableManager.Instance.GetWaffleGachaTable()[^1]);
}
