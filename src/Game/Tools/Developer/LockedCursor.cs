using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Tools.Developer;

/// <summary>A click locks the cursor and shows this object's widget in its place. Escape sets it free.</summary>
public sealed class LockedCursor : Component
{
    private Widget? cursorGraphic;

    public void LockCursor() => SetLocked(true);

    public void UnlockCursor() => SetLocked(false);

    protected override void OnFirstFrame()
    {
        cursorGraphic = Get<Widget>();
        cursorGraphic?.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (SceneWorld.Input.WentDown(Key.Escape))
        {
            UnlockCursor();
            return;
        }

        foreach (ref readonly var pointer in SceneWorld.Input.Pointers)
            if (pointer is { Id: Input.Mouse, WentUp: true })
                LockCursor();
    }

    /// <summary>Nothing else would set the cursor free any more.</summary>
    protected override void OnDisable() => UnlockCursor();

    private void SetLocked(bool isLocked)
    {
        HostSettings.Instance.LocksCursor = isLocked;
        cursorGraphic?.Enabled = isLocked;
    }
}
