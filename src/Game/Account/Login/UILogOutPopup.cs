/*
 * Runs a stored action when the player confirms, then closes; the action is taken out of its field
 * first, so a second click can't repeat it, and closing without confirming doesn't run it.
 */
using Brambello.Engine.Templates;
using Brambello.Game.Core;
using Brambello.Game.Ui;

namespace Brambello.Game.Account.Login;

/// <summary>Asks before logging out. The game doesn't use it yet.</summary>
[GallerySample]
public sealed class UILogOutPopup : UIBasePopup
{
    private Action? mLogOutCallBack;

    public static void Open(Action? callback) => UIManager.Instance.OpenModelessWindow<UILogOutPopup>()?.SetLogOutCallBack(callback);

    public void SetLogOutCallBack(Action? callback) => mLogOutCallBack = callback;

    [Operation]
    public void OnConfirmClick()
    {
        Once.Take(ref mLogOutCallBack)?.Invoke();
        Close();
    }
}
