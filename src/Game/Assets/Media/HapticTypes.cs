namespace Brambello.Game.Assets.Media;

/// <summary>Kinds of vibration, by the device's numbers.</summary>
public enum HapticTypes { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact }
