using Brambello.Game.Account;
using Brambello.Game.Account.Options;
using Brambello.Game.Core;
using Brambello.Game.Daily.Attendance;
using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Lobby.Gacha;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.Net;
using Brambello.Game.Social.Friends;
using Brambello.Game.Social.Guilds;
using Brambello.Game.Social.Mails;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.Lobby;

/// <summary>Opens the places that buttons all over the game lead to, in the same way for every caller.</summary>
public static class LobbyShortcuts
{
    private const int AskToLogIn = 100001005;

    /// <summary>Takes an exact name or a decimal number; any other text leads nowhere.</summary>
    public static void ShortcutsUI(string? shortcutsName)
    {
        if (EnumUtil.TryParse(shortcutsName, ignoreCase: false, out Shortcuts shortcut))
            ShortcutsUI(shortcut);
    }

    public static void ShortcutsUI(Shortcuts shortcuts)
    {
        switch (shortcuts)
        {
            case Shortcuts.SHOP_CHAR or Shortcuts.SHOP_GOLD or Shortcuts.SHOP_DIA or Shortcuts.SHOP_PACKAGE: ShopWindows.CreateShopUI(); break;
            case Shortcuts.SHOP_HEART: ShopWindows.CreateHeartShopUI(); break;
            case Shortcuts.GACHA: CreateGachaUI(); break;
            case Shortcuts.DAILYQUEST or Shortcuts.QUEST: UIManager.Instance.OpenModalWindow<UIWindowQuest>(); break;
            case Shortcuts.ATTENDANCE: CreateAttendanceUI(); break;
            case Shortcuts.BATTLEPASS: CreateBattlePassUI(); break;
            case Shortcuts.FRIEND: CreateFriendUI(); break;
            case Shortcuts.MAIL: GoToMail(); break;
            case Shortcuts.VIEWMODE: UIViewMode.Open(); break;
            case Shortcuts.STAGE: UIManager.Instance.FindUIWindow<UIWindowLobby>(active: false)?.OnBestStage(); break;

            // An event's shortcut has the name of its kind.
            default: LiveEvent.Of(shortcuts.ToString())?.Open(); break;
        }
    }

    public static void CreateGachaUI() => UIManager.Instance.OpenModalWindow<UIWindowGacha>();

    public static void CreateAttendanceUI() => UIManager.Instance.OpenModalWindow<UIWindowAttendance>();

    public static void CreateBattlePassUI() => UIManager.Instance.OpenModalWindow<UIWindowBattlePass>();

    /// <summary>Shows the mail that the player's state holds; the shortcut fetches it first.</summary>
    public static void CreateMailUI() => UIManager.Instance.OpenModalWindow<UIWindowMail>();

    public static void CreateFriendUI()
    {
        if (!WebManager.IsConnectServer() || !GameAccountManager.IsLogging())
            UINetworkErrorPopup.OpenNoConnection();
        else
            RequestFriendAllData();
    }

    public static void CreateGuildUI() => GuildEntry.Open();

    /// <summary>Asks a player who is logged out whether to go to the login.</summary>
    public static void IsLoginSceenMove() => UIWindowDialogCommon.SystemMessageOpen(AskToLogIn, static answer =>
    {
        if (answer == DialogButtonClickType.Confirm)
            UIOptionPopup.SendLoginScene();
    });

    private static void RequestFriendAllData()
    {
        if (FriendManager.Instance.mIsRecvFirstInfo)
            CreateFriendUIFinally();
        else
            WebManager.Instance.RequestFriendAll(OnFriendLists);
    }

    private static void OnFriendLists(RSCallBackData result)
    {
        if (GameAccountManager.IsLogging())
            CreateFriendUIFinally();
        else
            UINetworkErrorPopup.OpenNoConnection();
    }

    private static void CreateFriendUIFinally()
    {
        FriendManager.Instance.FriendAllDataWrapping();
        UIWindowFriend.Instance?.InActive();
        UIManager.Instance.OpenModalWindow<UIWindowFriend>();
    }

    private static void GoToMail()
    {
        if (GameAccountManager.IsLogout())
            IsLoginSceenMove();
        else
            GameAccountManager.Instance.RequestLoginSession(indicator: true, OnSessionForMail);
    }

    private static void OnSessionForMail(AuthErrorCode result)
    {
        if (result == AuthErrorCode.ALREADY_REQUEST)
            return;

        if (result != AuthErrorCode.SUCCESS)
        {
            UINetworkErrorPopup.OpenNoConnection();
            return;
        }

        if (WebManager.Instance.RequestMailList(OnMailList) && WebManager.Instance.IsRequestConnected())
            UIIndicator.SetIndicator(isShow: true, isImmediate: true);
    }

    private static void OnMailList(RSCallBackData result)
    {
        UIIndicator.SetIndicator(isShow: false, isImmediate: false);
        if (result.success)
            CreateMailUI();
    }
}
