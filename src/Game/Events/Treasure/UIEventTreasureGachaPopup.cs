using Brambello.Engine.Scenes;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.Treasure;

/// <summary>Shows what a chest can hold.</summary>
public sealed class UIEventTreasureGachaPopup : UIBasePopup
{
    public Node[] mParent = [];
    public Node mResource = null!;

    [GallerySample]
    public static void Open() => UIManager.Instance.OpenModalWindow<UIEventTreasureGachaPopup>()?.Show();

    private void Show()
    {
        var prizes = GameTableManager.Instance.GetGachaGroup(TreasureEvent.GachaGroup) ?? [];
        EventCells.Fill(mParent, mResource, [.. prizes.OrderBy(static prize => prize.index)],
            static (UIitemAndCount cell, GachaTable prize) => cell.SetItemInfo(prize.itemId, prize.count));
    }
}
