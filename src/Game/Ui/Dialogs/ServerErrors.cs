using Brambello.Game.Lobby.Shop;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>Tells the player why the server refused a request.</summary>
public static class ServerErrors
{
    private const int LackOfHearts = 2000, LackOfDiamonds = 2001, LackOfGold = 2002;

    /// <summary>False for a code without a text: no dialog opens, and the callback gets a confirmation at once.</summary>
    /// <param name="isSystemMsg">The dialog stands above everything.</param>
    public static bool WebErrPopup(int errCode, Action<DialogButtonClickType>? callback, bool isSystemMsg)
    {
        string text = TextOf(errCode) is { } id ? GameTableManager.GetText(id) : "";
        if (text.Length == 0)
        {
            callback?.Invoke(DialogButtonClickType.Confirm);
            return false;
        }

        string message = $"{text}[{errCode}]";
        if (isSystemMsg)
            UIWindowDialogCommon.SystemMessageOpen(message, callback);
        else
            UIWindowDialogCommon.BaseOpen(message, callback);
        return true;
    }

    /// <summary>True when the code says that goods are missing; a dialog then leads to their shop.</summary>
    public static bool LackErrorCheck(int errCode) => errCode switch
    {
        LackOfHearts => ShowLack(11000255, GoodsType.Heart),
        LackOfDiamonds => ShowLack(11000258, GoodsType.Diamond),
        LackOfGold => ShowLack(11000259, GoodsType.Gold),
        _ => false,
    };

    private static bool ShowLack(int text, GoodsType goods)
    {
        UIWindowDialogCommon.BaseOpen(text, _ => ShopWindows.MoveShop(goods));
        return true;
    }

    private static int? TextOf(int errCode) => errCode switch
    {
        1013 => 100000130,
        2003 => 11000261,
        2004 => 11000262,
        2005 or 2013 or 2019 => TextId.CannotBeAdded,
        2006 => 11000264,
        2007 => 11000265,
        2008 => TextId.FriendListIsFull,
        2009 => 11000266,
        2010 => 11000267,
        2011 => TextId.TooManyHearts,
        2012 => 11000268,
        2014 => 11000269,
        2020 => TextId.HeartIsSentToday,
        3001 => 11000270,
        3007 => 1200011,
        3010 => TextId.EventNotRunning,
        5000 => 11000260,
        5001 => 11000271,
        6000 => 11000272,
        6001 => 11000273,
        7000 => 1009007,
        8000 => 11000274,
        _ => null,
    };
}
