using Brambello.Engine.Widgets;
using Brambello.Game.Lobby.Shop.Cells;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Lobby.Shop;

/// <summary>Offers the beginner's package, and shows how long it still does.</summary>
public sealed class UIWindowShopBeginnerPackage : UIWindowShopBase
{
    public UIScrollItemLimtiTimeShop? mItemHelper;
    public Label? mRemainTime;

    private long? shownSeconds;

    private static BeginnerPackage Offer => CachingManager.Instance.BeginnerPackage;

    public override void SetInfo(IUIInfoData? data)
    {
        Offer.SettingBeginnerPackagePopupData();
        base.SetInfo(data);
        Refresh();
        shownSeconds = null;
        ShowTime();
    }

    public override void ShopBuySuccessCallBack() => Refresh();

    public override void Refresh()
    {
        int index = GameTableManager.Instance.ContentsConf?.beginnerPackageIndex ?? 0;
        if (GameTableManager.GetNullableData<ShopTable>(index) is { } row)
            mItemHelper?.SetInfo(row, OnBuytem, refresh: null);
    }

    public override void Close()
    {
        UIEvent.Invoke<EventBeginnerPackage>();
        base.Close();
    }

    protected override void OnFrame() => ShowTime();

    private void ShowTime()
    {
        long seconds = Offer.GetBeginnerRemainTime();
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        mRemainTime.SetText(UIUtils.GetRemainTime(seconds, oneLine: true));
    }

    [GallerySample]
    internal static void Sample()
    {
        CachingManager.Instance.Stages.SetFinalStage(GameTableManager.Instance.ContentsConf?.beginnerPackageStart ?? 0);
        Offer.SettingBeginnerPackage();
        UIManager.Instance.OpenModalWindow<UIWindowShopBeginnerPackage>();
    }
}
