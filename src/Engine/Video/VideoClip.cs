using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;

namespace Brambello.Engine.Video;

/// <summary>A video: how long it is, in seconds, and how large its frames are.</summary>
public sealed record VideoClip(string Name, double Length, int Width, int Height)
{
    /// <summary>Its frames, as an animated WebP file. Without one only its time passes.</summary>
    public byte[]? File { get; init; }

    /// <exception cref="InvalidDataException">It is no video.</exception>
    public static VideoClip Read(string name, byte[] file)
    {
        using var frames = new VideoFrames(file);
        return new(name, frames.Length, frames.Width, frames.Height) { File = file };
    }

    /// <summary>The video in an archive of its own; null when there is none.</summary>
    public static VideoClip? Open(string path)
    {
        if (!System.IO.File.Exists(path))
            return null;

        try
        {
            using var archive = Archive.Open(path);
            return archive.Entries.FirstOrDefault(static entry => entry.Kind == AssetKind.Video) is { } entry ? Read(entry.Name, archive.Read(entry)) : null;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be played: {e.Message}");
            return null;
        }
    }
}

/// <summary>Where the run finds the video of an address; null when there is none.</summary>
public sealed class VideoFiles
{
    public Func<string, VideoClip?> Open { get; set; } = VideoClip.Open;
}
