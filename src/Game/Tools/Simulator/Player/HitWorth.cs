using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Puzzle.Pieces.Specials;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools.Simulator.Player;

/// <summary>What one hit on a piece does for the open goals of a board.</summary>
internal sealed class HitWorth
{
    public const float Goal = 1;

    private const float Obstacle = 0.3f, Spreading = 1.5f;

    /// <summary>The blocks and families that a goal asks for, or a bucket that a goal asks for.</summary>
    private readonly HashSet<int> blocks = [], families = [];

    /// <summary>The cells in which obstacles lie on something wanted, and those through which something wanted has to sink.</summary>
    private readonly HashSet<(int X, int Y)> covering = [], wayDown = [];

    public bool HasOpenGoal => blocks.Count + families.Count > 0;

    public void Look(PuzzleBoard board)
    {
        blocks.Clear();
        families.Clear();
        covering.Clear();
        wayDown.Clear();
        if (board.CurrentGameState is not { } state || !state.TryGoalCollectBlocks(out var goals, onlyUnfinished: true))
            return;

        foreach (var goal in goals!)
            Ask(goal.collect, goal.isBase);
        foreach (var layer in PuzzleTileGrid.BlockLayerTypes)
            foreach (var entry in board.GetLayer(layer) ?? [])
                if (entry is ObstacleBlock && entry.GetAvailableTile() is { } tile && IsAsked(tile))
                    MarkWayTo(tile);
    }

    public float Of(Tile? tile)
    {
        if (tile is null)
            return 0;
        if (tile.GetBlockSubType() == BlockSubType.Proliferation)
            return Spreading;
        if (IsAsked(tile) || (tile.IsCenterLayer() && wayDown.Contains((tile.mX, tile.mY))))
            return Goal;
        if (tile.GetBlockType() is not (BlockType.Obstacle or BlockType.Partition))
            return 0;
        return covering.Contains((tile.mX, tile.mY)) || LeadsToGoal(tile) ? Goal : Obstacle;
    }

    public bool IsAsked(in BlockData block) => families.Contains(block.baseID) || blocks.Contains(block.index);

    private void Ask(int block, bool isBase)
    {
        if (isBase)
            families.Add(GameTableManager.Instance.GetBlockData(block)?.baseID ?? block);
        else
            blocks.Add(block);
    }

    private bool IsAsked(Tile tile) => IsAsked(tile.TileData);

    /// <summary>A nest gives what is wanted, and a piece of rail lets a train go on.</summary>
    private bool LeadsToGoal(Tile tile) =>
        tile.GetBlockSubType() == BlockSubType.TrainRailItem || families.Contains(tile.TileData.cloneBlockID) || blocks.Contains(tile.TileData.cloneBlockID);

    /// <summary>Some goals take no hits themselves: they are dug out, sink to the ground or are filled.</summary>
    private void MarkWayTo(Tile wanted)
    {
        var level = wanted.Board.CurrentLevel!;
        covering.Add((wanted.mX, wanted.mY));

        switch (wanted)
        {
            case PieceCollectBlock:
                covering.UnionWith(BlastArea.Around(wanted.Board, wanted.mX, wanted.mY, wanted.TileData.explodeRange));
                break;
            case GoalCollectBlock:
                for (int y = wanted.mY + 1; y < level.height; y++)
                    wayDown.Add((wanted.mX, y));
                break;
            case BucketBlock { CollectCount: > 0 } when level.GetTile(wanted.LayerType, wanted.mX, wanted.mY) is BucketTile bucket:
                Ask(bucket.collectBlock, bucket.isBase);
                break;
        }
    }
}
