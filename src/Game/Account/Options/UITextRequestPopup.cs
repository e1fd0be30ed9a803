using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Options;

/// <summary>Has the player type one line, and sends it to the server.</summary>
public abstract class UITextRequestPopup : UIBasePopup
{
    public TextInput mInput = null!;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mInput.Value = "";
        mInput.HasFocus = true;
    }

    /// <summary>The enter key stands for the button, and the player can type on after a refusal.</summary>
    [Operation]
    public void OnSubmit()
    {
        SoundManager.Instance.PlaySound(SoundManager.mButtonClickSound);
        mInput.HasFocus = true;
        OnConfirm();
    }

    [Operation]
    public void OnConfirm()
    {
        // The busy cover stops the pointer, but not the enter key.
        if (!mIsClose && !UIIndicator.IsIndicate())
            Confirm(mInput.Value);
    }

    protected abstract void Confirm(string text);

    /// <summary>Tells the player when there is no session, which can be lost while the popup is open, or when nothing is typed.</summary>
    protected static bool CanSend(string text, int emptyToast)
    {
        if (!WebManager.IsConnectServer() || !GameAccountManager.IsLogging())
            UINetworkErrorPopup.OpenNoConnection();
        else if (text.Length == 0)
            UIWindowToast.Show(emptyToast);
        else
            return true;
        return false;
    }
}
