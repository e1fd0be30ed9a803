namespace Brambello.Engine.Scenes;

/// <summary>The named layer numbers, by which cameras and hit tests choose objects.</summary>
public static class Layers
{
    public const int Default = 0, UI = 5, PuzzleBlock = 8, PuzzleTile = 9, World = 10, Sky = 11;

    /// <summary>Pieces in this layer are seen, but the board finds none of them under a finger.</summary>
    public const int TutorialBlock = 12;

    /// <summary>What a perspective camera shows: the sky flat on the screen, and the world before it.</summary>
    public const uint InSpace = 1 << World | 1 << Sky;

    /// <summary>The number behind a name, -1 for an unknown one.</summary>
    public static int Find(string name) => name switch
    {
        "Default" => Default,
        "UI" => UI,
        "PuzzleBlock" => PuzzleBlock,
        "PuzzleTile" => PuzzleTile,
        "TutorialBlock" => TutorialBlock,
        "World" => World,
        "Sky" => Sky,
        _ => -1,
    };

    public static uint Mask(int layer) => 1u << (layer & 31);
}
