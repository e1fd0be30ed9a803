using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Video;

/// <summary>Plays a film by real time. So far it keeps the time only: its picture stays empty.</summary>
public sealed class VideoPlayer : Component
{
    private VideoClip? clip, film;
    private string? address;
    private double from, since;
    private bool running;

    /// <summary>What to play, in place of what it had.</summary>
    public VideoClip? Clip
    {
        get => clip;
        set => Take(value, null);
    }

    /// <summary>The address of what to play, in place of what it had.</summary>
    public string? Address
    {
        get => address;
        set => Take(null, value);
    }

    public bool Loop { get; set; }

    /// <summary>Whether the film keeps its shape inside the picture.</summary>
    public bool KeepsAspect { get; set; }

    public bool IsPrepared => film is not null;

    /// <summary>False while paused and after the end.</summary>
    public bool Playing => running && (Loop || Position < Length);

    public bool Paused { get; private set; }

    /// <summary>0 until it is prepared, as are width and height.</summary>
    public double Length => film?.Length ?? 0;

    public int Width => film?.Width ?? 0;
    public int Height => film?.Height ?? 0;

    /// <summary>What the film is drawn into.</summary>
    public Texture? Picture { get; private set; }

    /// <summary>Seconds into the film.</summary>
    public double Position
    {
        get
        {
            double at = running ? from + World.Clock.RealNow - since : from;
            return Loop && Length > 0 ? at % Length : Math.Min(at, Length);
        }
        set => (from, since) = (Math.Clamp(value, 0, Length), World.Clock.RealNow);
    }

    /// <summary>Opens the film, if there is one.</summary>
    public void Prepare() => film ??= clip ?? (string.IsNullOrEmpty(address) ? null : Run.Of<VideoFiles>().Open(address));

    /// <summary>Starts, or goes on after a pause.</summary>
    public void Play()
    {
        Prepare();
        if (!IsPrepared || Playing) return;
        if (running) from = 0;
        (running, Paused, since) = (true, false, World.Clock.RealNow);
    }

    public void Pause()
    {
        if (!Playing) return;
        from = Position;
        (running, Paused) = (false, true);
    }

    /// <summary>Back to the beginning.</summary>
    public void Stop() => (running, Paused, from) = (false, false, 0);

    public void ResizePicture(int width, int height)
    {
        ReleasePicture();
        if (width > 0 && height > 0) Picture = new(Node.Name, width, height, use => use(new byte[width * height * 4]));
    }

    public void ReleasePicture()
    {
        Picture?.Destroy();
        Picture = null;
    }

    protected internal override void OnHidden() => Stop();

    protected internal override void OnDestroy() => ReleasePicture();

    private void Take(VideoClip? newClip, string? newAddress)
    {
        Stop();
        (clip, address, film) = (newClip, newAddress, null);
    }
}
