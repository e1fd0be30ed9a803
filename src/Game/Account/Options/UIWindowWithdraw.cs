using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Account.Options;

/// <summary>Deletes the account, once the player has typed a word.</summary>
[GallerySample]
public sealed class UIWindowWithdraw : UIBasePopup
{
    private const int ConfirmWord = 1000160;

    /// <summary>The button as it looks before the word is typed, and after.</summary>
    public Node[] mBtnDrop = [];
    public TextInput mInput = null!;

    private string mStrConfirm = "";

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mStrConfirm = GameTableManager.GetText(ConfirmWord);
        mInput.Value = "";
        mInput.HasFocus = true;
        OnCheckInput();
    }

    [Operation]
    public void OnCheckInput() => mBtnDrop.ShowGroupArrayObject(mInput.Value == mStrConfirm ? 1 : 0);

    [Operation]
    public void OnWithdrawClick()
    {
        if (GameAccountManager.IsLogging())
            WebManager.Instance.RequestUserWithDraw(callback: null);
        else
            UINetworkErrorPopup.OpenNoConnection();
    }
}
