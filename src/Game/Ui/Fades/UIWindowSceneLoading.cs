/*
 * Covers the screen with a randomly picked tip picture while a stage is entered. Show opens the
 * window, which puts itself into the run's Statics on creation, so that End reaches it without a
 * reference. End stores the caller's action, starts the hiding animation and closes the window
 * after HidingTime; the action then runs from InActive.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Flow;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Fades;

/// <summary>Covers the way into a stage with a tip.</summary>
public sealed class UIWindowSceneLoading : UIBaseWindow
{
    private sealed class Statics
    {
        public UIWindowSceneLoading? mInst;
    }

    private const double HidingTime = 0.2;

    /// <summary>The animator whose "show" uncovers and covers the screen.</summary>
    public Animator? mAni;

    public ImageSprite? mTipRender;

    /// <summary>Runs each time the window is hidden.</summary>
    private Action? mDestoryAction;

    public static void Show() => UIManager.Instance.OpenModalWindow<UIWindowSceneLoading>();

    /// <summary>The action runs when the window is gone; it is dropped when none is there.</summary>
    public static void End(Action? destoryAction) => Run.Of<Statics>().mInst.Alive()?.CloseLoading(destoryAction);

    protected override void OnCreate()
    {
        base.OnCreate();
        Run.Of<Statics>().mInst = this;
    }

    protected override void OnEnable() => mAni.Alive()?.SetBool("show", true);

    protected override void OnDestroy()
    {
        Run.Of<Statics>().mInst = null;
        base.OnDestroy();
    }

    public override void SetInfo(IUIInfoData? data)
    {
        int tips = GameTableManager.Instance.ContentsConf?.loadingTipMax ?? 0;
        // The upper bound is one past the last tip: with 5 tips the call gets 1 and 6, and a draw
        // of 5 gives "Loading_05.png".
        string tip = $"{ResourceUtils.IMAGE_DIR}/loading/Loading_{RandomSource.Instance.Next(1, tips + 1):00}.png";
        if (mTipRender is not null && ResourcesManager.LoadBundle<Sprite>(tip, cache: false) is { } picture)
            mTipRender.Sprite = picture;
        base.SetInfo(data);
    }

    public override void InActive()
    {
        base.InActive();
        mDestoryAction?.Invoke();
    }

    private void CloseLoading(Action? destoryAction)
    {
        // Stored before the close is scheduled, because InActive reads it only when the window is
        // hidden.
        mDestoryAction = destoryAction;
        mAni.Alive()?.SetBool("show", false);
        // A second call within the 0.2 seconds replaces the waiting Close, so the wait starts anew
        // and only the later action is kept.
        SceneWorld.Calls.Cancel(this, nameof(Close));
        SceneWorld.Calls.After(this, HidingTime, Close, nameof(Close));
    }

    [GallerySample]
    internal static void Sample()
    {
        Show();
        GameSceneManager.Instance.DelayAction(3, static () => End(destoryAction: null));
    }
}
