using Brambello.Engine.Scenes;

namespace Brambello.Engine.Time;

/// <summary>
/// Plays a world without a window on the grid of 1/60 s and leaves out frames in which nothing is due. After a frame in which
/// something happened comes the very next one, for those who watch conditions. So the game's rules meet the same frames as at
/// 60 a second, as long as conditions ask for what happened and never for how far something has moved.
/// </summary>
public sealed class Hopping(SceneWorld world)
{
    public const double Grid = 1 / 60.0;

    /// <summary>Real time at which something is due, as it looked before the last frame.</summary>
    private double due;

    private int tree = -1;

    /// <summary>Plays one frame, as long as it may be, and returns how many of the grid it stands for.</summary>
    public int Play(int most = 60)
    {
        int frames = Next(most);
        world.Frame(frames * Grid, seen: false);
        return frames;
    }

    private int Next(int most)
    {
        var clock = world.Clock;
        bool happened = world.Routines.Moved || world.TreeVersion != tree || clock.RealNow >= due - Clock.Epsilon;
        world.Routines.Moved = false;
        tree = world.TreeVersion;

        double wait = world.Input.Any
            ? 0
            : Math.Min(Math.Min(world.Steps.DueIn(), world.Routines.DueIn()), Math.Min(world.Tweens.DueIn(), world.Calls.DueIn()));
        due = clock.RealNow + wait;
        return happened ? 1 : (int)Math.Clamp(Math.Ceiling(wait / Grid), 1, most);
    }
}
