using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle.Matches;

/// <summary>Makes the cells of a hint glow, for a player who has overlooked how its pieces move.</summary>
internal sealed class HintLights
{
    private readonly List<Node> lights = [];

    public void Show(PuzzleBoard board, IEnumerable<Tile> tiles)
    {
        foreach (var tile in tiles)
        {
            if (board.PlayTileEffect(BoardEffects.Hint, position: null, autoKill: false, soundPlay: false) is not { } light)
                continue;

            light.Position = board.GetTilePos(tile.mX, tile.mY)!.Value;
            lights.Add(light);
        }
    }

    public void Hide()
    {
        foreach (var light in lights)
            light.ReturnOrDestroy();
        lights.Clear();
    }
}
