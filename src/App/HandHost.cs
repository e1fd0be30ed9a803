using System.Diagnostics;
using System.Numerics;
using Brambello.Desktop;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Game.State;
using Brambello.Game.Ui.Events;

namespace Brambello.App;

/// <summary>Lets a person play in the window until it is closed.</summary>
internal sealed class HandHost(SceneWorld world, GameWindow window)
{
    /// <summary>After a longer break the game goes on where it was, instead of leaping ahead.</summary>
    private const double LongestFrame = 0.1;

    /// <summary>Seconds after which changed settings are written.</summary>
    private const double SaveTime = 1;

    private readonly FramePacer pacer = new();
    private readonly DrawingPace drawing = new();
    private double unsavedFor;
    private Vector2 mouse;

    private bool IsAway => window.Minimised || (window.InBackground && !HostSettings.Instance.RunsInBackground);

    private static bool IsUnsaved => HostSettings.Instance.Failure is null && CachingManager.Instance.GameCache.IsDirty;

    public void Play()
    {
        using var speaker = Speaker.Open(world.Mixer.Fill);
        PlatformServices.Instance.Clipboard = new WindowClipboard();
        PlatformServices.Instance.Browser.StartsProgram = true;
        if (Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify) is { Length: > 0 } pictures)
            PlatformServices.Instance.Photos.Folder = pictures;
        EndSignal.Listen();
        bool paused = false, hadFocus = true;
        while (!window.CloseAsked && !EndSignal.IsGiven && !HostSettings.Instance.Quits)
        {
            pacer.Rate = HostSettings.Instance.FrameRate is > 0 and var rate ? rate : FramePacer.UsualRate;
            double passed = pacer.Wait();
            window.ReadInput();

            // Windows ends the game without a word when it shuts down. Whoever asks for that turns to another window first.
            if (hadFocus && window.InBackground)
                UIEvent.Invoke<UIWriteCacingEvent>();
            hadFocus = !window.InBackground;
            if (paused != IsAway)
            {
                paused = !paused;
                world.Pause(paused);
                speaker?.Pause(paused);
            }

            if ((unsavedFor += passed) >= SaveTime)
            {
                Run.Of<SettingsStore>().SaveChanges();
                unsavedFor = 0;
            }

            if (paused)
                continue;

            drawing.Pass(passed, isTouched: world.Input.Any || world.Input.Position != mouse);
            mouse = world.Input.Position;
            world.Frame(Math.Min(passed, LongestFrame));
            if (drawing.IsDue(hasFocus: !window.InBackground, hasChanged: !window.IsCurrent))
                Draw();
        }

        if (!paused)
            world.Pause(true);

        // On Windows a save fails while a virus scanner or the like looks into the file. In play the next one makes up for it.
        for (int tries = 0; tries < 15 && OperatingSystem.IsWindows() && IsUnsaved; tries++)
        {
            Thread.Sleep(100);
            UIEvent.Invoke<UIWriteCacingEvent>();
        }

        world.Quit();
    }

    private void Draw()
    {
        long start = Stopwatch.GetTimestamp();
        window.Show();

        // With a graphics card, up to a frame of that time is a wait for the display, which leaves the processor to others already.
        double wait = window.DrawsInSoftware ? 0 : 1.0 / FramePacer.UsualRate;
        drawing.Drawn(Stopwatch.GetElapsedTime(start).TotalSeconds - wait);
    }
}
