using Brambello.Engine.Hosting;

namespace Brambello.Engine.Platform;

/// <summary>A desktop can't vibrate: the log tells what would be felt.</summary>
public sealed class DesktopHaptics : IHaptics
{
    public void Prepare() { }

    public void Release() { }

    public void Vibrate() => Log.Info("Vibration.");

    public void Play(int pattern) => Log.Info($"Haptic pattern {pattern}.");
}
