using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Items;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Daily.BattlePass;

/// <summary>
/// The month's ladder of levels, climbed with medals. While the stored season can't be confirmed as the present month, as without the server's time,
/// it is shown, but nothing can be claimed or bought.
/// </summary>
public sealed class UIWindowBattlePass : UIWindowCache
{
    private const int TitleText = 1011072;
    private const long NoTime = -1;

    /// <summary>The reached levels that the list shows above the one that the player works on.</summary>
    private const int LevelsAbove = 2;

    public Label? mTitle, mRemainTime, mPlayPassLevel, mPlayPassValue;
    public Slider? mLevelPersentSlider;
    public UIListView? mScrolll;
    public Vector2 mItemSize = new(912, 234);

    /// <summary>The button that buys the paid track, and what stands in its place once that is owned.</summary>
    public Node?[] mPaidBuyButtons = [];

    /// <summary>Says why nothing can be claimed or bought.</summary>
    public Node? mNoSeason;

    /// <summary>The level that the player works on, from 1 on; one more than there are when all are reached.</summary>
    private int mNextLevel;
    private List<PlayPassTable> mSesonPlayPassTable = [];

    /// <summary>The month whose rows are shown.</summary>
    private int mSeasonIndex;
    private long seasonEnd, minutesShown;

    private static PlayPass Pass => CachingManager.Instance.PlayPass;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        ShowSeason();
    }

    /// <summary>The handler pays whatever it is sent, so all is asked here.</summary>
    public void OnReciveItem(short index, bool isFree)
    {
        if (mIsClose || !ConfirmSeason())
            return;

        int place = mSesonPlayPassTable.FindIndex(row => row.index == index);
        if (place < 0 || !(isFree || Pass.HasPaidTrack))
            return;

        var row = mSesonPlayPassTable[place];
        if (UIScrollItemBattlePass.StateOf(row, isFree, isReached: Pass.Medals >= row.medalTotal) != UIScrollItemBattlePass.ButtonType.ON)
            return;
        new PlayPassRewardMsg(index, isFree).Send();
        Refresh();
    }

    [Operation]
    public void OnBuyPaidClick()
    {
        if (mIsClose || !ConfirmSeason() || Pass.HasPaidTrack)
            return;
        if (!GameTableManager.GetData<ShopTable>(GameTableManager.Instance.ContentsConf?.attendanceId ?? 0, out var offer))
            return;

        if (GameAccountManager.IsLogout())
            LobbyShortcuts.IsLoginSceenMove();
        else if (!GameAccountManager.IsLogging())
            UINetworkErrorPopup.OpenNoConnection();
        else
            ShopWindows.CreateShopBuyPopup(offer, BuyPaidCallback);
    }

    [Operation]
    public void OnHelpClick() => UIGetMedalExplainPopup.ShowMedalExplainPopup();

    [Operation]
    public void OnClose()
    {
        UIEvent.Invoke<EventBattlePassBadge>();
        Close();
    }

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        mScrolll?.OnUpdateItem = OnScrollUpdateItem;
    }

    /// <summary>The text names no unit below minutes, so it is written once a minute.</summary>
    protected override void OnFrame()
    {
        long now = TimeManager.Instance.GetRealServerTimeLong;
        long minutes = now > 0 && now < seasonEnd ? (seasonEnd - now) / TimeSpan.SecondsPerMinute : NoTime;
        if (minutes == minutesShown)
            return;
        minutesShown = minutes;
        mRemainTime.SetText(minutes == NoTime ? "" : UIUtils.GetRemainTime(seasonEnd - now, oneLine: true));
    }

    [GallerySample]
    internal static void Sample()
    {
        if (GameTableManager.Instance.GetSeasonPlayPassTables(Pass.Season % 100) is [_, var second, ..])
        {
            Pass.AddPlayPassTicketItem(second.medalTotal + 4);
            Pass.AddPlayPassFree(second.index);
        }

        UIManager.Instance.OpenModalWindow<UIWindowBattlePass>();
    }

    /// <summary>Midnight before the next month, in the player's time zone.</summary>
    private static long EndOf(int season) => Calendar.ToUnix(new DateTime(season / 100, season % 100, 1).AddMonths(1)) - TimeManager.Instance.GetTimeGap;

    /// <summary>False when the month may have changed under the window, which then shows what holds now.</summary>
    private bool ConfirmSeason()
    {
        if (Pass.IsPlayPassSeason())
            return true;
        ShowSeason();
        return false;
    }

    private void ShowSeason()
    {
        Refresh();
        mScrolll?.SetFocusImmediate(mNextLevel - 1 - LevelsAbove, backwards: false);
    }

    private void Refresh()
    {
        SetSeasonInfo();
        SetLevelInfo();
        SetBuyPaidButton();
        mScrolll?.Refresh(isRestrictWithinBounds: true);
    }

    private void SetSeasonInfo()
    {
        Pass.PlayPassSeasonRefrsh();
        mTitle.SetText(GameTableManager.GetText(TitleText));
        mRemainTime.SetText("");
        minutesShown = NoTime;
        seasonEnd = Pass.IsPlayPassSeason() ? EndOf(Pass.Season) : 0;
        int month = Pass.Season % 100;
        if (month == mSeasonIndex)
            return;

        mSeasonIndex = month;
        mSesonPlayPassTable = GameTableManager.Instance.GetSeasonPlayPassTables(month) ?? [];
        mScrolll?.Init(mItemSize.X, mItemSize.Y, mSesonPlayPassTable.Count, forceItemSize: true);
    }

    private void SetLevelInfo()
    {
        long medals = Pass.Medals;
        int reached = GameTableManager.Instance.GetPlayPassLevel(mSeasonIndex, medals);
        mNextLevel = reached + 1;
        mPlayPassValue?.Node.Active = reached < mSesonPlayPassTable.Count;
        if (reached == mSesonPlayPassTable.Count)
        {
            mPlayPassLevel.SetText(reached > 0 ? GameTableManager.GetText(TextId.Full) : "");
            mLevelPersentSlider.SetValue(reached > 0 ? 1 : 0);
            return;
        }

        var next = mSesonPlayPassTable[reached];
        long won = medals - (next.medalTotal - next.medal);
        mPlayPassLevel.SetNumber(mNextLevel);
        mPlayPassValue.SetText($"{UIUtils.GetCountComma(won)}/{UIUtils.GetCountComma(next.medal)}");
        mLevelPersentSlider.SetValue((float)won / Math.Max(next.medal, 1));
    }

    private void SetBuyPaidButton()
    {
        bool isCurrent = Pass.IsPlayPassSeason();
        mNoSeason.SetActiveSelf(!isCurrent);
        mPaidBuyButtons.ElementAtOrDefault(0).SetActiveSelf(isCurrent && !Pass.HasPaidTrack);
        mPaidBuyButtons.ElementAtOrDefault(1).SetActiveSelf(isCurrent && Pass.HasPaidTrack);
    }

    private void OnScrollUpdateItem(int index, Node cell)
    {
        if (mSesonPlayPassTable.IsInOfRange(index))
            cell.Get<UIScrollItemBattlePass>()?.SetInfo(mSesonPlayPassTable[index], mNextLevel, index + 1, OnReciveItem, OnBuyPaidClick);
    }

    private void BuyPaidCallback()
    {
        Refresh();
        UIWindowToast.Show(TextId.Bought);
    }
}
