/*
 * Shows a player's diamonds split into free and bought ones; the caller passes both numbers in.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>Tells the diamonds that the player earned from those that were bought.</summary>
public sealed class UIAssetInfoPopup : UIBasePopup
{
    public Label? mFreeDiamondCount, mPaidDiamondCount;

    public void SetAssetInfo(long diamond, long PaidDiamond)
    {
        // The first number is the total and includes the bought ones: 1250 and 200 show as 1050
        // free and 200 paid.
        mFreeDiamondCount.SetNumber(diamond - PaidDiamond);
        mPaidDiamondCount.SetNumber(PaidDiamond);
    }

    [Operation]
    public void OnClose() => Close();

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIAssetInfoPopup>()?.SetAssetInfo(1250, 200);
}
