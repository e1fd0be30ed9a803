/*
 * Plays an opening clip whenever it is enabled, and on Close hides itself after a fixed time, or
 * at once without an animator. OnClose and Close are separate: the first only runs the close
 * callback, the second leads to InActive and its own callback.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Ui;

/// <summary>A part of a window that opens and closes like one. The game doesn't use it yet.</summary>
public class UIBaseManagement : Component
{
    /// <summary>Seconds that the closing clip plays.</summary>
    private const double ClosingTime = 0.26;

    public Animator? mEnableAni;

    public Action? mCloseCallback { get; set; }

    public Action? mInactiveCallback { get; set; }

    public virtual void SetInfoIndex(int index) { }

    protected override void OnEnable() => PlayShowAni(isShow: true);

    [Operation]
    public virtual void OnClose()
    {
        // Cleared before the call, so that a callback set during it is kept for the next time.
        var once = mCloseCallback;
        mCloseCallback = null;
        once?.Invoke();
    }

    [Operation]
    public virtual void Close()
    {
        if (PlayShowAni(isShow: false))
            SceneWorld.Calls.After(this, ClosingTime, InActive, nameof(InActive));
        else
            InActive();
    }

    public virtual void InActive()
    {
        var once = mInactiveCallback;
        mInactiveCallback = null;
        once?.Invoke();
        // Comes after the callback, which therefore still finds the node active and can't keep it
        // shown.
        Node.Active = false;
    }

    private bool PlayShowAni(bool isShow)
    {
        if (mEnableAni.Gone())
            return false;
        mEnableAni.SetBool("on", isShow);
        return true;
    }
}
