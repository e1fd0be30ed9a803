/*
 * Connects animation clips with their window. UIBaseWindow.Close leaves the hiding to the closing
 * clip if there is an animator, so that clip must call CloseAction or the window stays up.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;

namespace Brambello.Game.Ui;

/// <summary>Passes on to a window what its opening and closing animations call.</summary>
public sealed class UIAbleAni : Component
{
    private Routine? opened;

    public UIBaseWindow? mParentBaseWindow;

    [Operation]
    public void PlaySound(int index) => SoundManager.Instance.PlaySound(index);

    [Operation]
    public void EnableAniEnd()
    {
        // Two calls within a frame leave one routine, so the window is told once.
        opened?.Stop();
        opened = Start(TellNextFrame());
    }

    [Operation]
    public void CloseAction() => mParentBaseWindow.Alive()?.InActive();

    [Operation]
    public void UnLockEvent() { }

    private IEnumerator<Wait> TellNextFrame()
    {
        yield return Wait.Frame;
        // Checked after the wait, as the window may be destroyed during that frame.
        mParentBaseWindow.Alive()?.OnEndOpenAni();
    }
}

/// <summary>Lets any animation play sounds.</summary>
public sealed class UIManagementAni : Component
{
    [Operation]
    public void PlaySound(int index) => SoundManager.Instance.PlaySound(index);
}
