using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>A question with two answers. It reports 1 for yes and 0 for no once it is gone.</summary>
public sealed class UICommonPopupTwoButton : UIBaseWindow
{
    public const int Yes = 1, No = 0, Unanswered = -1;

    public Label? mTitle, mDescription, mYesButtonText, mNoButtonText;
    public Button? mYesButton, mNoButton;

    private Action<int>? mCallBack;

    /// <summary>Whether the buttons have exchanged their looks and places.</summary>
    private bool isNoGreen;
    private int mClickButtonIndex = No;

    /// <summary>Takes four text ids. Null when it can't be opened.</summary>
    /// <param name="noGoesOn">The green button on the right is the one that goes on. Usually that is "yes".</param>
    public static UICommonPopupTwoButton? Open(int title, int description, int yseButtonText, int noButtonText, Action<int>? callBack,
        bool noGoesOn = false)
    {
        if (UIManager.Instance.OpenModelessWindow<UICommonPopupTwoButton>() is not { } popup)
            return null;

        popup.mTitle.SetText(GameTableManager.GetText(title));
        popup.mDescription.SetText(GameTableManager.GetText(description));
        popup.mYesButtonText.SetText(GameTableManager.GetText(yseButtonText));
        popup.mNoButtonText.SetText(GameTableManager.GetText(noButtonText));
        popup.mCallBack = callBack;
        if (popup.isNoGreen != noGoesOn)
            popup.ExchangeButtons();
        return popup;
    }

    [Operation]
    public void OnYesClick() => Answer(Yes);

    [Operation]
    public void OnNoClick() => Answer(No);

    public override bool OnKeyEscapeExcute()
    {
        OnNoClick();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>It reports while it is still shown, so that a next question gets a popup of its own.</summary>
    public override void InActive()
    {
        Once.Take(ref mCallBack)?.Invoke(mClickButtonIndex);
        mClickButtonIndex = Unanswered;
        base.InActive();
    }

    private void ExchangeButtons()
    {
        if (mYesButton is not { } yes || mNoButton is not { } no || mYesButtonText is not { } yesText || mNoButtonText is not { } noText)
            return;

        isNoGreen = !isNoGreen;
        (yes.Node.LocalPosition, no.Node.LocalPosition) = (no.Node.LocalPosition, yes.Node.LocalPosition);
        (yes.NormalSprite, no.NormalSprite) = (no.NormalSprite, yes.NormalSprite);
        (yesText.EffectColor, noText.EffectColor) = (noText.EffectColor, yesText.EffectColor);
    }

    private void Answer(int button)
    {
        if (mIsClose)
            return;
        mClickButtonIndex = button;
        Close();
    }

    [GallerySample]
    internal static void Sample() => Open(TextId.NoConnection, TextId.RetryQuestion, TextId.Retry, TextId.No, callBack: null);
}
