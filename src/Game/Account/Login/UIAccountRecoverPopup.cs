/*
 * Counts down to the end of an account and reports whether the player wants it back. Open stores
 * the end time and the callback and then starts CountDown, which renews the text and switches to
 * the other text and button when the time is up. OnConfirmClick and Close both take the callback
 * out of its field, so it hears either Confirm or Cancel, but not both.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Account.Login;

/// <summary>Offers to bring back an account that is about to be deleted.</summary>
public sealed class UIAccountRecoverPopup : UIBasePopup
{
    private const int TimeLeft = 100000129;

    public Label? mLblDesc, mName, mLevel;

    /// <summary>The button that restores the account; and the text and the button for one whose time is over.</summary>
    public Node? mBtnLoad, mLblDesc_ok, mBtnOk;

    private DateTime mEndTime;
    private Action<DialogButtonClickType>? mCallBack;

    /// <param name="endTime">In UTC.</param>
    public static UIAccountRecoverPopup? Open(DateTime endTime, Action<DialogButtonClickType>? callback)
    {
        if (UIManager.Instance.OpenModelessWindow<UIAccountRecoverPopup>() is not { } popup)
            return null;

        popup.mEndTime = endTime;
        popup.SetCallBack(callback);
        popup.Start(popup.CountDown());
        return popup;
    }

    public void SetCallBack(Action<DialogButtonClickType>? callback) => mCallBack = callback;

    public void SetLabel(string name, int level)
    {
        mName.SetText(name);
        mLevel.SetNumber(level);
    }

    [Operation]
    public void OnConfirmClick()
    {
        // Taken before Close is called, which would otherwise report Cancel after Confirm.
        Once.Take(ref mCallBack)?.Invoke(DialogButtonClickType.Confirm);
        Close();
    }

    public override void Close()
    {
        Once.Take(ref mCallBack)?.Invoke(DialogButtonClickType.Cancel);
        base.Close();
    }

    private IEnumerator<Wait> CountDown()
    {
        // The loop has no end of its own, so the popup also switches when the time runs out while
        // it is open.
        while (true)
        {
            bool isOver = mEndTime <= DeviceClock.UtcNow;
            var left = isOver ? TimeSpan.Zero : mEndTime - DeviceClock.UtcNow;
            // Exactly 6.3 days give 6 days, 7 hours and 12 minutes. Seconds are dropped, so during
            // the last minute the text has three zeros while the restore button is still shown.
            mLblDesc.SetText(UIUtils.StringFormat(TimeLeft, left.Days, left.Hours, left.Minutes));
            mLblDesc.SetActiveSelf(!isOver);
            mBtnLoad.SetActiveSelf(!isOver);
            mLblDesc_ok.SetActiveSelf(isOver);
            mBtnOk.SetActiveSelf(isOver);
            yield return 1;
        }
    }

    [GallerySample]
    internal static void Sample() => Open(DeviceClock.UtcNow.AddDays(6.3), callback: null)?.SetLabel("Bramble", level: 128);
}
