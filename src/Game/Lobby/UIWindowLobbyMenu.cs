/*
 * Opens the windows behind the lobby's menu buttons and shows three badges on them. Attendance and
 * the notice board first ask LobbyGate.Pass, and the board also needs a login and a connection;
 * the other buttons open directly. While the menu is enabled, each badge event it hears leads to
 * ShowBadges, which reads all three states afresh.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Account;
using Brambello.Game.Account.Options;
using Brambello.Game.Core;
using Brambello.Game.Lobby.Notices;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby;

/// <summary>The lobby's menu: missions, attendance, the notice board, the settings and the view of the world.</summary>
public sealed class UIWindowLobbyMenu : Component
{
    public Node? mQuestBadge, mOptionBadge, mAttendBadge;

    [Operation]
    public void OnMissionClick() => LobbyShortcuts.ShortcutsUI(Shortcuts.QUEST);

    [Operation]
    public void OnGuildClick() => LobbyShortcuts.CreateGuildUI();

    [Operation]
    public void OnAttendanceClick()
    {
        // When the gate says no, the tap has no further effect here.
        if (LobbyGate.Pass())
            LobbyShortcuts.ShortcutsUI(Shortcuts.ATTENDANCE);
    }

    [Operation]
    public void OnSettingClick() => UIManager.Instance.OpenModalWindow<UIOptionPopup>();

    [Operation]
    public void OnClickBoard()
    {
        if (!LobbyGate.Pass())
            return;

        // Both a missing login and a missing connection end in the same dialog about the
        // connection.
        if (GameAccountManager.IsLogging() && WebManager.IsConnectInternet())
            UIManager.Instance.OpenModalWindow<UIBoardWindow>();
        else
            UINetworkErrorPopup.OpenNoConnection();
    }

    [Operation]
    public void OnClickWatch() => LobbyShortcuts.ShortcutsUI(Shortcuts.VIEWMODE);

    protected override void OnEnable()
    {
        // Events are heard only while the menu is enabled, so OnEnable also draws the badges once
        // at its end to catch up on what changed in between.
        this.ListenWhileEnabled<EventLobbyAllBadge>(ShowBadges);
        this.ListenWhileEnabled<EventAttendBadge>(ShowBadges);
        this.ListenWhileEnabled<EventQuestBadge>(ShowBadges);
        this.ListenWhileEnabled<EventActorSpeciesBadge>(ShowBadges);
        ShowBadges(null);
    }

    /// <summary>
    /// The event only says that something changed; its data isn't read, which is why OnEnable can
    /// pass null.
    /// </summary>
    private void ShowBadges(IEvent? data)
    {
        mQuestBadge.SetActiveSelf(UIEvent.QuestBadge);
        mAttendBadge.SetActiveSelf(LobbyGate.IsAttendanceDue);
        mOptionBadge.SetActiveSelf(CachingManager.Instance.Player.IsNickNameChangeFree());
    }
}
