using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Shop.Cells;

/// <summary>A cell of the main shop's gold and diamonds: it has a title and a glitter.</summary>
public sealed class UIScrollItemGoods : UIScrollItemShopBase
{
    public Label? mTitle;
    public Node?[] mFxObjects = [];

    public override void SetInfo(ShopTable row, Action<ShopTable>? click, Action? refresh)
    {
        Node.Active = true;
        mTitle.SetText(row.Title());
        PerchaseFxShow(row.tab);
        base.SetInfo(row, click, refresh);
    }

    public void PerchaseFxShow(int tab) => FxObjectShow(tab switch { 4 => 2, 2 => 1, _ => 0 });

    public void FxObjectShow(int n) => mFxObjects.ShowGroupArrayObject(n);
}
