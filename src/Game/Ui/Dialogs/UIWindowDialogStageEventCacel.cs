using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>Warns that leaving the stage loses what it has brought for a live event.</summary>
public sealed class UIWindowDialogStageEventCacel : UIQuestionDialog
{
    public Label? mName, mDescription, mCount;
    public AtlasSprite? mIcon;

    public static void Open(string name, string description, string spriteName, Action<DialogButtonClickType>? callback) =>
        Open(name, description, spriteName, count: 0, callback);

    public static void Open(string name, string description, string spriteName, int count, Action<DialogButtonClickType>? callback)
    {
        if (UIManager.Instance.OpenModelessWindow<UIWindowDialogStageEventCacel>() is not { } dialog)
            return;

        dialog.mName.SetText(name);
        dialog.mDescription.SetText(description);
        dialog.mIcon.SetSprite(spriteName);
        dialog.mCount.SetText(count > 0 ? $"x{count}" : "");
        dialog.mCount.SetActiveSelf(count > 0);
        dialog.mCallBack = callback;
    }

    /// <summary>Reports the button and leaves the dialog open.</summary>
    [Operation]
    public void OnCallBack(DialogButtonClickType type) => Once.Take(ref mCallBack)?.Invoke(type);

    [GallerySample]
    internal static void Sample() =>
        Open(GameTableManager.GetText(TextId.BombEvent), GameTableManager.GetText(TextId.BombLoss), "special_small_missile", 3, callback: null);
}
