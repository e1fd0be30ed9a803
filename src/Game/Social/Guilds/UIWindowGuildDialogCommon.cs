/*
 * Puts a question or message before the player and reports the button to a callback. Each way of
 * opening ends in the first Open, which sets text, callback and closing behaviour anew each time.
 * Confirm and cancel both go through Report, which by default uses up the callback, so one opening
 * gives one answer. SetDontClose changes that: the callback is kept and the dialog stays.
 */
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Social.Guilds;

/// <summary>Asks before a step that can't be taken back, such as leaving a guild.</summary>
public sealed class UIWindowGuildDialogCommon : UIBasePopup
{
    public Label? mDescription;

    private Action<DialogButtonClickType>? mCallBack;
    private bool mDontClose;

    /// <summary>
    /// Judged by the text on show, since no flag is kept. SetMessage can therefore change the
    /// result.
    /// </summary>
    public bool IsResendPopup => mDescription?.Text == GameTableManager.GetText(TextId.NetworkError);

    public static UIWindowGuildDialogCommon? Open(string text, Action<DialogButtonClickType>? callBack,
        SortingLayerType layer = SortingLayerType.None, LayerInOrderType order = LayerInOrderType.None)
    {
        if (UIManager.Instance.OpenModelessWindow<UIWindowGuildDialogCommon>(param: null, layer, order) is not { } dialog)
            return null;

        dialog.SetMessage(text);
        dialog.SetCallBack(callBack);
        // A caller who wants the dialog to stay must call SetDontClose after Open, because this
        // line resets it.
        dialog.SetDontClose(false);
        // Only dialogs on the top layer are told to be destroyed on closing.
        dialog.SetCloseDestory(layer == SortingLayerType.Top);
        return dialog;
    }

    public static UIWindowGuildDialogCommon? Open(int text, Action<DialogButtonClickType>? callBack,
        SortingLayerType layer = SortingLayerType.None, LayerInOrderType order = LayerInOrderType.None) =>
        Open(GameTableManager.GetText(text), callBack, layer, order);

    public static UIWindowGuildDialogCommon? SystemMessageOpen(string text, Action<DialogButtonClickType>? callBack) =>
        Open(text, callBack, SortingLayerType.Top, LayerInOrderType.Front);

    /// <summary>The game doesn't use it yet.</summary>
    public static UIWindowGuildDialogCommon? SystemMessageOpen(int text, Action<DialogButtonClickType>? callBack) =>
        SystemMessageOpen(GameTableManager.GetText(text), callBack);

    /// <summary>
    /// Any answer but Confirm is dropped, so cancelling has no effect beyond closing.
    /// </summary>
    public static void Ask(int question, Action confirmed) => Open(question, answer =>
    {
        if (answer == DialogButtonClickType.Confirm)
            confirmed();
    });

    public void SetMessage(string text) => mDescription.SetText(text);

    public void SetCallBack(Action<DialogButtonClickType>? callBack) => mCallBack = callBack;

    public void SetCloseDestory(bool destroy) => mCloseDestory = destroy;

    /// <summary>Lets the buttons only report, and the dialog stay.</summary>
    public void SetDontClose(bool dontClose) => mDontClose = dontClose;

    /// <summary>The button runs <see cref="OnClose"/> next, which then finds no callback left to call.</summary>
    [Operation]
    public void OnConfirmClick() => Report(DialogButtonClickType.Confirm);

    [Operation]
    public void OnClose()
    {
        Report(DialogButtonClickType.Cancel);
        if (!mDontClose)
            Close();
    }

    /// <summary>
    /// Closing by this way also counts as Cancel, so the callback still gets its answer.
    /// </summary>
    public override void ClosePopup() => OnClose();

    /// <summary>
    /// The callback is taken out of the field before it is called. After Confirm, the Cancel that
    /// OnClose reports finds null and is not heard.
    /// </summary>
    private void Report(DialogButtonClickType answer) => (mDontClose ? mCallBack : Once.Take(ref mCallBack))?.Invoke(answer);

    [GallerySample]
    internal static void Sample() => Open(TextId.AskToExpel, callBack: null);
}
