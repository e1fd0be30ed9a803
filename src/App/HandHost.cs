using Brambello.Desktop;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.App;

/// <summary>Lets a person play in the window until it is closed.</summary>
internal sealed class HandHost(SceneWorld world, GameWindow window)
{
    /// <summary>After a longer break the game goes on where it was, instead of leaping ahead.</summary>
    private const double LongestFrame = 0.1;

    /// <summary>Seconds after which a picture that stands still is shown again: a desktop may lose what it covers.</summary>
    private const double RefreshTime = 0.5;

    /// <summary>Seconds after which changed settings are written.</summary>
    private const double SaveTime = 1;

    private readonly FramePacer pacer = new();
    private double shownFor, unsavedFor;

    private static bool IsAway => GameWindow.Minimised || (GameWindow.InBackground && !HostSettings.Instance.RunsInBackground);

    public void Play()
    {
        using var speaker = Speaker.Open(world.Mixer.Fill);
        bool paused = false;
        while (!window.CloseAsked && !HostSettings.Instance.Quits)
        {
            do window.ReadInput();
            while (pacer.Nap());
            pacer.Rate = HostSettings.Instance.FrameRate is > 0 and var rate ? rate : FramePacer.UsualRate;
            double passed = pacer.Begin();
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
            if (paused) continue;

            world.Frame(Math.Min(passed, LongestFrame));
            shownFor += passed;
            if (shownFor < RefreshTime && window.IsCurrent) continue;
            window.Show();
            shownFor = 0;
        }
        if (!paused) world.Pause(true);
        world.Quit();
    }
}
