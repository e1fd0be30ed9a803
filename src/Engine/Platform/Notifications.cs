using Brambello.Engine.Drawing;

namespace Brambello.Engine.Platform;

/// <summary>A message that the device is to show while the game is away.</summary>
public sealed record Notice(TimeSpan Delay, string Title, string Message, Color Background, string Icon, string Channel);

/// <summary>Push topics and planned notices. A desktop keeps the lists and shows nothing.</summary>
public sealed class Notifications
{
    public HashSet<string> Topics { get; } = [];

    /// <summary>The planned notices are found by their ids.</summary>
    public Dictionary<int, Notice> Planned { get; } = [];
}
