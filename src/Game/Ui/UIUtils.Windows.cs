using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui;

public static partial class UIUtils
{
    /// <summary>Opens the shop that sells these goods; nothing happens where there is none.</summary>
    public static void MoveShop(GoodsType type)
    {
        string? shop = type switch
        {
            GoodsType.Heart => "UIWindowShopHeart",
            GoodsType.Diamond or GoodsType.Gold => "UIWindowShop",
            _ => null,
        };
        if (shop is not null && World.Current.Builder.Classes.Find(shop) is { } window) UIManager.Instance.OpenModalWindow(window);
    }
}
