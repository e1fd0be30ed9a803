namespace Brambello.Game.Core;

/// <summary>The layer numbers of objects: cameras and hit tests choose by them.</summary>
public static class Layers
{
    public const int UI = 5, PuzzleBlock = 8, PuzzleTile = 9, TutorialBlock = 10;
}
