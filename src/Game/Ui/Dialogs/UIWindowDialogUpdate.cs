using System.Globalization;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Dialogs;

/// <param name="mDescriptionTarget">The id of the text that says what there is to download.</param>
public readonly record struct UIWindowDialogUpdateData(int mDescriptionTarget, float mMbSize, string? mVersion, Action<DialogButtonClickType>? mCallBack)
    : IUIInfoData;

/// <summary>Asks whether to download new content.</summary>
public sealed class UIWindowDialogUpdate : UIQuestionDialog
{
    private const int Size = 100000092;

    public Label? mDescriptionTarget, mDescription, mVersion;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        if (data is not UIWindowDialogUpdateData update)
        {
            Close();
            return;
        }

        mCallBack = update.mCallBack;
        mDescriptionTarget.SetText(GameTableManager.GetText(update.mDescriptionTarget));
        mVersion.SetText(update.mVersion ?? "");
        mDescription.SetText(UIUtils.StringFormat(Size, update.mMbSize.ToString("0.##", CultureInfo.CurrentCulture)));
    }

    [GallerySample]
    internal static void Sample() =>
        UIManager.Instance.OpenModalWindow<UIWindowDialogUpdate>(new UIWindowDialogUpdateData(100000090, 12.5f, "1.2.0", mCallBack: null));
}
