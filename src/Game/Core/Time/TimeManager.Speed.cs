/*
 * Keeps two factors of speed, one for the game and one for events, and gives their product to the
 * scene clock. The watch adds up the clock's frame times in OnFrame, so it follows the scaled
 * speed, and pausing it leaves the clock alone.
 */
using System.Globalization;

namespace Brambello.Game.Core.Time;

/// <summary>The speed of play, and a watch for it.</summary>
public sealed partial class TimeManager
{
    private float mDeltaTime, mAccumTime;
    private float mTimeEventScale = 1, mGameTimeScale = 1;
    /// <summary>
    /// False from the start, so the watch counts even before StartTimeWatch is called.
    /// </summary>
    private bool mIsPause;

    /// <summary>Seconds of play that this frame lasts, 0 while the watch is paused.</summary>
    public static float DeltaTime => Instance.mDeltaTime;

    public float AccumTime => mAccumTime;

    public string AccumTimeToString => TimeToString(mAccumTime);

    /// <summary>Hours, minutes and seconds; whole days are dropped.</summary>
    public static string TimeToString(float time)
    {
        // Fractions are cut, not rounded: 3725.9 gives 01:02:05.
        var span = TimeSpan.FromSeconds(time);
        return string.Create(CultureInfo.InvariantCulture, $"{span.Hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}");
    }

    public void StartTimeWatch()
    {
        mAccumTime = 0;
        mIsPause = false;
    }

    /// <summary>
    /// Keeps the sum, as pausing does: PlayTimeWatch goes on from it, StartTimeWatch from 0.
    /// </summary>
    public void EndTimeWatch() => mIsPause = true;

    public void PauseTimeWatch() => mIsPause = true;

    public void PlayTimeWatch() => mIsPause = false;

    public float TimeEventScale => mTimeEventScale;

    public bool IsTimeEventScaled => mTimeEventScale != 1;

    public float GameTimeScale => mGameTimeScale;

    public bool IsGameTimeScaled => mGameTimeScale != 1;

    /// <summary>
    /// Read from the clock itself, while CalcTimeScale is reckoned from the two factors.
    /// </summary>
    public float TimeScale => (float)SceneWorld.Clock.Scale;

    public bool IsChangedTimeScale => TimeScale != 1;

    public float CalcTimeScale => mTimeEventScale * mGameTimeScale;

    public void SetGameTimeScale(float scale) => SetScales(scale, mTimeEventScale);

    public void ResetGameTimeScale() => SetScales(1, mTimeEventScale);

    /// <summary>
    /// A factor of 0 makes the product 0 but leaves the event factor: with that at 2,
    /// ResetGameTimeScale brings the clock back to 2.
    /// </summary>
    public void StopTime() => SetScales(game: 0, mTimeEventScale);

    public void SetEventTimeScale(float scale) => SetScales(mGameTimeScale, scale);

    public void ResetEventTimeScale() => SetScales(mGameTimeScale, 1);

    public void ResetTimeScale() => SetScales(1, 1);

    /// <summary>
    /// The setters all come through here, so that the clock is set whenever a factor changes.
    /// </summary>
    private void SetScales(float game, float events)
    {
        (mGameTimeScale, mTimeEventScale) = (game, events);
        SceneWorld.Clock.Scale = CalcTimeScale;
    }
}
