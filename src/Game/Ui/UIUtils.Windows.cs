using Brambello.Engine.Scenes;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Ui;

public static partial class UIUtils
{
    private const int NextHeart = 1004012;

    /// <summary>Nobody sells hearts yet: a notice says when the next one comes back.</summary>
    public static void CreateHeartShopUI()
    {
        var hearts = CachingManager.Instance.Hearts;
        hearts.UpdateHeartTime();
        string wait = $"{GameTableManager.GetText(NextHeart)} {GetTimeStringAuto(hearts.GetHeartUpdateRemainTime())}";
        UIWindowDialogCommon.BaseOpen(GetLackText(GoodsType.Heart), wait, null);
    }

    /// <summary>Opens the shop that sells these goods; nothing happens where there is none.</summary>
    public static void MoveShop(GoodsType type)
    {
        string? shop = type switch
        {
            GoodsType.Heart => "UIWindowShopHeart",
            GoodsType.Diamond or GoodsType.Gold => "UIWindowShop",
            _ => null,
        };
        if (shop is not null && SceneWorld.Current.Builder.Classes.Find(shop) is { } window) UIManager.Instance.OpenModalWindow(window);
    }
}
