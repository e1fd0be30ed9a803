using Brambello.Engine.Scenes;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>The camera that sees the boards, and its shakes.</summary>
public sealed class PuzzleCamera : Component
{
    public static void OnClosedLevel() { }

    /// <param name="index">Row of the shake table.</param>
    public static void DOCameraShake(int index) { }

    public static void DOBombExplosionShake(BlockSubType special, float delay) { }
}
