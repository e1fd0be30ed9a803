namespace Brambello.Engine.Hosting;

/// <summary>What the game wants of the window that shows it. The host reads this; a headless one ignores it.</summary>
public sealed class HostSettings
{
    public static HostSettings Instance => Run.Of<HostSettings>();

    /// <summary>Frames a second, or -1 for the screen's own rate.</summary>
    public int FrameRate { get; set; } = -1;

    public bool RunsInBackground { get; set; } = true;

    public bool KeepsScreenOn { get; set; }

    /// <summary>The cursor is hidden and can't leave the window.</summary>
    public bool LocksCursor { get; set; }

    /// <summary>The quality of the drawing: 0 is the lowest.</summary>
    public int Quality { get; set; } = 2;

    /// <summary>Whether there is no graphics card to draw with. The host sets it before the game starts.</summary>
    public bool DrawsInSoftware { get; set; }

    public bool AllowsShadows => Quality > 0;

    /// <summary>The most that a camera's <see cref="Drawing.Camera.Fineness"/> counts for.</summary>
    public float FinenessLimit => Quality switch { <= 0 => 0.75f, 1 => 1, _ => float.MaxValue };

    /// <summary>The game asks to end.</summary>
    public bool Quits { get; set; }

    /// <summary>Why the game could not go on, in words for the player; null when nothing went wrong.</summary>
    public string? Failure { get; private set; }

    /// <summary>Ends the game after this frame. The host tells the first reason that was given.</summary>
    public void Fail(string reason)
    {
        Failure ??= reason;
        Quits = true;
    }
}
