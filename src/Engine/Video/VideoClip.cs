namespace Brambello.Engine.Video;

/// <summary>A film: how long it is, in seconds, and how large its pictures are.</summary>
public sealed record VideoClip(string Name, double Length, int Width, int Height);

/// <summary>Where the run finds the film of an address; null when there is none.</summary>
public sealed class VideoFiles
{
    public Func<string, VideoClip?> Open { get; set; } = static _ => null;
}
