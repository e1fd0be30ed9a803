using Brambello.Engine.Scenes;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A button with a badge for what is new behind it, and one that says that it needs the server. Without the second it always works.</summary>
public sealed class UICustomBadgeButton : UICustomButton
{
    private const int NeedsConnection = 100001004;

    private bool isAlarm, isOffline;

    public Node? mAlarmBadge, mOfflineBadge;

    public void SetAlarm(bool alarm)
    {
        isAlarm = alarm;
        ShowBadges();
    }

    public void SetOffline(bool offline)
    {
        isOffline = offline;
        ShowBadges();
    }

    public override void OnClick()
    {
        if (!isOffline)
            base.OnClick();
        else if (TakesClick)
            UINetworkErrorPopup.OpenModal(TextId.Notice, NeedsConnection, TextId.Confirm, callBack: null);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (mOfflineBadge.Gone())
            return;

        this.ListenWhileEnabled<EventLocalMode>(OnLocalMode);
        this.ListenWhileEnabled<EventInternet>(OnInternet);
        SetOffline(!GameAccountManager.IsLogging());
    }

    /// <summary>The event also comes when a session is back.</summary>
    private void OnLocalMode(IEvent? data) => SetOffline(!GameAccountManager.IsLogging());

    /// <summary>A network that is back does not log anybody in, so only its loss counts.</summary>
    private void OnInternet(IEvent? data)
    {
        if (!WebManager.IsConnectInternet())
            SetOffline(true);
    }

    private void ShowBadges()
    {
        mOfflineBadge.SetActiveSelf(isOffline);
        mAlarmBadge.SetActiveSelf(isAlarm && !isOffline);
    }
}
