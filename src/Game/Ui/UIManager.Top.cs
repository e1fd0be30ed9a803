using Brambello.Engine.Scenes;
using Brambello.Game.Account.Ads;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.Game.Ui;

/// <summary>Keeps up what depends on the window that lies on top: the back key, and the goods shown above it.</summary>
public sealed partial class UIManager
{
    /// <summary>While this is set the back key never asks whether to quit.</summary>
    public bool QuitDialogLocked { get; set; }

    /// <summary>Shows these goods above the top window; the goods bar sets it.</summary>
    public Action<int[]?>? CreateTopWidgetUI { get; set; }

    /// <summary>The top one of the windows that the back key leaves.</summary>
    public UIBaseWindow? GetTopUI() => FindOnTop(static window => window is not UIWindowFade && window.IsKeyEscapeExcute());

    public UIBaseWindow? GetTopUIForBannerCondition() => FindOnTop(static window => !window.IgnoreBanner && window.IsKeyEscapeExcute());

    /// <summary>Brings the goods bar in line with the top window.</summary>
    public void SendTopWidgetSendEvent()
    {
        if (GetTopUI() is { } top && GameTableManager.Instance.GetWidgetSwitchTable(top.Node.Name) is { } row)
            CreateTopWidgetUI?.Invoke(row.widgetList);
    }

    /// <summary>The back key went down: each window from the top is asked until one takes it.</summary>
    public void OnKeyEscapeExcute(IEvent? data)
    {
        if (SceneWorld.Current.Touches.Locked)
            return;

        if (MoviePlayerManager.Instance.IsPlaying())
        {
            MoviePlayerManager.Instance.OnClickStopMovie();
            return;
        }

        if (AdManager.Instance.IsPlayingRewardedAd())
            return;

        SoundManager.Instance.PlaySound(SoundManager.mButtonClickSound);
        if (FindOnTop(static window => IsClosing(window) || window.OnKeyEscapeExcute()) is null && !QuitDialogLocked)
            CallApplicationQuitDialog(cancelCallBack: null);
    }

    public static void CallApplicationQuitDialog(Action? cancelCallBack) =>
        UIWindowDialogCommon.SystemMessageOpen(TextId.QuitQuestion, TextId.Notice, TextId.Confirm, answer =>
        {
            if (answer == DialogButtonClickType.Confirm)
                GameSceneManager.QuitGame();
            else if (answer == DialogButtonClickType.Cancel)
                cancelCallBack?.Invoke();
        });

    /// <summary>While a window closes it still takes the back key, which was hardly meant for the one below, and does nothing with it.</summary>
    private static bool IsClosing(UIBaseWindow window) => window.mIsClose && window.IsKeyEscapeExcute();

    /// <summary>The first from the top that passes. The test may close windows.</summary>
    private UIBaseWindow? FindOnTop(Func<UIBaseWindow, bool> test)
    {
        foreach (var band in mActiveUIList)
            for (int i = band.Windows.Count - 1; i >= 0; i--)
                if (i < band.Windows.Count && band.Windows[i] is { Destroyed: false } window && test(window))
                    return window;
        return null;
    }
}
