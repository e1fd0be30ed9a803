using System.Diagnostics;
using Brambello.Desktop;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;

namespace Brambello.App;

/// <summary>Lets a script play, as fast as the machine can, with or without a window.</summary>
internal sealed class ScriptHost(SceneWorld world, GameWindow? window)
{
    private long shownAt;

    /// <exception cref="ScriptException">A step failed. The game itself is well, and ends in order.</exception>
    public void Play(IEnumerable<Step> script)
    {
        try
        {
            PlaySteps(script);
        }
        catch (ScriptException)
        {
            End();
            throw;
        }

        End();
    }

    private void PlaySteps(IEnumerable<Step> script)
    {
        EndSignal.Listen();
        var player = new ScriptPlayer(world) { Shoot = Shoot, Say = Console.WriteLine };
        foreach (var step in player.Play(script))
        {
            BackgroundWork.Instance.Finish();
            world.Frame(ScriptPlayer.Frame);
            if (HostSettings.Instance.Quits)
                break;
            if (EndSignal.IsGiven)
                throw new ScriptException(step.Line, "The game was told to end.");
            if (window is null || Stopwatch.GetElapsedTime(shownAt).TotalSeconds < ScriptPlayer.Frame)
                continue;

            window.KeepAlive();
            if (window.CloseAsked)
                throw new ScriptException(step.Line, "The window was closed.");
            window.Show();
            shownAt = Stopwatch.GetTimestamp();
        }
    }

    private void End()
    {
        world.Pause(true);
        world.Quit();
    }

    private void Shoot(string file)
    {
        window?.Save(file);
        Console.WriteLine(window is null ? $"no picture without a window: {file}" : $"picture: {file}");
    }
}
