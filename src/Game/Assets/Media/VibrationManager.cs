using Brambello.Engine.Platform;
using Brambello.Game.Core;

namespace Brambello.Game.Assets.Media;

/// <summary>Lets the device vibrate, if the player has that switched on. The game doesn't use most of it yet.</summary>
public sealed class VibrationManager : MonoSingleton<VibrationManager>
{
    public static bool IsVibrate
    {
        get => LocalPrefs.GetBoolFromKey(LocalPrefs.PREFS_SETTING_VIBRATE_ON, defaultValue: true);
        private set => LocalPrefs.SetBoolFromKey(LocalPrefs.PREFS_SETTING_VIBRATE_ON, value);
    }

    private static IHaptics Haptics => PlatformServices.Instance.Haptics;

    public void Initialize() { }

    protected override void OnCreate() => Haptics.Prepare();

    protected override void OnDisable() => Haptics.Release();

    public void SetVibrate(bool isEnable)
    {
        if (IsVibrate != isEnable)
            IsVibrate = isEnable;
    }

    public void Vibrate()
    {
        if (IsVibrate)
            Haptics.Vibrate();
    }

    /// <summary>Vibrates after a delay in seconds of game time, even if the player has switched it off meanwhile.</summary>
    public void Haptic(HapticTypes type, float delay = 0)
    {
        if (IsVibrate)
            DelayAction(delay, () => Haptics.Play((int)type));
    }

    public void TriggerVibrate() => Vibrate();

    public void TriggerSelection() => Haptic(HapticTypes.Selection);

    public void TriggerSuccess() => Haptic(HapticTypes.Success);

    public void TriggerWarning() => Haptic(HapticTypes.Warning);

    public void TriggerFailure() => Haptic(HapticTypes.Failure);

    public void TriggerLightImpact() => Haptic(HapticTypes.LightImpact);

    public void TriggerMediumImpact() => Haptic(HapticTypes.MediumImpact);

    public void TriggerHeavyImpact() => Haptic(HapticTypes.HeavyImpact);
}
