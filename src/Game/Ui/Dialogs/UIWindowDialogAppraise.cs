using Brambello.Engine.Scenes;
using Brambello.Game.Core;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>Asks whether the player likes the game.</summary>
[GallerySample]
public class UIWindowDialogAppraise : UIQuestionDialog
{
    public static void Open(Action<DialogButtonClickType>? callBack) =>
        UIManager.Instance.OpenModalWindow<UIWindowDialogAppraise>()?.mCallBack = callBack;

    /// <summary>The back key notes that the player doesn't want to be asked again; only a button closes the dialog.</summary>
    public override bool OnKeyEscapeExcute()
    {
        LocalPrefs.SetIntFromKey(LocalPrefs.PREFS_SETTING_APPRAISE, 1);
        return true;
    }
}

/// <summary>Asks for a review, or for what could be better.</summary>
[GallerySample]
public sealed class UIWindowDialogReview : UIWindowDialogAppraise
{
    /// <summary>One object for each of the two requests.</summary>
    public Node?[] mViewObject = [];

    public static void Open(int index, Action<DialogButtonClickType>? callBack)
    {
        if (UIManager.Instance.OpenModalWindow<UIWindowDialogReview>() is not { } dialog)
            return;
        dialog.mViewObject.ShowGroupArrayObject(index);
        dialog.mCallBack = callBack;
    }

    [GallerySample("advice")]
    internal static void SampleAdvice() => Open(1, callBack: null);
}
