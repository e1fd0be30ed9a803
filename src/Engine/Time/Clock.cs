namespace Brambello.Engine.Time;

/// <summary>
/// Two times that count seconds since the start: game time, which the global scale slows or stops, and real time.
/// Everything that waits compares with begin + duration on one of them, never with summed frame times.
/// </summary>
public sealed class Clock
{
    public const double PhysicsStep = 0.02;

    /// <summary>A time counts as reached this much early: else a rounding error could cost a frame.</summary>
    public const double Epsilon = 1e-4;

    private double physicsTime;
    private bool inPhysics;
    private double delta;

    public long FrameNumber { get; private set; }

    /// <summary>The game time in seconds, which a pause stops.</summary>
    public double Now { get; private set; }

    public double RealNow { get; private set; }

    /// <summary>Game time that this frame lasts; inside a physics step the length of that step.</summary>
    public float Delta => (float)(inPhysics ? PhysicsStep : delta);

    public float RealDelta { get; private set; }

    /// <summary>How fast game time runs: 1 as real time, 0 stands still.</summary>
    public double Scale { get; set => field = Math.Max(0, value); } = 1;

    /// <summary>Real seconds until game time counts as having reached this, if its scale stays as it is.</summary>
    public double Until(double gameTime) => gameTime - Epsilon <= Now ? 0 : Scale > 0 ? (gameTime - Epsilon - Now) / Scale : double.PositiveInfinity;

    public double UntilReal(double realTime) => Math.Max(0, realTime - Epsilon - RealNow);

    internal void Begin(double seconds)
    {
        FrameNumber++;
        delta = seconds * Scale;
        RealDelta = (float)seconds;
        Now += delta;
        RealNow += seconds;
    }

    internal bool NextPhysicsStep()
    {
        inPhysics = Scale > 0 && physicsTime + PhysicsStep <= Now + Epsilon;
        if (inPhysics)
            physicsTime += PhysicsStep;
        return inPhysics;
    }
}
