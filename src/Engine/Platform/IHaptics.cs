namespace Brambello.Engine.Platform;

/// <summary>Vibration and haptic feedback.</summary>
public interface IHaptics
{
    void Prepare();

    void Release();

    /// <summary>One plain vibration.</summary>
    void Vibrate();

    /// <summary>0 selection, 1 success, 2 warning, 3 failure, 4 to 6 a light, medium or heavy impact.</summary>
    void Play(int pattern);
}
