namespace Brambello.Game.Puzzle.Board;

/// <summary>Where the boards of later phases lie.</summary>
public enum PhaseWayType { None, Right, Left, Up, Down }
