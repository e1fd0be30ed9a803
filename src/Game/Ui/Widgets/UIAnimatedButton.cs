using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Lets the animator beside a button play its press at each click. The game doesn't use it yet.</summary>
public sealed class UIAnimatedButton : Component
{
    private const string Pressed = "Pressed";
    private const double PressTime = 0.88;

    private Animator? animator;
    private Routine? press;

    /// <summary>Whether a press is being shown.</summary>
    private bool blockInput;

    public void OnButtonClick()
    {
        press?.Stop();
        press = Node.Shown ? Start(Press()) : null;
    }

    protected override void OnFirstFrame()
    {
        animator = Get<Animator>();
        Get<Button>()?.Clicked.Add(_ => OnButtonClick());
    }

    private IEnumerator<Wait> Press()
    {
        if (blockInput)
        {
            animator.SetBoolEvent(Pressed, false);
            yield return Wait.Frame;
        }

        blockInput = true;
        animator.SetBoolEvent(Pressed, true);
        yield return PressTime;
        animator.SetBoolEvent(Pressed, false);
        blockInput = false;
    }
}
