using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

public enum DialogButtonClickType { None = -1, Cancel, Confirm }

/// <summary>
/// Says something and has one button. It tells its opener how it was left once it is gone. "System" messages stand above everything
/// and outlive their scene; "base" ones are ordinary notices.
/// </summary>
public sealed class UIWindowDialogCommon : UIBaseWindow
{
    private const float LowCard = 554, HighCard = 680;

    public Label? mTitle, mDescription, mSubDescription, mButtonText;

    public Widget? mCard;

    /// <summary>Confetti, and stars in the title's place.</summary>
    public Node?[] mCheer = [];

    private Action<DialogButtonClickType>? mCallBack;
    private bool mDontCloseConfirm, mDontCloseCancel, ignoresBackKey;
    private DialogButtonClickType mClickButtonType = DialogButtonClickType.Cancel;

    /// <summary>It shows the usual network error, of which one is enough.</summary>
    public bool IsResendPopup => mDescription?.Text == GameTableManager.GetText(TextId.NetworkError);

    /// <summary>Null when it can't be opened.</summary>
    public static UIWindowDialogCommon? Open(string description, string subDescriptionString, int title, int buttonText,
        Action<DialogButtonClickType>? callBack, SortingLayerType layerType, LayerInOrderType orderType)
    {
        if (UIManager.Instance.OpenModelessWindow<UIWindowDialogCommon>(param: null, layerType, orderType) is not { } dialog)
            return null;

        dialog.SetMessage(title, description);
        dialog.SubDescription(subDescriptionString);
        dialog.SetButtonText(buttonText);
        dialog.SetCallBack(callBack);
        dialog.SetDontClose(isDontCloseConfirm: false, isDontCloseCancel: false);
        dialog.ignoresBackKey = false;
        dialog.Cheer(false);
        return dialog;
    }

    public static UIWindowDialogCommon? SystemMessageOpen(int description, Action<DialogButtonClickType>? callBack) =>
        SystemMessageOpen(description, TextId.Notice, TextId.Confirm, callBack);

    public static UIWindowDialogCommon? SystemMessageOpen(string description, Action<DialogButtonClickType>? callBack) =>
        SystemMessageOpen(description, TextId.Notice, TextId.Confirm, callBack);

    public static UIWindowDialogCommon? SystemMessageOpen(int description, int title, int buttonText, Action<DialogButtonClickType>? callBack) =>
        SystemMessageOpen(GameTableManager.GetText(description), title, buttonText, callBack);

    public static UIWindowDialogCommon? SystemMessageOpen(string description, int title, int buttonText, Action<DialogButtonClickType>? callBack) =>
        Open(description, "", title, buttonText, callBack, SortingLayerType.Top, LayerInOrderType.Front);

    public static UIWindowDialogCommon? BaseOpen(int description, Action<DialogButtonClickType>? callBack) =>
        BaseOpen(GameTableManager.GetText(description), "", callBack);

    public static UIWindowDialogCommon? BaseOpen(int description, int subDescriptionString, Action<DialogButtonClickType>? callBack) =>
        BaseOpen(GameTableManager.GetText(description), GameTableManager.GetText(subDescriptionString), callBack);

    public static UIWindowDialogCommon? BaseOpen(string description, Action<DialogButtonClickType>? callBack) =>
        BaseOpen(description, "", callBack);

    public static UIWindowDialogCommon? BaseOpen(string description, string subDescriptionString, Action<DialogButtonClickType>? callBack) =>
        Open(description, subDescriptionString, TextId.Notice, TextId.Confirm, callBack, SortingLayerType.Middle, LayerInOrderType.Default);

    public void SetMessage(int title, string decription)
    {
        mTitle.SetText(GameTableManager.GetText(title));
        mDescription.SetText(decription);
    }

    /// <summary>A second text below the main one; hidden when it is empty.</summary>
    public void SubDescription(string text)
    {
        if (mSubDescription is null)
            return;

        mSubDescription.Text = text;
        mSubDescription.Node.Active = text.Length > 0;
        mSubDescription.Node.GetAbove<Table>()?.Reposition();
        mCard?.Height = text.Length > 0 ? HighCard : LowCard;
    }

    public void SetButtonText(int id) => mButtonText.SetText(GameTableManager.GetText(id));

    /// <summary>For the greatest news.</summary>
    public void Cheer(bool cheers)
    {
        foreach (var part in mCheer)
            part.SetActiveSelf(cheers);
        mTitle.SetActiveSelf(!cheers);
    }

    public void SetCallBack(Action<DialogButtonClickType>? callBack) => mCallBack = callBack;

    /// <summary>Lets a button only report, and the dialog stay. The back key closes it all the same.</summary>
    public void SetDontClose(bool isDontCloseConfirm, bool isDontCloseCancel) =>
        (mDontCloseConfirm, mDontCloseCancel) = (isDontCloseConfirm, isDontCloseCancel);

    /// <summary>For a question that comes up among windows which people close with the back key, and whose "no" would cost them something.</summary>
    public void IgnoreBackKey() => ignoresBackKey = true;

    [Operation]
    public void OnConfirmClick() => Answer(DialogButtonClickType.Confirm, mDontCloseConfirm);

    [Operation]
    public void OnClose() => Answer(DialogButtonClickType.Cancel, mDontCloseCancel);

    public override bool OnKeyEscapeExcute()
    {
        if (!ignoresBackKey)
            Answer(DialogButtonClickType.Cancel, stays: false);
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    public override void InActive()
    {
        base.InActive();
        OnCallBack();
    }

    private void Answer(DialogButtonClickType answer, bool stays)
    {
        if (mIsClose)
            return;

        mClickButtonType = answer;
        if (stays)
            OnCallBack();
        else
            Close();
    }

    private void OnCallBack()
    {
        var answer = mClickButtonType;
        mClickButtonType = DialogButtonClickType.None;
        mCallBack?.Invoke(answer);
    }

    [GallerySample]
    internal static void Sample() => BaseOpen(description: TextId.QuitQuestion, callBack: null);

    [GallerySample("long")]
    internal static void LongSample() => BaseOpen(description: TextId.OfflineReminder, subDescriptionString: TextId.LowStorage, callBack: null);

    [GallerySample("cheer", Seconds = 2)]
    internal static void CheeringSample() => BaseOpen(TextId.ChallengeOpen, TextId.ChallengeRules, callBack: null)?.Cheer(true);
}
