using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Fades;

/// <summary>Covers the whole screen, and uncovers it. "Out" covers, "in" uncovers.</summary>
public static class UIFade
{
    private sealed class Statics
    {
        public UIWindowFade? mFade;
    }

    private static UIWindowFade? Window => Run.Of<Statics>().mFade.Alive();

    /// <summary>The callback runs when the screen is covered. It is lost when the same style is still busy: ask before.</summary>
    public static void FadeOut(FadeState state, Action? fadeOutCallBack, float duration, float startDelay) =>
        FadeAction(new() { mState = state, mFadeActionType = Fade.Out, mDuration = duration, mStartDelay = startDelay, mFadeOutCallBack = fadeOutCallBack });

    public static void FadeIn(float duration, float delayStart, float delayTillEnd) =>
        FadeAction(new() { mFadeActionType = Fade.In, mDuration = duration, mStartDelay = delayStart, mDelayTillEnd = delayTillEnd });

    /// <summary>Covers the screen, runs the callback, waits, and uncovers it.</summary>
    public static void FadeInOut(FadeState state, Action? mFadeOutCallBack, float duration, float startDelay, float delayTillEnd) =>
        FadeAction(new()
        {
            mState = state,
            mFadeActionType = Fade.InOut,
            mDuration = duration,
            mStartDelay = startDelay,
            mDelayTillEnd = delayTillEnd,
            mFadeOutCallBack = mFadeOutCallBack,
        });

    /// <summary>A fade is under way: another one would be dropped, and its callback with it.</summary>
    public static bool IsBusy => Window?.IsPlaying ?? false;

    /// <summary>Also true when nothing was ever faded.</summary>
    public static bool FeadIsPlaying() => Window?.IsPlaying ?? true;

    /// <summary>Whether the last fade ended like this: <see cref="Fade.Out"/> left the screen covered, <see cref="Fade.None"/> did not.</summary>
    public static bool IsFadeStateEnd(Fade state) => Window?.HasEnded(state) ?? false;

    private static void FadeAction(UIWindowFadeData fadeData)
    {
        if (Window is { } fade)
        {
            fade.Node.Active = true;
            fade.SetInfo(fadeData);
        }
        else
        {
            Run.Of<Statics>().mFade = UIManager.Instance.OpenModalWindow<UIWindowFade>(fadeData);
        }
    }
}
