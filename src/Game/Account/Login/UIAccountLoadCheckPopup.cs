/*
 * Holds back an action until the player has typed a given word. SetInfo loads the word from the
 * text table and empties the input, OnChange tidies what is typed, and UpdateButtons swaps the two
 * buttons as soon as the input matches. OnLoadClick, reached by the button or the Enter key, then
 * runs the action stored by Open and closes the popup.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Account.Login;

/// <summary>Has the player type a word before another account takes the place of the game on this device.</summary>
[GallerySample]
public sealed class UIAccountLoadCheckPopup : UIBasePopup
{
    private const int ConfirmWord = 100000160;

    public Button? mBtnLoad;

    /// <summary>The button as it looks before the word is typed.</summary>
    public Node? mDisalbeButton;
    public TextInput mInput = null!;

    private string mStrConfirm = "", mPreInputStr = "";
    private Action? mSuccessCallBack;

    /// <summary>
    /// The comparison is exact, so a word that is not in upper case in the text table could not be
    /// matched by typing: OnChange passes on "load " as "LOAD".
    /// </summary>
    private bool IsTyped => mInput.Value == mStrConfirm;

    public static void Open(Action? successCallback) => UIManager.Instance.OpenModelessWindow<UIAccountLoadCheckPopup>()?.SetSwitchButtonOS(successCallback);

    public void SetSwitchButtonOS(Action? successCallback) => mSuccessCallBack = successCallback;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mStrConfirm = GameTableManager.GetText(ConfirmWord);
        mInput.Value = "";
        mInput.HasFocus = true;
        UpdateButtons();
    }

    [Operation]
    public void OnChange(string text)
    {
        mInput.Accept(text.ToUpperInvariant().Trim(), ref mPreInputStr);
        UpdateButtons();
        if (SceneWorld.Input.WentDown(Key.Enter))
            OnLoadClick();
    }

    [Operation]
    public void UpdateButtons()
    {
        mBtnLoad.SetActiveSelf(IsTyped);
        mDisalbeButton.SetActiveSelf(!IsTyped);
    }

    [Operation]
    public void OnLoadClick()
    {
        // The word is checked here too, as Enter leads here whichever button is in view.
        if (mIsClose || !IsTyped)
            return;
        Once.Take(ref mSuccessCallBack)?.Invoke();
        Close();
    }
}
