using Brambello.Engine.Templates;
using Brambello.Game.Core;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>A fixed question. The first answer is reported and closes it; the back key cancels.</summary>
public abstract class UIQuestionDialog : UIBaseWindow
{
    protected Action<DialogButtonClickType>? mCallBack;

    [Operation]
    public void OnConfirmClick() => Answer(DialogButtonClickType.Confirm);

    [Operation]
    public void OnClose() => Answer(DialogButtonClickType.Cancel);

    public override bool OnKeyEscapeExcute()
    {
        OnClose();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;

    /// <summary>Runs after the opener's callback has got the answer.</summary>
    protected virtual void OnAnswered() { }

    private void Answer(DialogButtonClickType answer)
    {
        if (mIsClose)
            return;

        var report = Once.Take(ref mCallBack);
        Close();
        report?.Invoke(answer);
        OnAnswered();
    }
}
