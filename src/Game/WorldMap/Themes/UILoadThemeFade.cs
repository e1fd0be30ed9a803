/*
 * Runs a change of world as one routine. Show stores two callbacks and starts ChangeWorld, which
 * closes the clouds, waits for ShowWorld, runs the first callback, opens the clouds and ends in
 * InActive, where the second one runs.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Ui;

namespace Brambello.Game.WorldMap.Themes;

/// <summary>Clouds that close over the screen while the world behind them becomes another theme.</summary>
public sealed class UILoadThemeFade : UIBaseWindow
{
    private const string Uncovered = "fainIn";
    private const double Seconds = 0.45;
    private const int LowQuality = 1;

    public Animator? mAni;

    private Action? mFadeOutAction, mFadeEndAction;

    /// <param name="fadeOutCallBack">Runs when the new theme stands, still covered.</param>
    /// <param name="fadeEndCallBack">Runs when the cover is gone.</param>
    public static void Show(Action? fadeOutCallBack, Action? fadeEndCallBack)
    {
        if (UIManager.Instance.OpenModalWindow<UILoadThemeFade>() is not { } cover)
        {
            fadeOutCallBack?.Invoke();
            fadeEndCallBack?.Invoke();
            return;
        }

        // The callbacks are stored before the routine starts, as it reads them from the fields.
        cover.SetFadeOutAction(fadeOutCallBack);
        cover.SetFadeEndAction(fadeEndCallBack);
        cover.Start(cover.ChangeWorld());
    }

    public void SetFadeOutAction(Action? action) => mFadeOutAction = action;

    public void SetFadeEndAction(Action? action) => mFadeEndAction = action;

    public override void InActive()
    {
        // Invoked here and not in ChangeWorld, so it also runs when the window is put away by
        // another path.
        Once.Take(ref mFadeEndAction)?.Invoke();
        base.InActive();
    }

    private IEnumerator<Wait> ChangeWorld()
    {
        yield return Wait.For(Play(uncover: false));
        yield return Wait.For(WorldMapManager.Instance.ShowWorld());
        Once.Take(ref mFadeOutAction)?.Invoke();
        yield return Wait.Frame;
        // At quality 1 or below, unused assets are unloaded while the clouds still hide the wait.
        if (HostSettings.Instance.Quality <= LowQuality)
            yield return Wait.For(ResourcesManager.UnloadUnusedAssets(GCCollect: true));
        yield return Wait.Frame;
        yield return Wait.For(Play(uncover: true));
        InActive();
    }

    private IEnumerator<Wait> Play(bool uncover)
    {
        // Without an animator there is nothing to wait for, and ChangeWorld goes straight on.
        if (mAni is null)
            yield break;
        mAni.SetBool(Uncovered, uncover);
        // Setting the bool doesn't wait for the animation; this pause holds ChangeWorld back while
        // the clouds move.
        yield return Wait.Real(Seconds);
    }

    [GallerySample]
    internal static void Sample() => UIManager.Instance.OpenModalWindow<UILoadThemeFade>()?.mAni?.SetBool(Uncovered, false);
}
