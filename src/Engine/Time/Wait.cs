using Brambello.Engine.Tweens;

namespace Brambello.Engine.Time;

/// <summary>
/// What a routine waits for: <c>yield return Wait.Frame;</c>, <c>yield return 0.2;</c> (seconds of game time),
/// <c>yield return Wait.Until(() => ready);</c>, <c>yield return Wait.For(Nested());</c>.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, GameTime, RealTime, Condition, Nested, Routine, Motion, Physics, EndOfFrame }

    internal readonly Kind What;
    internal readonly double Seconds;
    internal readonly object? On;

    private Wait(Kind what, double seconds = 0, object? on = null) => (What, Seconds, On) = (what, seconds, on);

    /// <summary>Goes on in the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Goes on after the next physics step.</summary>
    public static Wait Physics => new(Kind.Physics);

    /// <summary>Goes on after drawing.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Seconds of real time, whatever the time scale.</summary>
    public static Wait Real(double seconds) => new(Kind.RealTime, seconds);

    /// <summary>Asks at once, then once a frame. What holds already costs no frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, on: condition);

    /// <summary>Plays another body as a part of this routine, which goes on in the frame in which that one ends.</summary>
    public static Wait For(IEnumerator<Wait> nested) => new(Kind.Nested, on: nested);

    /// <summary>Until a routine that was started elsewhere has ended, however it ended.</summary>
    public static Wait For(Routine routine) => new(Kind.Routine, on: routine);

    /// <summary>Until a tween or sequence has ended or was killed.</summary>
    public static Wait For(Motion motion) => new(Kind.Motion, on: motion);

    public static implicit operator Wait(double seconds) => new(Kind.GameTime, seconds);
}
