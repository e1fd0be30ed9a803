using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Engine.Video;

/// <summary>Plays a video by real time, without sound.</summary>
public sealed class VideoPlayer : Component
{
    private VideoClip? clip, film;
    private VideoFrames? frames;
    private string? address;
    private double from, since;
    private bool running;

    /// <summary>What to play, in place of what it had.</summary>
    public VideoClip? Clip
    {
        get => clip;
        set => Take(value, newAddress: null);
    }

    /// <summary>The address of what to play, in place of what it had.</summary>
    public string? Address
    {
        get => address;
        set => Take(newClip: null, value);
    }

    public bool Loop { get; set; }

    public bool IsPrepared => film is not null;

    /// <summary>False while paused and after the end.</summary>
    public bool Playing => running && (Loop || Position < Length);

    public bool Paused { get; private set; }

    /// <summary>0 until it is prepared, as are width and height.</summary>
    public double Length => film?.Length ?? 0;

    public int Width => film?.Width ?? 0;
    public int Height => film?.Height ?? 0;

    /// <summary>The texture that the video is drawn to, from the moment it is prepared.</summary>
    public Texture? Picture { get; private set; }

    /// <summary>Seconds into the video.</summary>
    public double Position
    {
        get
        {
            double at = running ? from + SceneWorld.Clock.RealNow - since : from;
            return Loop && Length > 0 ? at % Length : Math.Min(at, Length);
        }
        set => (from, since) = (Math.Clamp(value, 0, Length), SceneWorld.Clock.RealNow);
    }

    /// <summary>Opens the video, if there is one.</summary>
    public void Prepare()
    {
        film ??= clip ?? (string.IsNullOrEmpty(address) ? null : Run.Of<VideoFiles>().Open(address));
        if (film?.File is not { } file || Picture is not null)
            return;

        var opened = frames = new(file);
        frames.Show(Position);
        Picture = new(film.Name, Width, Height, use => use(opened.Pixels)) { IsDynamic = true };
    }

    /// <summary>Starts, or goes on after a pause.</summary>
    public void Play()
    {
        Prepare();
        if (!IsPrepared || Playing)
            return;

        if (running)
            from = 0;
        running = true;
        Paused = false;
        since = SceneWorld.Clock.RealNow;
    }

    public void Pause()
    {
        if (!Playing)
            return;
        from = Position;
        (running, Paused) = (false, true);
    }

    /// <summary>Back to the beginning.</summary>
    public void Stop() => (running, Paused, from) = (false, false, 0);

    public void ReleasePicture()
    {
        Picture?.Destroy();
        frames?.Dispose();
        Picture = null;
        frames = null;
    }

    protected internal override void OnFrame()
    {
        if (frames?.Show(Position) == true)
            Picture!.Touch(0, Height);
    }

    protected internal override double DueIn => Playing ? 0 : double.PositiveInfinity;

    protected internal override void OnHidden() => Stop();

    protected internal override void OnDestroy() => ReleasePicture();

    private void Take(VideoClip? newClip, string? newAddress)
    {
        Stop();
        ReleasePicture();
        clip = newClip;
        address = newAddress;
        film = null;
    }
}
