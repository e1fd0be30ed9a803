namespace Brambello.Game.Ui;

/// <summary>Says what went wrong with the connection.</summary>
public sealed class UINetworkErrorPopup : UIBaseWindow
{
    /// <summary>Null when one is shown already.</summary>
    public static UINetworkErrorPopup? OpenModal(int title, int descripition, int buttonName, Action? callBack) =>
        UIManager.Instance.FindUIWindow<UINetworkErrorPopup>(true) is null ? Open(title, descripition, buttonName, callBack, -1) : null;

    public static UINetworkErrorPopup? Open(int title, int descripition, int buttonName, Action? callBack, int errNum) =>
        UIManager.Instance.OpenModalWindow<UINetworkErrorPopup>();
}
