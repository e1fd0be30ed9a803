using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.WorldMap.Props;

/// <summary>Opens and shuts something by turns, through the animator on its object. The game doesn't use it yet.</summary>
public sealed class ORB_WindowAction : Component
{
    public Animator? animator;
    public bool windowOpend;
    public string openTrigger = "WindowAction";

    [Operation]
    public void WindowAction()
    {
        windowOpend = !windowOpend;
        animator?.SetBool("Opend", windowOpend);
        animator?.SetTrigger(openTrigger);
    }

    protected override void OnFirstFrame()
    {
        animator = Get<Animator>();
        windowOpend = false;
    }
}
