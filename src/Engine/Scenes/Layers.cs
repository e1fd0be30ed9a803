namespace Brambello.Engine.Scenes;

/// <summary>The named layer numbers, by which cameras and hit tests choose objects.</summary>
public static class Layers
{
    public const int Default = 0, UI = 5, PuzzleBlock = 8, PuzzleTile = 9;

    /// <summary>The number behind a name, -1 for an unknown one.</summary>
    public static int Find(string name) => name switch
    {
        "Default" => Default,
        "UI" => UI,
        "PuzzleBlock" => PuzzleBlock,
        "PuzzleTile" => PuzzleTile,
        _ => -1,
    };

    public static uint Mask(int layer) => 1u << (layer & 31);
}
