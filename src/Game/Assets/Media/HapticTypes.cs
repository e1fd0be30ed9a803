namespace Brambello.Game.Assets.Media;

/// <summary>What a touch feels like, by the device's numbers.</summary>
public enum HapticTypes { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact }
