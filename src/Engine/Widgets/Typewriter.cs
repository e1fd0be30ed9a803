using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Widgets;

/// <summary>Uncovers the text of the label on its object by characters, on real time. The label keeps its whole text, so no line breaks anew.</summary>
public sealed class Typewriter : Component
{
    private double typed;

    public float LettersPerSecond { get; set; } = 40;

    public bool IsTyping { get; private set; }

    /// <summary>Raised at every end.</summary>
    public EventList<Typewriter> Finished { get; } = new();

    /// <summary>Called at the next end alone.</summary>
    public Action? FinishedOnce { get; set; }

    protected internal override double DueIn => IsTyping ? 0 : double.PositiveInfinity;

    /// <summary>Hides the label's text and types it from its first character.</summary>
    public void Restart()
    {
        typed = 0;
        IsTyping = true;
        Get<Label>()?.ShownLetters = 0;
    }

    /// <summary>Shows the whole text and tells the listeners; does nothing unless it is typing.</summary>
    public void Finish()
    {
        if (!IsTyping)
            return;

        IsTyping = false;
        Get<Label>()?.ShownLetters = int.MaxValue;
        var once = FinishedOnce;
        FinishedOnce = null;
        once?.Invoke();
        Finished.Raise(this);
    }

    protected internal override void OnFrame()
    {
        if (!IsTyping)
            return;

        typed += SceneWorld.Clock.RealDelta * LettersPerSecond;
        if (Get<Label>() is { } label && typed < label.LetterCount)
            label.ShownLetters = (int)typed;
        else
            Finish();
    }
}
