using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Account;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Lobby.Shop;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby;

public enum TopWidgetType { All, GoldAndDiamond }

/// <param name="mTopWidgetType">A 1 for each of gold, diamonds and hearts that is shown.</param>
public sealed record UIWindowTopWidgetData(TopWidgetType mType, int[]? mTopWidgetType) : IUIInfoData;

/// <summary>The goods bar floats over the top window. That window's row in widget_switch.csv chooses the goods that it shows.</summary>
public sealed class UIWindowTopWidget : UIBaseWindow
{
    private const int GoldSound = 101;

    /// <summary>The heart count that stands for a period of unlimited hearts.</summary>
    private const int Unlimited = int.MaxValue;

    public Label? mTime, mGold, mDiamond, mHeartCountLabel;
    public Node? mHeartIcon, mHeartPeriodIcon;
    public Node?[] mObjects = [];
    public Table? mTable;
    public UICustomBadgeButton? mGoldButton, mDiamondButton;

    private readonly List<Routine> mGoodsRoutinesList = [];
    private int mHeartCount = -1;
    private long mHeartTime = -1;
    private int[]? mTopWidgetType = new int[4];

    public override bool IgnoreBanner => true;

    private GoodsCounter GoldCounter => field ??= new(mGold, GoldSound);

    private GoodsCounter DiamondCounter => field ??= new(mDiamond);

    private static CachingManager Store => CachingManager.Instance;

    /// <summary>Opens the bar with these goods, or changes the one that is open.</summary>
    public static void CreateTopWidgetUI(int[]? switchData)
    {
        var data = new UIWindowTopWidgetData(TopWidgetType.All, switchData);
        if (UIManager.Instance.FindUIWindow<UIWindowTopWidget>(active: true) is { } bar)
            bar.SetInfo(data);
        else
            UIManager.Instance.OpenModalWindow<UIWindowTopWidget>(data);
    }

    public override void SetInfo(IUIInfoData? data)
    {
        if (data is UIWindowTopWidgetData goods)
            mTopWidgetType = goods.mTopWidgetType;
        SetAllBadge();
        RefreshGoods();
        UpdateLocalMode();
        base.SetInfo(data);
    }

    /// <summary>Shows the present amounts without counting.</summary>
    public void RefreshGoods()
    {
        StopCounting();
        RedrawHearts(null);
        GoldCounter.Show(Store.Purse.GetGoldCount());
        DiamondCounter.Show(Store.Purse.GetDiamondCount());
    }

    /// <summary>Shows the goods that were last asked for, and no others.</summary>
    public void UpdateLocalMode()
    {
        for (int i = 0; i < mObjects.Length; i++)
            mObjects[i].SetActiveSelf(mTopWidgetType?.ElementAtOrDefault(i) == 1);
        mTable?.Reposition();
    }

    public void SetAllBadge(IEvent? data = null)
    {
        mGoldButton?.SetAlarm(UIEvent.NormalShopFreeBadge);
        mDiamondButton?.SetAlarm(UIEvent.NormalShopFreeBadge);
    }

    [Operation]
    public void OnGoldClick() => ShopWindows.CreateShopUI();

    [Operation]
    public void OnDiamondClick() => ShopWindows.CreateShopUI();

    [Operation]
    public void OnLifeClick() => ShopWindows.CreateHeartShopUI();

    [GallerySample]
    internal static void Sample() => CreateTopWidgetUI([1, 1, 1]);

    protected override void OnCreate()
    {
        base.OnCreate();
        this.ListenUntilDestroyed<EventGoodsChange>(OnGoodsChange);
        this.ListenUntilDestroyed<FreeItemGoldBadge>(SetAllBadge);
        this.ListenUntilDestroyed<EventLangueChange>(RedrawHearts);
    }

    protected override void OnFrame() => RefreshHeartText();

    /// <summary>The countdown only shows time, so nothing waits for its frames.</summary>
    protected override double DueIn => double.PositiveInfinity;

    private void OnGoodsChange(IEvent? data)
    {
        if (!Node.Shown)
            return;

        if (!GameAccountManager.IsLogging())
        {
            RefreshGoods();
            return;
        }

        StopCounting();
        RefreshHeartText();
        mGoodsRoutinesList.Add(Start(GoldCounter.CountTo(Store.Purse.GetGoldCount())));
        mGoodsRoutinesList.Add(Start(DiamondCounter.CountTo(Store.Purse.GetDiamondCount())));
    }

    private void StopCounting()
    {
        foreach (var routine in mGoodsRoutinesList)
            routine.Stop();
        mGoodsRoutinesList.Clear();
    }

    private void RedrawHearts(IEvent? data)
    {
        mHeartTime = -1;
        RefreshHeartText();
    }

    /// <summary>Runs in every frame, and makes a text only when it changes.</summary>
    private void RefreshHeartText()
    {
        if (GameTableManager.Instance.ContentsConf is null)
            return;

        var hearts = Store.Hearts;
        hearts.UpdateHeartTime();
        bool isUnlimited = hearts.IsUseHeartPeriod();
        int count = isUnlimited ? Unlimited : hearts.GetTotalHeartCount();
        long seconds = isUnlimited ? hearts.GetHeartPeriodTime() - TimeManager.Instance.GetCurrentServerTimeLong : hearts.GetHeartUpdateRemainTime();
        if (count == mHeartCount && seconds == mHeartTime)
            return;

        mHeartCount = count;
        mHeartTime = seconds;
        mHeartPeriodIcon.SetActiveSelf(isUnlimited);
        mHeartIcon.SetActiveSelf(!isUnlimited);
        mHeartCountLabel.SetActiveSelf(!isUnlimited);
        if (isUnlimited)
        {
            mTime.SetText(UIUtils.GetTimeStringAuto(seconds));
            return;
        }

        mHeartCountLabel.SetText(UIUtils.GetCountComma(count));
        mTime.SetText(seconds > 0 ? UIUtils.GetTimeString(seconds, TimeStringType.LongTimePattern2) : GameTableManager.GetText(TextId.Full));
    }
}
