using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Events.MagicPot;

/// <summary>Shows what the pot's two draws can bring.</summary>
public sealed class UIEventMagicpotGachaWindow : UIBasePopup
{
    /// <summary>Each stands in a card of its own, which is hidden when there is no prize for it.</summary>
    public Node[] mGoldItemParents = [], mHeartItemParents = [];

    public Label[] mGoldItemCountLabels = [], mHeartItemCountLabels = [];

    private readonly Dictionary<Node, UIStandardItem?> mStandardItems = [];

    [GallerySample]
    public static void Open() => UIManager.Instance.OpenModelessWindow<UIEventMagicpotGachaWindow>()?.Show();

    private void Show()
    {
        ShowGroup(MagicPotEvent.GOLD_GACHA_INDEX, mGoldItemParents, mGoldItemCountLabels);
        ShowGroup(MagicPotEvent.BOOSTER_GACHA_INDEX, mHeartItemParents, mHeartItemCountLabels);
    }

    private void ShowGroup(int group, Node[] parents, Label[] counts)
    {
        var prizes = GameTableManager.Instance.GetGachaGroup(group) ?? [];
        foreach (var (i, parent) in parents.Index())
        {
            parent.Parent.SetActiveSelf(i < prizes.Count);
            if (i >= prizes.Count)
                continue;

            if (!mStandardItems.TryGetValue(parent, out var icon))
                mStandardItems[parent] = icon = UIUtils.CreateItem(parent);
            icon?.SetItem(prizes[i].itemId);
            counts[i].SetText("x" + UIUtils.GetCountComma(prizes[i].count));
        }
    }
}
