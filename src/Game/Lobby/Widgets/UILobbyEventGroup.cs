using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Account.Login;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Daily.BattlePass;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.State.Records;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>The lobby's column of offers: the pass, the account link, the removal of ads, and a button for each live event.</summary>
public sealed class UILobbyEventGroup : Component
{
    /// <summary>The <c>widget</c> of the schedule rows that this column shows.</summary>
    private const int EventColumn = 1;

    public Node? mResetBtn, mAccountConnectBtn, mBattlePassBtn, mBattlePassBadge;

    /// <summary>The button's look while ads are shown, and while they are removed.</summary>
    public Node?[] mAdRemoveState = [];
    public Table? mLimitWidgetTable, mEventWidgetTable;

    /// <summary>The button that is copied for each event, and the parent of the copies.</summary>
    public Node? mEvnetWidget, mEvnetWidgetParent;

    private readonly List<UIEventWidget> mEventWidgetList = [];

    public void ShowEventData()
    {
        mResetBtn.SetActiveSelf(false);
        var account = GameAccountManager.Instance;
        mAccountConnectBtn.SetActiveSelf(GameAccountManager.IsLogging() && !account.IsSignedInAuth() && !account.IsAccountConnected());
        ShowAdRemoval(null);
        mBattlePassBtn.SetActiveSelf(TimeManager.Instance.IsResponseServerTime);
        CheckEventAlarm(null);
    }

    /// <summary>Gives each event a button, in their order. Buttons from before are used again.</summary>
    public void ShowEvents(IEnumerable<EventMasterData> events, Predicate<EventMasterData> hasAlarm)
    {
        mEventWidgetList.RemoveAll(static button => button.Destroyed);
        foreach (var button in mEventWidgetList)
            button.SetActiveSelf(false);
        foreach (var (place, running) in events.Index())
        {
            if ((mEventWidgetList.ElementAtOrDefault(place) ?? AddButton()) is not { } button)
                break;

            button.SetActiveSelf(true);
            button.SetEventData(running);
            button.SetAlarm(hasAlarm(running));
        }

        Reposition();
    }

    public void OnAllBadge()
    {
        CheckEventAlarm(null);
        OnBattlePassBadge(null);
    }

    [Operation]
    public void OnAccountConnectClick() => UIAccountConnectPopup.Open();

    [Operation]
    public void OnClickAdRemoveButton() => UIManager.Instance.OpenModalWindow<UIWindowShopAdRemove>();

    [Operation]
    public void OnBattlePassClick()
    {
        if (!TimeManager.Instance.IsResponseServerTime)
            LobbyGate.SayUnavailable();
        else if (LobbyGate.Pass())
            LobbyShortcuts.ShortcutsUI(Shortcuts.BATTLEPASS);
    }

    protected override void OnCreate()
    {
        this.ListenUntilDestroyed<EventBattlePassBadge>(OnBattlePassBadge);
        this.ListenUntilDestroyed<AllEventWidgetBadge>(CheckEventAlarm);
        this.ListenUntilDestroyed<EventShopBuyRemoveItem>(ShowAdRemoval);
    }

    /// <summary>Draws the buttons with their badges, so that none keeps the badge of an event that has gone.</summary>
    private void CheckEventAlarm(IEvent? data)
    {
        var events = CachingManager.Instance.Events;
        ShowEvents(events.GetSortEventMasterData(EventColumn), events.IsShowEventAlarm);
    }

    private UIEventWidget? AddButton()
    {
        if (mEvnetWidget is null || SceneWorld.Builder.Clone(mEvnetWidget, mEvnetWidgetParent)?.Get<UIEventWidget>() is not { } button)
            return null;
        mEventWidgetList.Add(button);
        return button;
    }

    private void ShowAdRemoval(IEvent? data) => mAdRemoveState.ShowGroupArrayObject(CachingManager.Instance.Hearts.IsUseAdRemovePeriod() ? 1 : 0);

    private void OnBattlePassBadge(IEvent? data)
    {
        mBattlePassBtn.SetActiveSelf(UIUtils.IsNoticeLobbyOpen());
        mBattlePassBadge.SetActiveSelf(PlayPassBadge.PlayPassBadgeCheck());
        Reposition();
    }

    /// <summary>The events' table goes first, as it may stand inside the other.</summary>
    private void Reposition()
    {
        mEventWidgetTable?.Reposition();
        mLimitWidgetTable?.Reposition();
    }
}
