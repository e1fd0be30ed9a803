using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Grid;

namespace Brambello.Game.Puzzle.Board;

/// <summary>The ground below the cells.</summary>
public sealed class PuzzleBackground : Component
{
    private const string Template = "puzzle_game_background";

    private PuzzleBoard? mPuzzleBoard;
    private Node? ground;

    public BoardShade Shade { get; } = new();

    public void Initialize(PuzzleBoard board) => mPuzzleBoard = board;

    public void OnLoadedLevel()
    {
        OnClosedLevel();
        if (mPuzzleBoard?.CurrentLevel is not { } level || SceneWorld.Builder.Build(Template, Node) is not { } made) return;
        ground = made;
        made.Get<TileGridMesh>()?.Initialize(level);
        if (made.Get<MeshRenderer>() is { } cells) Shade.Cover(cells);
        made.LocalScale = new(PuzzleElements.CellSize);
        made.LocalPosition = new(-level.width * PuzzleElements.CellSize / 2, -level.height * PuzzleElements.CellSize / 2, 0);
    }

    public void OnClosedLevel()
    {
        ground?.Destroy();
        ground = null;
    }
}
