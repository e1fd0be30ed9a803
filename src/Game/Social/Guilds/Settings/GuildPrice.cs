using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Social.Guilds.Settings;

/// <summary>The price of founding or renaming: an item and an amount. Anything else in the configuration means that it is not for sale.</summary>
public sealed class GuildPrice : Component
{
    public AtlasSprite? mMoneyIcon;
    public Label? mPriceLabel;
    public Table? mPriceTable;

    private int[]? cost;

    public void Show(int[]? itemAndAmount)
    {
        cost = itemAndAmount;
        mPriceTable.SetActiveSelf(cost is [> 0, _]);
        if (cost is not [> 0 and var item, var amount])
            return;

        mMoneyIcon.ShowItem(item);
        mPriceLabel.SetText(UIUtils.GetCountComma(amount));
        mPriceTable?.Reposition();
    }

    /// <summary>A player who can't pay is told what is missing.</summary>
    public bool CanPay() => cost is [> 0 and var item, var amount] && UIUtils.GoodsCheck((GoodsType)item, amount);
}
