using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>Spreads when its spawner wants it to. Its goal counts those that are left, not those that were destroyed.</summary>
public sealed class ProliferationBlock : ObstacleBlock
{
    public override void UpdateGameState(GameState state) { }

    /// <summary>Adds the cells beside it that it could take, by what stands there on its layer. Returns true when there is one.</summary>
    public bool ProliferationNeighborTiles(SortedDictionary<BlockType, List<int>> proliferationTiles) =>
        // With || it would stop at the first side.
        FoundProliferationTile(mX, mY - 1, proliferationTiles)
        | FoundProliferationTile(mX, mY + 1, proliferationTiles)
        | FoundProliferationTile(mX - 1, mY, proliferationTiles)
        | FoundProliferationTile(mX + 1, mY, proliferationTiles);

    private bool FoundProliferationTile(int x, int y, SortedDictionary<BlockType, List<int>> proliferationTiles)
    {
        if (Board.CurrentPuzzleGrid?.GetAllLayerTiles(x, y) is not { } tiles)
            return false;

        var taken = BlockType.Empty;
        foreach (var tile in tiles)
        {
            if (!tile.IsProliferationCheck())
                return false;
            if (tile.GetBlockType() == BlockType.Normal && !Board.IsAvailableColor(tile.GetBlockColor()))
                return false;
            if (tile.LayerType == LayerType)
                taken = tile.GetBlockType();
        }

        if (!proliferationTiles.TryGetValue(taken, out var cells))
            proliferationTiles.Add(taken, cells = []);
        cells.AddIfNotContains(Board.CurrentLevel!.GetCoord(x, y));
        return true;
    }
}
