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

    private Action<int>? mCallBack;
    private int mClickButtonIndex = No;

    /// <summary>Takes four text ids. Null when it can't be opened.</summary>
    public static UICommonPopupTwoButton? Open(int title, int description, int yseButtonText, int noButtonText, Action<int>? callBack)
    {
        if (UIManager.Instance.OpenModelessWindow<UICommonPopupTwoButton>() is not { } popup)
            return null;

        popup.mTitle.SetText(GameTableManager.GetText(title));
        popup.mDescription.SetText(GameTableManager.GetText(description));
        popup.mYesButtonText.SetText(GameTableManager.GetText(yseButtonText));
        popup.mNoButtonText.SetText(GameTableManager.GetText(noButtonText));
        popup.mCallBack = callBack;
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
