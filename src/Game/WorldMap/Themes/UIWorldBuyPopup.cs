/*
 * Holds the sorted list of themes and a position in it. SetInfo picks the starting position, the
 * paging buttons move it, and both end in RerfrshInfo, which takes the row at that position and
 * redraws the window from it. Buying sends a WorldBuyMsg for the row on show; only when that
 * succeeds do the lobby event and the caller's callback follow. While the window is enabled, a
 * change of goods redraws the price alone.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.WorldMap.Themes;

/// <summary>Pages through all themes, says what each takes, and sells the one that is due.</summary>
public sealed class UIWorldBuyPopup : UIBasePopup
{
    private const int ClearStage = 1022049;
    /// <summary>
    /// Positions in mExplainGroup for the first pair and in mButtonGroup for the second, so the
    /// nodes there must keep this order.
    /// </summary>
    private const int Owned = 0, NotOwned = 1, WithoutBuying = 0, WithBuying = 1;

    public Widget? mWorld;
    public Label? mTitle;
    public ThemeBuyCondition? mThemeLimitCondition, mStageLimitCondition;
    public GridLayout? mBuysGroupGrid, mLockGrid;
    public Node? mConditionGroup;
    public ThemeBuyGoods? mNeedGoods;

    /// <summary>What is shown for a theme that is owned, and for one that isn't.</summary>
    public Node?[] mExplainGroup = [];

    /// <summary>The row of buttons without the buy button, and the one with it.</summary>
    public Node?[] mButtonGroup = [];

    /// <summary>
    /// True only for a theme that isn't owned and whose theme and stage conditions are both met.
    /// ShowButtonGroup reads it, so GetThemeBuyButtonGroup has to run first.
    /// </summary>
    private bool mIsBuy;
    private int mSelectIndex;
    private Action<int>? mBuyCallBack;
    private List<WorldTable> mThemeList = [];
    /// <summary>
    /// Null when the list of themes is empty, so its users check it.
    /// </summary>
    private WorldTable? mTable;

    private static CachingManager Store => CachingManager.Instance;

    /// <param name="buyCallBack">Gets the theme that was bought: after paging that is another than this one.</param>
    public void SetInfo(int theme, Action<int>? buyCallBack)
    {
        mBuyCallBack = buyCallBack;
        mThemeList = GameTableManager.Instance.GetSortWorldTables() ?? [];
        // FindIndex gives -1 for a theme that isn't in the list, which becomes 0, the first one.
        mSelectIndex = Math.Max(0, mThemeList.FindIndex(row => row.index == theme));
        RerfrshInfo();
    }

    public void RerfrshInfo()
    {
        SetThemeTalbe();
        SetThemeBaseInfo();
        mExplainGroup.ShowGroupArrayObject(GetThemeBuyButtonGroup());
        ShowButtonGroup();
        mLockGrid?.Reposition();
        mBuysGroupGrid?.Reposition();
    }

    [Operation]
    public void OnNextClick() => Page(1);

    [Operation]
    public void OnPreviousClick() => Page(-1);

    [Operation]
    public void OnBuyClick()
    {
        if (mTable is not { } theme)
        {
            UIWindowToast.Show("구매에 실패 했습니다.");
            return;
        }

        // After a refusal the callback stays in its field, so the player can press again once the
        // goods are there.
        if (!new WorldBuyMsg(theme.index).Send())
            return;
        UIEvent.Invoke<EventLobbyWorldRefrsh>();
        // The index comes from the local taken before the send, so a listener that redraws the
        // window in between can't change what the callback gets.
        Once.Take(ref mBuyCallBack)?.Invoke(theme.index);
    }

    [Operation]
    public void OnClose() => Close();

    public override void InActive()
    {
        UIEvent.Invoke<UIWriteCacingEvent>();
        base.InActive();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<EventGoodsChange>(OnGoodsChange);
    }

    /// <summary>The player may come back from the shop with the gold that was missing.</summary>
    private void OnGoodsChange(IEvent? _)
    {
        // Neither the conditions nor the buttons depend on goods, so drawing the price again is
        // enough.
        if (mTable is { } theme && !Store.Worlds.IsHaveWorld(theme.index))
            SetThemeBuyGoods(theme);
    }

    private void Page(int by)
    {
        // This also keeps an empty list away from the remainder below, which would divide by zero.
        if (mThemeList.Count < 2)
            return;
        // Adding the count keeps the step back from going negative: with 5 themes, 0 back gives (0
        // - 1 + 5) % 5 = 4, and 4 forward gives 10 % 5 = 0.
        mSelectIndex = (mSelectIndex + by + mThemeList.Count) % mThemeList.Count;
        RerfrshInfo();
    }

    private void SetThemeTalbe() => mTable = mSelectIndex < mThemeList.Count ? mThemeList[mSelectIndex] : null;

    private void SetThemeBaseInfo()
    {
        if (mTable is not { } theme)
            return;
        mWorld.SetSprite(theme.icon);
        mTitle.SetText(GameTableManager.GetText(theme.name));
    }

    private int GetThemeBuyButtonGroup()
    {
        // Cleared first, because an owned theme returns before the conditions are looked at and
        // would otherwise keep the buy button of the theme shown before it.
        mIsBuy = false;
        if (mTable is not { } theme)
            return Owned;

        SetThemeBuyGoods(theme);
        if (Store.Worlds.IsHaveWorld(theme.index))
            return Owned;
        SetThemeBuyCondition(theme);
        return NotOwned;
    }

    private void ShowButtonGroup() => mButtonGroup.ShowGroupArrayObject(mIsBuy ? WithBuying : WithoutBuying);

    private void SetThemeBuyCondition(WorldTable theme)
    {
        // A themeLimit without a row in the table counts as no condition.
        bool needsTheme = GameTableManager.GetData<WorldTable>(theme.themeLimit, out var before), needsStage = theme.stageLimit != 0;
        bool hasTheme = !needsTheme || Store.Worlds.IsComplete(before.index);
        // The limit itself must be cleared: for a limit of 100, a best of 100 passes and 99
        // doesn't.
        bool hasStage = Store.Stages.GetBestClearStageNormal() >= theme.stageLimit;
        string stage = UIUtils.GetCountComma(GameTableManager.ConvertStageNum(theme.stageLimit));
        mConditionGroup.SetActiveSelf(needsTheme || needsStage);
        mThemeLimitCondition?.Show(needsTheme ? UIUtils.StringFormat(TextId.ThemeComplete, GameTableManager.GetText(before.name)) : null, hasTheme);
        mStageLimitCondition?.Show(needsStage ? UIUtils.StringFormat(ClearStage, stage) : null, hasStage);
        mIsBuy = hasTheme && hasStage;
    }

    /// <summary>The price doesn't keep the buy button away: pressing it leads to the shop.</summary>
    private void SetThemeBuyGoods(WorldTable theme) => mNeedGoods?.Show(theme.price, Store.Items.IsUseItem(theme.moneyType, theme.price));

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIWorldBuyPopup>()?.SetInfo(320000, buyCallBack: null);

    [GallerySample("owned")]
    internal static void OwnedSample() => UIManager.Instance.OpenModalWindow<UIWorldBuyPopup>()?.SetInfo(310000, buyCallBack: null);
}
