using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
using Brambello.Game.Ui.Items;

namespace Brambello.Game.Ui.Rewards;

/// <summary>A countdown that stands in for a rewarded ad. It pays when it has run out or the player closes it.</summary>
public sealed class UIAdLoadingPopup : UIBaseWindow
{
    private const int WaitSeconds = 20;

    public Label? mRemainTime;

    /// <summary>The end of the countdown in Unix seconds; 0 while none runs.</summary>
    private long mCloseTime;
    private Action? mCloseCallBack;
    private long shownSeconds;

    public bool IsCounting => mCloseTime != 0;

    private static long Now => TimeManager.Instance.GetCurrentServerTimeLong;

    /// <param name="callback">Runs once, unless the popup is taken away by somebody else.</param>
    public void SetInfo(Action callback)
    {
        mCloseTime = Now + WaitSeconds;
        mCloseCallBack = callback;
        ShowSeconds(WaitSeconds);
    }

    [Operation]
    public void OnClose()
    {
        if (!IsCounting)
            return;

        mCloseTime = 0;
        var pay = Once.Take(ref mCloseCallBack);
        Close();
        pay?.Invoke();
    }

    protected override void OnFrame()
    {
        if (!IsCounting)
            return;

        long left = mCloseTime - Now;
        if (left < 0)
            OnClose();
        else if (left != shownSeconds)
            ShowSeconds(left);
    }

    protected override void OnDisable()
    {
        mCloseTime = 0;
        mCloseCallBack = null;
    }

    private void ShowSeconds(long seconds)
    {
        shownSeconds = seconds;
        mRemainTime.SetNumber(seconds);
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UIAdLoadingPopup>()?.SetInfo(static () => { });
}
