using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Ui;

public static partial class UIUtils
{
    private const int LackOfGold = 1200014, LackOfHearts = 1200015, LackOfDiamonds = 1200016;

    /// <summary>Whether the player has come far enough for the lobby's events, passes and badges.</summary>
    public static bool IsNoticeLobbyOpen() =>
        GameTableManager.IsInstance() && CachingManager.Instance.Stages.IsNoticeLobbyOpen();

    /// <summary>Whether the player can pay; if not, a dialog says what is missing and leads to the shop that sells it.</summary>
    public static bool GoodsCheck(GoodsType type, long price)
    {
        if (type is GoodsType.Advertisement or GoodsType.Cash || CachingManager.Instance.Items.IsUseItem((int)type, price))
            return true;

        UIWindowDialogCommon.BaseOpen(GetLackText(type), answer =>
        {
            if (answer == DialogButtonClickType.Confirm)
                ShopWindows.MoveShop(type);
        });
        return false;
    }

    /// <summary>The piece that a step of the booster event brings.</summary>
    public static string GetBoosterSpriteName(int index) => index switch
    {
        1 => "special_vertical_bomb",
        2 => "special_small_bomb",
        3 => "special_rainbow_bomb",
        _ => "",
    };

    public static string GetLackText(GoodsType type) => type switch
    {
        GoodsType.Heart => GameTableManager.GetText(LackOfHearts),
        GoodsType.Diamond => GameTableManager.GetText(LackOfDiamonds),
        GoodsType.Gold => GameTableManager.GetText(LackOfGold),
        _ => "",
    };
}
