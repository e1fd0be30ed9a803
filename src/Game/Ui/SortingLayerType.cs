namespace Brambello.Game.Ui;

/// <summary>The layers of windows, from the bottom. Leaving a scene takes all windows but those on top.</summary>
public enum SortingLayerType { None = -1, Default, Back, Middle, Top }

/// <summary>The bands of a layer, in which its windows lie. The number is the place in the drawing order at which the band begins.</summary>
public enum LayerInOrderType { None = -1, Default = 1, Front = 900 }
