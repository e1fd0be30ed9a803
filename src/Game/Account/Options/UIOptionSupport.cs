using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Device;
using Brambello.Game.Ui.Rewards;

namespace Brambello.Game.Account.Options;

/// <summary>The page of inquiries, coupons and legal texts.</summary>
public sealed class UIOptionSupport : UIOptionPageBase
{
    /// <summary>The texts that hold the pages' addresses.</summary>
    private const int Terms = 100000122, Privacy = 100000123, Rules = 1000124, MoneyLaw = 1000128, CommerceLaw = 1000129, Currency = 1000130;

    public Node? mCoupon, mBtnManage, mBtnMoneyLaw, mBtnSpecificCommerce, mBtnServiceCurrency;
    public GridLayout? mGrid;

    [Operation]
    public void OnServiceCenter() => UIManager.Instance.OpenModalWindow<UIServiceCenterPopup>();

    [Operation]
    public void OnSocialPage() => WebPages.Open(Run.Get<GameConfiguration>()?.mSocialURL);

    [Operation]
    public void OnCoupon() => WithSession(static () => UIManager.Instance.OpenModalWindow<UICouponPopup>());

    [Operation]
    public void OnAssetInfo()
    {
        var diamonds = CachingManager.Instance.Purse.GetCopyDiamondData();
        UIManager.Instance.OpenModalWindow<UIAssetInfoPopup>()?.SetAssetInfo(diamonds.diamond, diamonds.paidDia);
    }

    [Operation]
    public void OnTerms() => OpenPage(Terms);

    [Operation]
    public void OnPolicy() => OpenPage(Privacy);

    [Operation]
    public void OnManagePolicy() => OpenPage(Rules);

    [Operation]
    public void OnMoneyLaw() => OpenPage(MoneyLaw);

    [Operation]
    public void OnSpecificCommerceLaw() => OpenPage(CommerceLaw);

    [Operation]
    public void OnServiceCurrency() => OpenPage(Currency);

    protected override void Refresh()
    {
        bool inJapan = AccountTerms.GetCountryCode() == "jp";
        mBtnManage.SetActiveSelf(!inJapan);
        mBtnMoneyLaw.SetActiveSelf(inJapan);
        mBtnSpecificCommerce.SetActiveSelf(inJapan);
        mBtnServiceCurrency.SetActiveSelf(inJapan);
        mGrid?.Reposition();
    }

    private static void OpenPage(int address) => UIWebviewWindow.OpenWebView(GameTableManager.GetText(address));
}
