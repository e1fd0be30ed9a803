namespace Brambello.Game.WorldMap.Steps;

/// <summary>The care that an animal waits for.</summary>
public enum DebuffNaviType { NONE, WAKE, FOOD, CURE }
