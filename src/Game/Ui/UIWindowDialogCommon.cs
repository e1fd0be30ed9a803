namespace Brambello.Game.Ui;

public enum DialogButtonClickType { None = -1, Cancel, Confirm }

/// <summary>Says something and has one button.</summary>
public sealed class UIWindowDialogCommon : UIBaseWindow
{
    /// <summary>Above everything else; null when it can't be opened.</summary>
    public static UIWindowDialogCommon? SystemMessageOpen(int description, int title, int buttonText, Action<DialogButtonClickType>? callBack) =>
        UIManager.Instance.OpenModelessWindow<UIWindowDialogCommon>(null, SortingLayerType.Top, LayerInOrderType.Front);
}
