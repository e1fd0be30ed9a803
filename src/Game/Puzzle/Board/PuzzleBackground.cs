/*
 * Builds the ground mesh under the cells of the loaded level and removes it again. Initialize has
 * to hand over the board first, or OnLoadedLevel builds nothing. Each load replaces the previous
 * ground, while the tileset and the Shade are kept for the next level.
 */
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Grid;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Draws the ground below the cells.</summary>
public sealed class PuzzleBackground : Component
{
    private const string Template = "puzzle_game_background", Sheet = "simple_1";

    private PuzzleBoard? mPuzzleBoard;
    private Tileset? mTileset;
    private Node? ground;

    public BoardShade Shade { get; } = new();

    public void Initialize(PuzzleBoard board) => mPuzzleBoard = board;

    public void OnLoadedLevel()
    {
        OnClosedLevel();
        if (mPuzzleBoard?.CurrentLevel is not { } level || SceneWorld.Builder.Build(Template, Node) is not { } made)
            return;

        ground = made;
        if (LoadTileset() is { } tiles)
            made.Get<TileGridMesh>()?.Initialize(tiles, level, borderH: true, borderV: true);
        if (made.Get<MeshRenderer>() is { } cells)
            Shade.Cover(cells);
        // Scales the mesh by the cell size and shifts it back by half the level: 9 cells wide
        // gives an x of -4.5 cell sizes.
        made.LocalScale = new(PuzzleElements.CellSize);
        made.LocalPosition = new(-level.width * PuzzleElements.CellSize / 2, -level.height * PuzzleElements.CellSize / 2, 0);
    }

    public void OnClosedLevel()
    {
        ground?.Destroy();
        ground = null;
    }

    private Tileset? LoadTileset()
    {
        // Kept after the first success; a missing picture leaves it null, so the next level tries
        // again.
        if (mTileset is not null)
            return mTileset;

        if (SceneWorld.Assets.Picture(Sheet) is { Texture: var texture })
            mTileset = new SimpleTileset(texture);
        else
            Log.Error($"cant find tileset texture: {Sheet}");
        return mTileset;
    }
}
