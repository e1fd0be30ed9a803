using Brambello.Engine.Scenes;

namespace Brambello.Game.Puzzle.Board;

// Not built yet.

/// <summary>The ground below the cells.</summary>
public sealed class PuzzleBackground : Component
{
    public void Initialize(PuzzleBoard board) { }

    public void OnLoadedLevel() { }

    public void OnClosedLevel() { }
}
